/** A player without a screen, for tests and benchmarks: enters a city over HTTP as the client does. */
import { randomBytes, randomUUID } from 'node:crypto'
import type { RoleCreationRequest } from '@/app/api/roles'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { RealtimeEnvelope } from '@/game/core/stream/protocol'
import type { WorldSnapshot } from '@/game/core/world/records'
import type { Controls } from './city'
import { readBack } from './server/wire'
import { DIMENSIONS } from './texts/people/personality'

/** Without this header, the city refuses most requests as those of an outdated client. */
export const PROTOCOL_HEADER = { 'X-KQR-Protocol-Version': String(PROTOCOL_VERSION) }

/**
 * `body` is null if the answer isn't JSON, although its type doesn't say so.
 */
export interface Answer<Body = Record<string, unknown>> {
  status: number
  body: Body
  cookie: string | null
}

export interface Visitor {
  token: string
  user: number
  ask<Body = Record<string, unknown>>(method: string, path: string, body?: unknown): Promise<Answer<Body>>
}

/**
 * Sends a request without signing in; `visitor` adds the token. The caller's headers come last, so
 * a test can replace the protocol version.
 */
export async function ask<Body = Record<string, unknown>>(
  origin: string,
  method: string,
  path: string,
  { body, headers = {} }: { body?: unknown; headers?: Record<string, string> } = {},
): Promise<Answer<Body>> {
  const response = await fetch(`${origin}/api${path}`, {
    method,
    headers: { ...PROTOCOL_HEADER, ...(body === undefined ? {} : { 'Content-Type': 'application/json' }), ...headers },
    body: body === undefined ? undefined : JSON.stringify(body),
  })
  const text = await response.text()
  // Keeps the name and value, without attributes: `a=1; Path=/` becomes `a=1`.
  const cookie = response.headers.get('set-cookie')?.split(';')[0] ?? null
  // Compares the whole header, so a type with a charset after it would not be read as JSON.
  const isJson = response.headers.get('content-type') === 'application/json'
  const status = response.status === 204 ? 200 : response.status // lets tests expect 200 for every success
  return { status, body: isJson ? readBack(text) : null, cookie }
}

/**
 * Each call makes up a new key of 64 hexadecimal digits, and so enters as a new guest.
 */
export async function visitAsGuest(origin: string, locale: 'en' | 'zh' = 'en'): Promise<Visitor> {
  const key = randomBytes(32).toString('hex')
  const { body } = await ask<{ access_token: string; user_id: number }>(origin, 'POST', '/auth/guest', {
    body: { key, locale },
  })
  return visitor(origin, body.access_token, body.user_id)
}

/**
 * Needs the controls of a city in the same process, as the code is taken from them instead of from
 * an e-mail. The first request has to be finished before `codeFor` is asked.
 */
export async function register(
  origin: string,
  { codeFor }: Pick<Controls, 'codeFor'>,
  email: string,
): Promise<Visitor> {
  await ask(origin, 'POST', '/auth/register', { body: { email, locale: 'en' } })
  const signup = { email, code: codeFor(email), password: 'correct-horse', locale: 'en' }
  const { body } = await ask(origin, 'POST', '/auth/complete-signup', { body: signup })
  return visitor(origin, String(body.access_token), Number(body.user_id))
}

/**
 * Sends nothing by itself, so it can also bring a known token to another origin, as after a
 * restart.
 */
export const visitor = (origin: string, token: string, user: number): Visitor => ({
  token,
  user,
  ask: (method, path, body) => ask(origin, method, path, { body, headers: { Authorization: `Bearer ${token}` } }),
})

type NewResident = RoleCreationRequest & { request_id: string }

/**
 * Fills in a complete form. The random id and name keep residents apart when it is called
 * repeatedly. `changes` replaces whole fields: a new `appearance` must have all its parts.
 */
export function newResident(world: string, changes: Partial<NewResident> = {}): NewResident {
  // Picks the first option of each dimension, in a list where several may be chosen.
  const tags = Object.entries(DIMENSIONS).map(([key, { many, options }]) => {
    const [first] = Object.keys(options)
    return [key, many ? [first!] : first!]
  })
  return {
    request_id: randomUUID(),
    name: `Sam ${randomBytes(4).toString('hex')}`,
    gender: 'female',
    tags: Object.fromEntries(tags),
    appearance: {
      skin: 1,
      eyes: 1,
      hair_style: 1,
      hair_variant: 1,
      outfit_style: 1,
      outfit_variant: 1,
      accessory_style: null,
      accessory_variant: null,
    },
    world_id: world,
    ...changes,
  }
}

export interface Listening {
  snapshots: WorldSnapshot[]
  updates: RealtimeEnvelope[]
  /**
   * Resolves when the stream ends, whether the city closed it, the connection broke or `stop` was
   * called.
   */
  ended: Promise<void>
  stop(): void
}

/** Opens the stream of a resident; resolves once the first snapshot is there. */
export async function listen(origin: string, { ask }: Visitor, world: string, role: string): Promise<Listening> {
  // The ticket is fetched with the player's token; the stream is then opened with the ticket in
  // its address and no such header.
  const { body } = await ask<{ ticket: string }>('POST', `/game/stream-ticket?world_id=${world}&role_id=${role}`)
  const stop = new AbortController()
  const response = await fetch(`${origin}/api/game/stream?world_id=${world}&ticket=${body.ticket}`, {
    signal: stop.signal,
  })
  if (!response.ok || !response.body) throw new Error(`The stream answered ${response.status}`)
  const { body: events } = response
  return new Promise((resolve) => {
    // `ended` starts with a placeholder, because the callback of `read` needs the object before
    // `read` can return the real promise.
    const listening: Listening = { snapshots: [], updates: [], ended: Promise.resolve(), stop: () => stop.abort() }
    listening.ended = read(events, (event, data) => {
      if (event === 'update') return void listening.updates.push(JSON.parse(data))
      // Every event other than `update` is taken as a snapshot. Calls of `resolve` after the first
      // have no effect.
      listening.snapshots.push(JSON.parse(data))
      resolve(listening)
    })
  })
}

/** Counts the places where updates are missing, repeated or out of order. */
export const breaksIn = ({ snapshots, updates }: Listening): number =>
  updates.filter(({ prev, cursor }, index) => {
    // The first update must follow the first snapshot, each later one the update before it. After
    // a snapshot at 7, updates 7→8, 8→9 and 10→11 give one break, as the last should have started
    // from 9.
    const last = (updates[index - 1] ?? snapshots[0]!).cursor.seq
    return prev?.seq !== last || cursor.seq <= last
  }).length

/**
 * Splits the stream into events, which end with an empty line, and expects the event's name on the
 * first line and its data on the second.
 */
async function read(stream: ReadableStream<Uint8Array>, take: (event: string, data: string) => void) {
  const decoder = new TextDecoder()
  let text = ''
  try {
    for await (const chunk of stream) {
      // A character of several bytes can be split between chunks; `stream: true` holds back its
      // first bytes until the rest arrives.
      text += decoder.decode(chunk, { stream: true })
      // A chunk may hold several events or part of one. The loop takes all complete ones, and what
      // is left in `text` waits for the next chunk.
      for (let end = text.indexOf('\n\n'); end >= 0; end = text.indexOf('\n\n')) {
        const [event = '', data = ''] = text.slice(0, end).split('\n')
        text = text.slice(end + 2)
        take(event.replace('event: ', ''), data.replace('data: ', ''))
      }
    }
  } catch {
    // the stream was cut, or stopped by the test
  }
}
