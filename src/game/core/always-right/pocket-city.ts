/**
 * The local city without a network: requests and event streams run inside this process, and take as long as the page's
 * clock says, so that a day of trouble passes in a second and can be repeated exactly.
 */
import { IncomingMessage, ServerResponse } from 'node:http'
import { Socket } from 'node:net'
import { abortableSleep } from '@/app/api/retry'
import { type City, openCity } from '../../../../local-world/city'
import type { RealtimeEnvelope } from '../stream/protocol'
import { packPayload } from '../stream/sample-payload'

/** What happens to the next request whose path begins so. */
export interface RequestTrouble {
  path: string
  delay?: number // ms
  status?: number // answered in the city's place
  lost?: boolean // done, but the answer never arrives
}

interface Hearer {
  onData(text: string): void
  onEnd(): void
}

class Reply extends ServerResponse {
  constructor(
    request: IncomingMessage,
    private readonly hearer: Hearer,
  ) {
    super(request)
  }
  override write(chunk: unknown): boolean {
    this.hearer.onData(String(chunk))
    return true
  }
  override end(chunk?: unknown): this {
    if (chunk) this.hearer.onData(String(chunk))
    this.hearer.onEnd()
    return this
  }
  override destroy(): this {
    this.hearer.onEnd()
    return this
  }
}

const LATENCY = 20 // ms, one way

export type PocketCity = Awaited<ReturnType<typeof openPocketCity>>

/** `file`: where the city remembers, as it must to be opened again. */
export async function openPocketCity(file: string) {
  const streams = new Set<Stream>()
  const trouble: RequestTrouble[] = []
  let city: City | null = await openCity({ controls: true, file })
  let cookie = ''
  let online = true
  let frozen = false // the page is: nothing reaches it

  function ask(url: string, { method = 'GET', headers, body }: RequestInit, hearer: Hearer): Reply {
    const request = new IncomingMessage(new Socket())
    const sent = [...new Headers(headers)].map(([name, value]) => [name.toLowerCase(), value])
    Object.assign(request, { method, url, headers: { host: '127.0.0.1', cookie, ...Object.fromEntries(sent) } })
    if (typeof body === 'string') request.push(body)
    request.push(null)
    const reply = new Reply(request, hearer)
    city?.handle(request, reply)
    return reply
  }

  function answerOf(url: string, init: RequestInit): Promise<Response> {
    return new Promise((resolve) => {
      let text = ''
      const answer = () => {
        const setCookie = reply.getHeader('set-cookie')
        if (typeof setCookie === 'string') cookie = setCookie.split(';')[0] ?? ''
        resolve(new Response(text || null, { status: reply.statusCode }))
      }
      const reply = ask(url, init, { onData: (part) => (text += part), onEnd: () => queueMicrotask(answer) })
    })
  }

  /** In the place of the page's `fetch`. */
  async function fetch(url: string, init: RequestInit): Promise<Response> {
    const hit = trouble.findIndex(({ path }) => url.startsWith(`/api${path}`))
    const [fault] = hit < 0 ? [] : trouble.splice(hit, 1)
    const signal = init.signal ?? undefined
    // Slow on the way there, or on the way back: then the answer is old when it arrives.
    const delay = LATENCY + (fault?.delay ?? 0) / 2
    await abortableSleep(delay, signal)
    if (!online) throw new TypeError('Failed to fetch')
    if (!city || fault?.status) return new Response('{}', { status: fault?.status ?? 503 })
    const answer = await answerOf(url, init)
    await abortableSleep(delay, signal)
    if (fault?.lost || !online) throw new TypeError('Failed to fetch')
    return answer
  }

  /** In the place of the page's `EventSource`. */
  class Stream extends EventTarget {
    isSilent = false // broken somewhere on the way, and neither end knows
    private readonly arrived: Event[] = []
    private readonly reply: Reply | null = null
    private timer: ReturnType<typeof setTimeout> | undefined
    private lastUpdate: string | null = null
    private isOpen = false

    constructor(url: string) {
      super()
      streams.add(this)
      if (!online || !city) this.end()
      else this.reply = ask(url, {}, { onData: (text) => this.take(text), onEnd: () => this.end() })
    }

    private take(text: string): void {
      const [, type, data = null] = /^event: (.*)\ndata: (.*)/.exec(text) ?? []
      if (!type) return
      if (!this.isOpen) this.arrive(new Event('open'))
      this.isOpen = true
      this.lastUpdate = type === 'update' ? data : null
      this.arrive(new MessageEvent(type, { data }))
    }

    /** A crowd comes by: so many packets at once, which the city itself never sends. */
    crowd(actorId: string, count: number): void {
      for (let left = count; left > 0 && this.lastUpdate; left -= 1) {
        const last: RealtimeEnvelope = JSON.parse(this.lastUpdate)
        const cursor = { ...last.cursor, seq: last.cursor.seq + 1 }
        const playback = { kind: 'independent', tracks: { [actorId]: [] } }
        const payload_gz = packPayload({ ...cursor, tick_marker: last.tick_marker, playback })
        const update: RealtimeEnvelope = { ...last, cursor, prev: last.cursor, kind: 'visual', payload_gz }
        this.take(`event: update\ndata: ${JSON.stringify(update)}`)
      }
    }

    end(): void {
      this.arrive(new Event('error'))
    }

    private arrive(event: Event): void {
      if (this.isSilent) return
      this.arrived.push(event)
      this.deliverSoon()
    }

    deliverSoon(): void {
      if (!streams.has(this) || frozen) return
      this.timer ??= setTimeout(() => {
        this.timer = undefined
        for (const event of this.arrived.splice(0)) if (streams.has(this)) this.dispatchEvent(event)
      }, LATENCY)
    }

    close(): void {
      streams.delete(this)
      clearTimeout(this.timer)
      this.reply?.emit('close')
    }
  }

  return {
    fetch,
    EventSource: Stream,
    streams,
    trouble,
    get controls() {
      if (!city) throw new Error('The city is closed')
      return city.controls
    },
    setOnline(value: boolean): void {
      online = value
      if (!online) for (const stream of streams) stream.end()
    },
    setFrozen(value: boolean): void {
      frozen = value
      for (const stream of streams) stream.deliverSoon()
    },
    async close(): Promise<void> {
      await city?.close()
      city = null
    },
    /** A new epoch begins; everybody and everything is still there. */
    async reopen(): Promise<void> {
      city = await openCity({ controls: true, file })
    },
  }
}
