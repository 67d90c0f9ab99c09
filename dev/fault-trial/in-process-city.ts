/**
 * The local city without a network: requests and event streams run inside this process, on the page's fake clock. So
 * trials are fast, and can be repeated exactly.
 */
import { IncomingMessage, ServerResponse } from 'node:http'
import { Socket } from 'node:net'
import { abortableSleep } from '@/app/http/retry'
import type { EnvelopeKind, RealtimeEnvelope } from '@/game/core/stream/protocol'
import { packPayload } from '@/game/core/testing/sample-payload'
import { type City, openCity } from '../../local-world/city'
import { sortsOf } from './update-sorts'

/** What goes wrong with the next request whose path starts with `path`. */
export interface RequestTrouble {
  path: string
  delay?: number // ms
  status?: number // HTTP status of the answer; the city never gets the request
  lost?: boolean // the city handles the request, but the page gets a network error
  unanswered?: boolean // the city never gets the request, and the page waits until it gives up
}

/** What happens to the next update of one of these kinds. */
export interface UpdateTrouble {
  kinds: readonly EnvelopeKind[]
  // `cut`: the stream ends instead. `swap`: the next update overtakes it. `late`: it and all after it are late
  fault: 'cut' | 'skip' | 'double' | 'swap' | 'late' | 'garble'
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
const LATE = 3000

function takeFirst<Item>(items: Item[], fits: (item: Item) => boolean): Item | undefined {
  const index = items.findIndex(fits)
  return index < 0 ? undefined : items.splice(index, 1)[0]
}

export type InProcessCity = Awaited<ReturnType<typeof openInProcessCity>>

/** `file`: where the city stores its memory, which `reopen` loads again. */
export async function openInProcessCity(file: string) {
  const streams = new Set<Stream>()
  const requestTrouble: RequestTrouble[] = []
  const updateTrouble: UpdateTrouble[] = []
  const requested: string[] = [] // URLs
  const sent = new Set<string>() // sorts of update, see update-sorts.ts
  let city: City | null = await openCity({ controls: true, file })
  let cookie = ''
  let slowUntil = 0 // when the last slow answer arrives, on the page's clock
  let online = true
  let frozen = false // while the page is frozen, its event streams deliver nothing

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

  let unanswered = 0 // number of requests that get no answer, and that the page hasn't given up yet

  async function untilGivenUp(signal: AbortSignal | undefined): Promise<never> {
    unanswered += 1
    await new Promise((resolve) => signal?.addEventListener('abort', resolve))
    unanswered -= 1
    throw new DOMException('The request was aborted', 'AbortError')
  }

  /** Replaces the page's `fetch`. */
  async function fetch(url: string, init: RequestInit): Promise<Response> {
    requested.push(url)
    const fault = takeFirst(requestTrouble, ({ path }) => url.startsWith(`/api${path}`))
    const signal = init.signal ?? undefined
    // Half of the delay comes after the city's answer, which is therefore out of date when it arrives.
    const delay = LATENCY + (fault?.delay ?? 0) / 2
    if (fault?.delay) slowUntil = Math.max(slowUntil, Date.now() + 2 * delay)
    if (fault?.unanswered) return untilGivenUp(signal)
    await abortableSleep(delay, signal)
    if (!online) throw new TypeError('Failed to fetch')
    if (!city || fault?.status) return new Response('{}', { status: fault?.status ?? 503 })
    const answer = await answerOf(url, init)
    await abortableSleep(delay, signal)
    if (fault?.lost || !online) throw new TypeError('Failed to fetch')
    return answer
  }

  /** Replaces the page's `EventSource`. */
  class Stream extends EventTarget {
    isSilent = false // the connection is dead, but neither side notices
    private readonly arrived: Event[] = []
    private readonly reply: Reply | null = null
    private timer: ReturnType<typeof setTimeout> | undefined
    private lastUpdate: RealtimeEnvelope | null = null
    private overtaken: RealtimeEnvelope[] = []
    private isOpen = false

    constructor(url: string) {
      super()
      streams.add(this)
      if (!online || !city) this.end()
      else this.reply = ask(url, {}, { onData: (text) => this.take(text), onEnd: () => this.end() })
    }

    private take(text: string): void {
      const [, type, data = ''] = /^event: (.*)\ndata: (.*)/.exec(text) ?? []
      if (!type) return
      if (!this.isOpen) this.arrive(new Event('open'))
      this.isOpen = true
      this.lastUpdate = type === 'update' ? JSON.parse(data) : null
      for (const sort of this.lastUpdate ? sortsOf(this.lastUpdate) : []) sent.add(sort)
      if (this.lastUpdate) this.pass(this.lastUpdate)
      else this.arrive(new MessageEvent(type, { data }))
    }

    private pass(update: RealtimeEnvelope): void {
      const { fault } = takeFirst(updateTrouble, ({ kinds }) => kinds.includes(update.kind)) ?? {}
      if (fault === 'cut') return this.end()
      if (fault === 'skip') return
      if (fault === 'swap') return void this.overtaken.push(update)
      if (fault === 'late') this.holdUp()
      const passing = [fault === 'garble' ? { ...update, payload_gz: 'AAAA' } : update, ...this.overtaken.splice(0)]
      if (fault === 'double') passing.push(update)
      for (const one of passing) this.arrive(new MessageEvent('update', { data: JSON.stringify(one) }))
    }

    /** Sends `count` packets at once, far more than the city ever does, so that the client's backlog overflows. */
    crowd(actorId: string, count: number): void {
      for (let left = count; left > 0 && this.lastUpdate; left -= 1) {
        const last = this.lastUpdate
        const cursor = { ...last.cursor, seq: last.cursor.seq + 1 }
        const playback = { kind: 'independent', tracks: { [actorId]: [] } }
        const payload_gz = packPayload({ ...cursor, tick_marker: last.tick_marker, playback })
        const update: RealtimeEnvelope = { ...last, cursor, prev: last.cursor, kind: 'visual', payload_gz }
        this.take(`event: update\ndata: ${JSON.stringify(update)}`)
      }
    }

    private holdUp(): void {
      clearTimeout(this.timer)
      this.timer = undefined
      this.deliverSoon(LATE)
    }

    end(): void {
      this.arrive(new Event('error'))
    }

    private arrive(event: Event): void {
      if (this.isSilent) return
      this.arrived.push(event)
      this.deliverSoon()
    }

    deliverSoon(delay = LATENCY): void {
      if (!streams.has(this) || frozen) return
      this.timer ??= setTimeout(() => {
        this.timer = undefined
        for (const event of this.arrived.splice(0)) if (streams.has(this)) this.dispatchEvent(event)
      }, delay)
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
    requested,
    sent,
    requestTrouble,
    updateTrouble,
    /** ms until the last slow answer has arrived. */
    slowFor: () => Math.max(0, slowUntil - Date.now()),
    unanswered: () => unanswered,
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
    /** The restarted city's event streams have a new epoch. */
    async reopen(): Promise<void> {
      city = await openCity({ controls: true, file })
    },
  }
}
