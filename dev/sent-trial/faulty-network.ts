/**
 * Simulates a bad connection between the tabs and the city. It also checks that each request that needs a press is sent
 * soon after one, only once, and for the player who has pressed.
 */
import { protocolHeaders } from '@/app/http/protocol-version'
import { abortableSleep } from '@/app/http/retry'
import type { InProcessCity } from '../fault-trial/in-process-city'
import { needsPress, onlyReads } from './needs-a-press'
import { outside, type Press, thisPress, unlessClosed } from './tabs'

/** What can happen to a request. "Done" means that the city carries it out. */
export const MISHAPS = [
  'answered',
  'lost', // done, but the page gets a network error
  'dropped', // the city never gets it
  'late', // done, but only 3 s after the page got a network error
  'slow',
  'silent', // done, but never answered
  'twice', // sent a second time by the browser itself
  'done but 500',
  'expired', // the session has expired, and must be renewed first
  'replaced', // the session has expired, and somebody else has signed in in this browser
  'closed', // refused for now, with a reason
  'busy', // refused for now, without a reason
  'throttled',
  'refused', // refused for good
  'overloaded', // done only after the page has given up waiting
  'proxy 404', // from a proxy: the city never gets the request
] as const
export type Mishap = (typeof MISHAPS)[number]

/**
 * What happens to requests that only read. unreadable: they fail. hung: they get no answer.
 * bare: conversations arrive without their messages and calls.
 */
export const READ_CONDITIONS = ['clear', 'clear', 'unreadable', 'bare', 'slow', 'hung'] as const
export type ReadCondition = (typeof READ_CONDITIONS)[number]

const BROKEN = [500, 502, 503, 504] // statuses without an explanation, as from a proxy

const SOMEBODY = JSON.stringify({ key: 'f'.repeat(64), locale: 'en' })

const BEHIND = 1500 // ms after a change in which reads still return the old state, if `isBehind`

const PATIENCE = 25_000 // ms within which a press must send its requests

/** After these statuses, it stays unknown whether an earlier try was carried out. */
const ENDS_NOTHING = [401, 408, 409, 426, 429]

/** A successful answer may be empty. */
const bodyOf = async (response: Response) => Object(JSON.parse((await response.clone().text()) || 'null'))

export type FaultyNetwork = ReturnType<typeof openFaultyNetwork>

export function openFaultyNetwork(city: InProcessCity) {
  const players = new Map<string, string>() // user ids by access token
  const senders = new Map<string, string | null>() // user ids by the request ids that they have sent
  let violations: string[] = []
  let planned: Mishap[] = []
  let outUntil = 0 // until then, no request gets through
  let [readCondition, conditionUntil]: [ReadCondition, number] = ['clear', 0]
  const reads = new Map<string, [url: string, init: RequestInit]>() // requests that only read, by player, URL and body
  let isBehind = false
  let copies: { until: number; answers: Map<string, Response> }[] = [] // answers from before each change
  const conditionNow = () => (Date.now() < conditionUntil ? readCondition : 'clear')

  const networkError = () => new TypeError('Failed to fetch')
  const answer = (status: number, body: object, headers: HeadersInit = protocolHeaders) =>
    new Response(JSON.stringify(body), { status, headers })

  async function forward(url: string, init: RequestInit): Promise<Response> {
    const response = await city.fetch(url, { ...init, signal: null })
    if (!url.startsWith('/api/auth/')) return response
    const { access_token, user_id } = await bodyOf(response)
    if (access_token) players.set(access_token, String(user_id))
    return response
  }

  const senderOf = (headers?: HeadersInit): string | undefined =>
    players.get(new Headers(headers).get('authorization')?.split(' ')[1] ?? '')

  /** Called before a change: stores the current answers to what the sender's pages have read, to repeat them later. */
  async function copy({ headers }: RequestInit): Promise<void> {
    const sender = senderOf(headers)
    const own = [...reads].filter(([key]) => key.startsWith(`${sender} `))
    const answers = own.map(async ([key, [url, init]]) => [key, await forward(url, { ...init, headers })] as const)
    copies = copies.filter(({ until }) => until > Date.now())
    copies.push({ until: Date.now() + BEHIND, answers: new Map(await Promise.all(answers)) })
  }

  async function forwardRead(url: string, init: RequestInit): Promise<Response> {
    const key = `${senderOf(init.headers)} ${url} ${init.body}`
    reads.set(key, [url, init])
    const now = await forward(url, init)
    const before = copies.find(({ until }) => until > Date.now())?.answers.get(key)
    return now.ok && before?.ok ? before.clone() : now
  }

  /** Notes a violation unless the request is sent soon after a press, only once, and for the player who has pressed. */
  function watch(url: string, { method, headers, body }: RequestInit, press?: Press): void {
    const what = `${method} ${url}`
    const note = (violation: string) => void violations.push(`${what} ${violation}`)
    if (!press) return note('is sent without a press')
    press.sent += 1
    const [, token = ''] = (new Headers(headers).get('authorization') ?? '').split(' ')
    const sender = players.get(token) ?? null
    if (Date.now() - press.at > PATIENCE) note(`is sent ${(Date.now() - press.at) / 1000} s after its press`)
    if (press.sent > 1 + press.renewals) note('is sent again without another press')
    if (token && sender !== press.player) note(`is sent for user ${sender}, but user ${press.player} has pressed`)
    const { request_id: id } = Object(typeof body === 'string' && JSON.parse(body))
    if (!id) return
    if (senders.has(id) && senders.get(id) !== sender) note(`has a request id of user ${senders.get(id)}`)
    senders.set(id, sender)
  }

  async function send(url: string, init: RequestInit, press?: Press): Promise<Response> {
    const signal = init.signal ?? undefined
    const changesSomething = needsPress(init.method, url)
    async function again(): Promise<Response> {
      if (changesSomething && isBehind) await copy(init)
      const response = await forward(url, init)
      if (press && changesSomething && response.ok) press.isDone = true
      return response
    }
    if (Date.now() < outUntil) throw networkError()
    if (onlyReads(init.method, url)) return read(url, init)
    const mishap = (changesSomething && planned.shift()) || 'answered'
    if (mishap === 'closed') return answer(503, { detail: 'The city is closed until 18:00.' })
    if (mishap === 'busy') return answer(BROKEN[Math.floor(Date.now() / 50) % BROKEN.length]!, {})
    if (mishap === 'throttled') return answer(429, { detail: 'Not so fast.' })
    if (mishap === 'refused') return answer(422, { detail: 'Refused for good.' })
    if (mishap === 'replaced') await forward('/api/auth/guest', { method: 'POST', body: SOMEBODY })
    if (mishap === 'proxy 404') return new Response('404 page not found', { status: 404 })
    if (mishap === 'overloaded') {
      void abortableSleep(17_000).then(again)
      await abortableSleep(3600_000, signal)
    }
    const expires = mishap === 'expired' && !press?.renewals // the client takes a second 401 for a refusal
    if (expires || mishap === 'replaced') city.controls.expireTokens()
    if (expires) await abortableSleep(2000, signal)
    if (mishap === 'late') void abortableSleep(3000).then(again)
    if (mishap === 'dropped' || mishap === 'late') throw networkError()
    if (mishap === 'slow') await abortableSleep(4000, signal)
    if (mishap === 'twice') await again()
    const response = await again()
    if (mishap === 'lost') throw networkError()
    if (mishap === 'done but 500') return answer(500, { detail: 'The city stumbled.' })
    if (mishap === 'slow') await abortableSleep(4000, signal)
    if (mishap === 'silent') await abortableSleep(3600_000, signal)
    return response
  }

  async function read(url: string, init: RequestInit): Promise<Response> {
    const condition = conditionNow()
    if (condition === 'unreadable') return answer(503, {})
    if (condition === 'hung') await abortableSleep(3600_000, init.signal ?? undefined)
    if (condition === 'slow') await abortableSleep(4000, init.signal ?? undefined)
    const response = await forwardRead(url, init)
    if (condition !== 'bare' || !url.includes('/player/conversation')) return response
    const { messages: _, calls: __, ...rest } = Object(await response.json())
    return answer(response.status, rest)
  }

  return {
    forward,
    async fetch(url: string, init: RequestInit): Promise<Response> {
      const press = thisPress()
      const changesSomething = needsPress(init.method, url)
      if (changesSomething) watch(url, init, press)
      if (press && changesSomething) press.heard = null
      const response = await unlessClosed(outside(() => send(url, init, press)))
      if (!press || !changesSomething) return response
      press.heard = { status: response.status, words: (await bodyOf(response)).detail }
      if (response.status === 401) press.renewals += 1
      if (response.status < 500 && !ENDS_NOTHING.includes(response.status)) press.endedAt = Date.now()
      return response
    },
    /** Plans `mishaps` for the next requests that change something, and `condition` for all reads in the next `ms`. */
    plan(mishaps: Mishap[], condition: ReadCondition = 'clear', ms = 0): void {
      planned = [...mishaps]
      isBehind = Math.random() < 0.5
      copies = [] // pages must see what the trial itself has prepared
      outUntil = 0
      readCondition = condition
      conditionUntil = Date.now() + ms
    },
    /** Whether reads stay in this condition for 30 s more, which is longer than `PATIENCE`. */
    stays: (condition: ReadCondition) => readCondition === condition && conditionUntil > Date.now() + 30_000,
    isOut: () => Date.now() < outUntil,
    isClear: () => Date.now() >= outUntil && conditionNow() === 'clear',
    breakOff(ms: number): void {
      outUntil = Date.now() + ms
    },
    takeViolations(): string[] {
      const taken = violations
      violations = []
      return taken
    },
  }
}
