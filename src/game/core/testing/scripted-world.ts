/** For tests: the real game store, with a fake backend whose answers the test sets. */
import { createPinia, disposePinia, setActivePinia } from 'pinia'
import { expect, onTestFinished, vi } from 'vitest'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import { setLocale } from '@/app/messages/catalogue'
import { storeSessionResponse } from '@/app/session/session'
import { grantFor } from '@/app/testing/fake-backend'
import { useGameStore } from '../stores/game-store'
import type { EnvelopeKind, EnvelopeRoute, StatePartUpdate, StreamCursor } from '../stream/protocol'
import type { WorldSnapshot } from '../world/records'
import { fakeEventSources } from './fake-event-source'
import { packPayload } from './sample-payload'
import { STREET, sampleSnapshot } from './sample-snapshot'

type Query = Record<string, string>

/** The fake backend's answers, by path. Each function returns a `Response`, or only a successful response's body. */
type Answers = Record<string, (query: Query) => unknown>

export const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

export const refusal =
  (status: number, detail: unknown = '') =>
  () =>
    new Response(JSON.stringify({ detail }), { status })

const usualAnswers = (epoch: () => string): Answers => ({
  '/config': () => ({ scene_by_place: { [STREET]: 'residential_street' }, job_postings: [] }),
  '/registry/items': () => ({ entries: [] }),
  '/registry/recipes': () => ({ entries: [] }),
  '/game/blocks': () => ({ roles: [] }),
  '/game/stream-ticket': () => ({ ticket: 't' }),
  '/game/logs/recent': () => ({ feed_head_record_entry_id: 0, realtime_epoch: epoch(), has_more: false }),
  '/game/logs/catch-up': ({ after_record_entry_id: after }) => ({
    outcome: 'page',
    realtime_epoch: epoch(),
    card_upserts: [],
    entries: [],
    next_record_entry_id: Number(after),
    target_record_entry_id: Number(after),
    has_more: false,
  }),
})

/**
 * Creates the game store and a fake backend. The returned `enter` loads the world, with Mei as the player's resident.
 * At the end, the store is cleaned up. The test fails if a timer or a stream is still open after that.
 */
export async function openScriptedWorld(changes: Answers = {}) {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.spyOn(Math, 'random').mockReturnValue(0.5) // removes the random part of retry delays
  for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  setLocale('en')
  await storeSessionResponse({ ...grantFor(1), refresh_token: 'for-the-phone-shell' })

  let cursor: StreamCursor = sampleSnapshot().cursor
  const answers = { ...usualAnswers(() => cursor.epoch), ...changes }
  const requests: { path: string; query: Query }[] = []
  vi.stubGlobal('fetch', async (url: string) => {
    const { pathname, searchParams } = new URL(url, 'https://city.example')
    const request = { path: pathname.replace('/api', ''), query: Object.fromEntries(searchParams) }
    requests.push(request)
    const answer = await (answers[request.path] ?? refusal(404))(request.query)
    return answer instanceof Response ? answer : new Response(JSON.stringify(answer))
  })
  const streams = fakeEventSources()
  const pinia = createPinia()
  setActivePinia(pinia)
  const game = useGameStore()

  onTestFinished(async () => {
    game.cleanup()
    await wait()
    const left = { timers: vi.getTimerCount(), streams: streams.filter(({ isOpen }) => isOpen) }
    disposePinia(pinia)
    vi.useRealTimers()
    vi.unstubAllGlobals()
    expect(left).toEqual({ timers: 0, streams: [] })
  })

  async function snapshot(changed: Partial<WorldSnapshot> = {}, event = 'connected'): Promise<void> {
    await wait()
    cursor = changed.cursor ?? cursor
    streams.at(-1)?.send(event, sampleSnapshot({ cursor, ...changed }))
    await wait()
  }

  async function tell(kind: EnvelopeKind, payload: object, to: Partial<EnvelopeRoute> = { role_ids: ['mei'] }) {
    const prev = cursor
    cursor = { ...prev, seq: prev.seq + 1 }
    const tick_marker = `0${cursor.seq}`
    const payload_gz = packPayload(kind === 'visual' ? { ...payload, ...cursor, tick_marker } : payload)
    const route = { world_id: 'w1', ...to }
    streams
      .at(-1)
      ?.send('update', { protocol_version: PROTOCOL_VERSION, cursor, prev, tick_marker, kind, route, payload_gz })
    await wait()
  }

  return {
    game,
    answers,
    streams,
    snapshot,
    tell,
    tellState: (update: StatePartUpdate) => tell('state', update),

    /** Lets a real day pass. In the city, it is only one minute later, and still the same day. */
    async nextRealDay(): Promise<void> {
      vi.setSystemTime(Date.now() + 86_400_000)
      const { clock } = sampleSnapshot()
      await tell('clock', { ...clock, game_time: { ...clock.game_time, modern_time: '08:01' } })
    },

    cursor: () => cursor,
    askedFor: (path: string): Query[] => requests.filter((request) => request.path === path).map(({ query }) => query),

    async enter(changed?: Partial<WorldSnapshot>): Promise<void> {
      const entered = game.initialize('w1', 'mei')
      await snapshot(changed)
      expect(await entered).toBe(true)
    },
  }
}

export async function enterScriptedWorld(changes?: Answers) {
  const world = await openScriptedWorld(changes)
  await world.enter()
  return world
}
