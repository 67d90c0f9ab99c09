/**
 * The local city without a network: requests and event streams run inside this process, and take as long as the page's
 * clock says, so that a day of trouble passes in a second and can be repeated exactly.
 */
import { IncomingMessage, ServerResponse } from 'node:http'
import { Socket } from 'node:net'
import { gzipSync, strToU8 } from 'fflate'
import { type City, openCity } from '../../../../local-world/city'
import type { RealtimeEnvelope } from '../stream/protocol'

/** What happens to the next requests whose path begins so. */
export interface RequestTrouble {
  path: string
  delay?: number // ms
  status?: number // answered in the city's place
  lost?: boolean // done, but the answer never arrives
}

const pack = (payload: unknown) => btoa(String.fromCharCode(...gzipSync(strToU8(JSON.stringify(payload)))))

class Reply extends ServerResponse {
  constructor(
    request: IncomingMessage,
    private readonly onData: (text: string) => void,
    private readonly onEnd: () => void,
  ) {
    super(request)
  }
  override write(chunk: unknown): boolean {
    this.onData(String(chunk))
    return true
  }
  override end(chunk?: unknown): this {
    if (chunk) this.onData(String(chunk))
    this.onEnd()
    return this
  }
  override destroy(): this {
    this.onEnd()
    return this
  }
}

export type PocketCity = Awaited<ReturnType<typeof openPocketCity>>

/** `latency`: ms, one way. `file`: where the city remembers, as it must to be reopened. */
export async function openPocketCity({ latency = 20, file }: { latency?: number; file?: string } = {}) {
  const open = () => openCity({ controls: true, file })
  const streams = new Set<Stream>()
  const trouble: RequestTrouble[] = []
  let city: City | null = await open()
  let cookie = ''
  let online = true
  let frozen = false // the page is: nothing reaches it

  function ask(
    method: string,
    url: string,
    headers: Record<string, string>,
    body: string | null,
    onData: (text: string) => void,
    onEnd: () => void,
  ): Reply {
    const request = new IncomingMessage(new Socket())
    Object.assign(request, { method, url, headers: { host: '127.0.0.1', cookie, ...headers } })
    if (body) request.push(body)
    request.push(null)
    const reply = new Reply(request, onData, onEnd)
    city?.handle(request, reply)
    return reply
  }

  /** In the place of the page's `fetch`. */
  async function fetch(url: string, { method = 'GET', headers = {}, body, signal }: RequestInit): Promise<Response> {
    const path = url.replace('/api', '')
    const hit = trouble.findIndex((candidate) => path.startsWith(candidate.path))
    const [fault] = hit < 0 ? [] : trouble.splice(hit, 1)
    await pause(latency + (fault?.delay ?? 0), signal)
    if (!online) throw new TypeError('Failed to fetch')
    if (!city) return new Response('{}', { status: 503 })
    if (fault?.status) return new Response('{}', { status: fault.status })
    let text = ''
    let reply: Reply | undefined
    const sent = Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), String(value)]))
    await new Promise<void>((resolve) => {
      reply = ask(method, url, sent, typeof body === 'string' ? body : null, (part) => (text += part), resolve)
    })
    const setCookie = reply?.getHeader('set-cookie')
    if (typeof setCookie === 'string') cookie = setCookie.split(';')[0] ?? ''
    if (fault?.lost || !online) throw new TypeError('Failed to fetch')
    await pause(latency, signal)
    const status = reply?.statusCode ?? 500
    return new Response(status === 304 ? null : text, { status })
  }

  /** In the place of the page's `EventSource`. */
  class Stream extends EventTarget {
    private arrived: string[] = []
    private timer: ReturnType<typeof setTimeout> | undefined
    private reply: Reply | null = null
    private isOver = false
    private heard = '' // the last update

    constructor(url: string) {
      super()
      streams.add(this)
      this.arrived.push('')
      this.deliverSoon()
      if (!online || !city) this.end()
      else
        this.reply = ask(
          'GET',
          url,
          {},
          null,
          (text) => this.take(text),
          () => this.end(),
        )
    }

    private take(text: string): void {
      this.arrived.push(text)
      this.deliverSoon()
    }

    /** A crowd comes by: so many packets at once, which the city itself never sends. */
    crowd(actorId: string, count: number): void {
      const last = this.heard && (JSON.parse(this.heard) as RealtimeEnvelope)
      if (!last) return
      for (let { cursor: prev } = last, left = count; left > 0; left -= 1) {
        const cursor = { ...prev, seq: prev.seq + 1 }
        const tick_marker = `${last.tick_marker}+`
        const playback = { kind: 'independent', tracks: { [actorId]: [] } }
        const payload_gz = pack({ ...cursor, tick_marker, playback })
        this.take(
          `event: update\ndata: ${JSON.stringify({ ...last, cursor, prev, tick_marker, kind: 'visual', payload_gz })}`,
        )
        prev = cursor
      }
    }

    end(): void {
      this.isOver = true
      this.deliverSoon()
    }

    deliverSoon(): void {
      if (streams.has(this) && !frozen) this.timer ??= setTimeout(() => this.deliver(), latency)
    }

    private deliver(): void {
      this.timer = undefined
      for (const text of this.arrived.splice(0)) {
        if (!streams.has(this)) return
        const [event = '', data = ''] = text.split('\n')
        const type = event.replace('event: ', '') || 'open'
        if (type === 'open' && this.reply?.statusCode !== 200) continue
        if (type === 'update') this.heard = data.replace('data: ', '')
        this.dispatchEvent(new MessageEvent(type, { data: data.replace('data: ', '') }))
      }
      if (this.isOver && streams.has(this)) this.dispatchEvent(new Event('error'))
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
    /** A new epoch begins; everybody and everything is still there. */
    async close(): Promise<void> {
      await city?.close()
      city = null
    },
    async reopen(): Promise<void> {
      city = await open()
    },
  }
}

async function pause(ms: number, signal?: AbortSignal | null): Promise<void> {
  if (ms === 0) return
  await new Promise<void>((resolve, reject) => {
    const abort = () => {
      clearTimeout(timer)
      reject(new DOMException('aborted', 'AbortError'))
    }
    const timer = setTimeout(() => {
      signal?.removeEventListener('abort', abort)
      resolve()
    }, ms)
    signal?.addEventListener('abort', abort, { once: true })
  })
}
