import { describe, expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { trackEvent } from '@/app/telemetry/analytics'
import { at, card, decision, notice } from '../testing/story-fixtures'
import type { StatePartUpdate } from '../stream/protocol'
import type { JobContract } from '../world/records'
import { samplePresence, sampleSnapshot } from '../testing/sample-snapshot'
import { useBulletinStore } from './bulletin-store'
import { useConfigStore } from './config-store'
import { bindPlayerDraft } from './game-store'
import { enterScriptedWorld, openScriptedWorld, refusal, wait } from '../testing/scripted-world'

vi.mock('@/app/telemetry/analytics', { spy: true })

const { viewer } = sampleSnapshot()
const halfText = { kind_display: { en: 'Homeless' } as never }
const staffJob: JobContract = {
  posting_id: 'job:staff',
  staff_posting_id: 's1', // the posting itself is missing
  terms: { engagement: 'unit_work', window: { kind: 'flexible' } },
}
const rain = { part: 'weather', operation: 'replace', key: null, payload: { weather: 'rainy' } } as const
const tracked = (name: string) =>
  vi.mocked(trackEvent).mock.calls.flatMap(([event, properties]) => (event === name ? [properties] : []))

function setHidden(isHidden: boolean): void {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(isHidden ? 'hidden' : 'visible')
  document.dispatchEvent(new Event('visibilitychange'))
}

describe('entering and leaving the world', () => {
  test('the first snapshot fills the store, and leaving empties it', async () => {
    const { game, askedFor } = await enterScriptedWorld({ '/game/blocks': () => ({ roles: [{ role_id: 'bo' }] }) })
    game.recordSceneArrival('Willow Street')
    expect(game).toMatchObject({
      role: { money: 1200 },
      modernTime: '08:00',
      rolePublicStatuses: { bo: { process_busy_reason: 'Busy' } },
      feedOldestLoadedDay: 1,
      realtimeDebugState: { status: 'connected' },
    })
    expect(game.isRoleBlocked('bo')).toBe(true)
    expect(askedFor('/game/logs/recent')).toMatchObject([{ role_id: 'mei', from_game_time: '2026-03-01T00:00:00' }])

    game.cleanup()
    expect(game).toMatchObject({
      currentRoleId: null,
      gameState: null,
      sceneStream: [],
      feedOldestLoadedDay: null,
      logsLastUpdatedAt: null,
      realtimeDebugState: { status: 'idle' },
    })
    expect([game.places, game.allRolePresences, game.rolePublicStatuses]).toEqual([{}, {}, {}])
    expect(game.isRoleBlocked('bo')).toBe(false)
  })

  test('leaving before the first snapshot cancels entering, and the late snapshot is ignored', async () => {
    const { game, snapshot } = await openScriptedWorld()
    const entered = game.initialize('w1', 'mei')
    await wait()
    game.cleanup()
    await snapshot()
    expect(await entered).toBe(false)
    expect(game.gameState).toBeNull()
  })

  test("the stream's ticket is requested together with the config, but the stream opens only after the config", async () => {
    let answer: (config: object) => void = () => {}
    const config = new Promise((resolve) => (answer = resolve))
    const { game, streams, askedFor, snapshot } = await openScriptedWorld({ '/config': () => config })
    const entered = game.initialize('w1', 'mei')
    await wait()
    expect([askedFor('/game/stream-ticket').length, streams.length]).toEqual([1, 0])
    answer({ scene_by_place: {}, job_postings: [] })
    await snapshot()
    expect(await entered).toBe(true)
  })

  test('if the config that was requested ahead fails while entering, it is requested once more', async () => {
    let answer: (config: unknown) => void = () => {}
    const config = new Promise((resolve) => (answer = resolve))
    const { game, answers, askedFor, snapshot } = await openScriptedWorld({ '/config': () => config })
    useConfigStore().refreshConfig()
    const entered = game.initialize('w1', 'mei')
    await wait()
    answers['/config'] = () => ({ scene_by_place: {}, job_postings: [] })
    answer(Promise.reject(new Error('The backend stumbled')))
    await snapshot()
    expect([await entered, askedFor('/config').length]).toEqual([true, 2])
  })

  test.each([
    ['/config', 500, null],
    ['/game/stream-ticket', 403, 'Request failed with status 403'],
  ])('entering fails when %s answers %i', async (path, status, error) => {
    const { game, streams } = await openScriptedWorld({ [path]: refusal(status) })
    await expect(game.initialize('w1', 'mei')).rejects.toThrow(`status ${status}`)
    expect(game.error).toBe(error)
    expect(streams).toEqual([])
  })

  test('the draft of a message is kept when entering again with the same resident, but not with another one', async () => {
    const { game, enter } = await enterScriptedWorld()
    const text = bindPlayerDraft('message', { text: '' }).field('text')
    text.value = 'Good morning'
    await enter()
    expect(text.value).toBe('Good morning')
    void game.initialize('w1', 'bo')
    expect(text.value).toBe('')
  })

  test('a tab opened in the background keeps no stream open until it becomes visible', async () => {
    const { game, enter, streams, snapshot } = await openScriptedWorld()
    setHidden(true)
    await enter()
    expect(streams).toMatchObject([{ isOpen: false }])
    setHidden(false)
    await snapshot({ weather: { weather: 'rainy' } })
    expect(game).toMatchObject({ weather: 'rainy', realtimeDebugState: { status: 'connected' } })
  })
})

describe('snapshots', () => {
  test.each<[string, object, string]>([
    ['without a world id', { world_id: '' }, '缺少 world_id'],
    ['without an epoch', { cursor: { epoch: '', seq: 1 } }, '缺少 cursor'],
    ['for another resident', { viewer_role_id: 'bo' }, 'viewer_role_id 不匹配'],
    [
      'with an invalid id of the newest story entry',
      { feed_head_record_entry_id: -1 },
      '缺少 feed_head_record_entry_id',
    ],
    ["without the viewer's housing", { viewer: { ...viewer, housing: null } }, '缺少 viewer business state'],
    ['without the market', { market: null }, '缺少 world business state'],
    ['without the number of residents in each place', { place_counts: {} }, '缺少 place projection'],
    ["without the residents' public statuses", { role_public_statuses: null }, '缺少 scene role projection'],
    ['without the presence of the viewer', { role_presences: { bo: samplePresence('Bo') } }, '缺少 viewer presence'],
    ['without a visual timeline', { visual_timeline: null }, '缺少 visual projection'],
  ])('a snapshot %s ends the connection and changes nothing', async (_, broken, fault) => {
    const { game, snapshot } = await enterScriptedWorld()
    await snapshot({ weather: { weather: 'rainy' }, ...broken }, 'resync')
    expect(game).toMatchObject({
      weather: 'sunny',
      error: `SSE resync 处理失败: snapshot payload ${fault}`,
      realtimeDebugState: { status: 'fatal' },
    })
  })

  test('a job that is newer than the config is shown by its id until the config has been fetched again', async () => {
    const { game, answers, tellState } = await enterScriptedWorld()
    const job: JobContract = {
      posting_id: 'job:diver',
      terms: { engagement: 'unit_work', window: { kind: 'flexible' } },
    }
    answers['/config'] = () =>
      new Promise((resolve) => setTimeout(resolve, 100, { job_postings: [{ id: 'job:diver', title: 'Diver' }] }))
    await tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload: { ...viewer.core, jobs: [job] } })
    expect(game.role?.jobs).toMatchObject([{ title: 'job:diver', required_skills: [] }])
    await wait(100)
    expect(game.role?.jobs).toMatchObject([{ title: 'Diver' }])
  })

  test('a snapshot reloads the config if its epoch is new, or if the config failed to load in a new language', async () => {
    const { answers, snapshot, askedFor } = await enterScriptedWorld()
    const languages = () => askedFor('/config').map(({ locale }) => locale)
    await snapshot({}, 'resync')
    expect(languages()).toEqual(['en'])
    await snapshot({ cursor: { epoch: 'e2', seq: 0 } }, 'resync')
    expect(languages()).toEqual(['en', 'en'])

    answers['/config'] = refusal(503)
    setLocale('zh')
    await wait()
    answers['/config'] = () => ({ business_wage_support_text: '补贴' })
    await snapshot({}, 'resync')
    expect(useConfigStore().businessWageSupportText).toBe('补贴')
  })

  test('residents blocked on another device are blocked here after the next snapshot', async () => {
    const { game, answers, snapshot } = await enterScriptedWorld({ '/game/blocks': () => ({ roles: [] }) })
    answers['/game/blocks'] = () => ({ roles: [{ role_id: 'bo' }] })
    await snapshot({}, 'resync')
    expect(game.isRoleBlocked('bo')).toBe(true)
  })
})

describe('updates', () => {
  test('updates are applied, and their texts follow the current language', async () => {
    const { game, tell, tellState } = await enterScriptedWorld()
    const status = { process_busy_reason: { zh: '做饭', en: 'Cooking' } }
    await tellState({ part: 'role_public_status', operation: 'replace', key: 'mei', payload: status })
    await tellState({ part: 'role_public_status', operation: 'remove', key: 'bo', payload: null })
    await tellState({ part: 'story_flags', operation: 'replace', key: null, payload: { story_flags: ['met'] } })
    await tell('clock', { game_time: at(600, 3), paused: true })
    expect(game).toMatchObject({
      gameState: { process: 'Cooking', story_flags: ['met'] },
      currentDay: 3,
      isPaused: true,
    })
    expect(Object.keys(game.rolePublicStatuses)).toEqual(['mei'])
    setLocale('zh')
    expect([game.gameState?.process, game.feedBusyText]).toEqual(['做饭', '做饭'])

    await wait(120_000) // a paused world sends no updates
    expect(game.realtimeDebugState.status).toBe('connected')
  })

  test('if an update cannot be applied, the world is fetched again; the old state stays meanwhile', async () => {
    const { game, streams, snapshot, tellState } = await enterScriptedWorld()
    await tellState({ part: 'role_core', operation: 'replace', key: 'bo', payload: viewer.core })
    expect(streams).toMatchObject([{ isOpen: false }, { isOpen: true }])
    expect(game.role?.money).toBe(1200)
    expect(tracked('realtime.cursor_resync')).toEqual([
      {
        world_id: 'w1',
        role_id: 'mei',
        reason: 'delivery-chain-invalid',
        game_day_number: 2,
        game_current_datetime: '2026-03-02T08:00:00',
        game_clock: '08:00',
        game_hour: 8,
        game_day_of_week: 'Monday',
      },
    ])
    await snapshot()
    await tellState(rain)
    expect(game.weather).toBe('rainy')
  })

  test.each<[string, StatePartUpdate]>([
    ['text', { part: 'role_housing', operation: 'replace', key: 'mei', payload: { ...viewer.housing, ...halfText } }],
    ['job', { part: 'role_core', operation: 'replace', key: 'mei', payload: { ...viewer.core, jobs: [staffJob] } }],
  ])('an invalid %s in an update never reaches a screen, and the next snapshot is applied', async (_, update) => {
    const { game, snapshot, tellState } = await enterScriptedWorld()
    const seen: unknown[] = []
    const stop = watch(
      () => game.gameState,
      (state) => seen.push(state?.housing.kind_display),
      { flush: 'sync' },
    )
    await tellState(update)
    expect(game).toMatchObject({ role: { money: 1200 }, housing: { kind_display: 'Homeless' } })
    await snapshot({ weather: { weather: 'rainy' } })
    expect(game).toMatchObject({ weather: 'rainy', error: null, realtimeDebugState: { status: 'connected' } })
    expect(new Set(seen)).toEqual(new Set(['Homeless']))
    stop()
  })

  test('an announcement in the story reloads the bulletins', async () => {
    const bulletins = [{ bulletin_id: 1, title: 'Lanterns', content: '' }]
    const { tell } = await enterScriptedWorld({ '/world/w1/bulletins': () => ({ bulletins, campaigns: [] }) })
    const tellNotice = (id: number, category: string) => {
      const entries = [{ ...notice(id, `n${id}`, at(480, 2)), item: { record_type: 'system_notice', category } }]
      const range = { after_record_entry_id: id - 1, through_record_entry_id: id }
      return tell('log_delta', { role_id: 'mei', ...range, card_upserts: [], entries })
    }
    await tellNotice(1, 'system')
    expect(useBulletinStore().unreadCount).toBe(0)
    await tellNotice(2, 'announcement')
    expect(useBulletinStore().unreadCount).toBe(1)
  })

  test('a snapshot reloads the bulletins, as one may have been missed while disconnected', async () => {
    const { game, answers, snapshot } = await enterScriptedWorld({
      '/world/w1/bulletins': () => ({ bulletins: [], campaigns: [] }),
    })
    const board = useBulletinStore()
    await board.load('w1')
    const bulletins = [{ bulletin_id: 1, title: 'Lanterns', content: '' }]
    answers['/world/w1/bulletins'] = () => ({ bulletins, campaigns: [] })
    await snapshot({}, 'resync')
    expect(board.unreadCount).toBe(1)
    game.cleanup()
    expect(board.bulletins).toEqual([])
  })

  const walk = () => ({
    outcome: 'page',
    realtime_epoch: 'e1',
    card_upserts: [card('walk', at(480, 2))],
    entries: [decision(1, 'walk', at(480, 2))],
    next_record_entry_id: 1,
    target_record_entry_id: 1,
    has_more: false,
  })

  test('a snapshot adds the story entries that were missed while disconnected', async () => {
    const { game, answers, snapshot } = await enterScriptedWorld()
    answers['/game/logs/catch-up'] = walk
    await snapshot({ feed_head_record_entry_id: 1 }, 'resync')
    expect(game.feedStream.items).toMatchObject([{ aggregate_id: 'walk' }])
    expect(tracked('realtime.log_recovery')).toEqual([]) // this is normal, so it is not reported
  })

  test('after an invalid story update, only the missing entries are fetched; the stream stays open', async () => {
    const { game, answers, streams, tell } = await enterScriptedWorld()
    answers['/game/logs/catch-up'] = walk
    await tell('log_delta', { role_id: 'mei' })
    expect(game.feedStream.items).toMatchObject([{ aggregate_id: 'walk' }])
    expect(streams).toMatchObject([{ isOpen: true }])
    expect(tracked('realtime.log_recovery')).toMatchObject([
      { trigger: 'invalid_log_delta_body', outcome: 'caught_up', attempt_count: 1, cursor_advanced: true },
    ])
  })
})

describe('when the stream is lost', () => {
  const noNetwork = () => Promise.reject(new TypeError('Failed to fetch'))

  test.each([
    [
      'restores the world',
      () => sampleSnapshot({ weather: { weather: 'rainy' } }),
      'http-fallback',
      { weather: 'rainy' },
    ],
    [
      'shows an error if it is refused',
      refusal(404, 'Mei has moved away.'),
      'failed',
      { error: 'Mei has moved away.' },
    ],
  ])('the HTTP request for a snapshot %s', async (_, answer, outcome, state) => {
    const { game, answers } = await enterScriptedWorld({ '/game/state/world': answer })
    answers['/game/stream-ticket'] = noNetwork
    setHidden(true)
    setHidden(false)
    await wait(2000)
    expect(game).toMatchObject(state)
    expect(tracked('realtime.foreground_recovery')).toMatchObject([
      { trigger: 'visibilitychange', outcome, duration_ms: 2000 },
    ])
  })

  test('after a minute of refused connections, the client counts as outdated until the versions match again', async () => {
    const { game, answers, streams, snapshot } = await enterScriptedWorld()
    const outdated = { appVersionOutdated: true, realtimeDebugState: { status: 'fatal' } }
    answers['/game/stream-ticket'] = refusal(426, { code: 'client_version_mismatch' })
    streams[0]?.send('error')
    await wait(55_000)
    expect(game).toMatchObject({ appVersionOutdated: false, error: null })
    await wait(30_000)
    expect(game).toMatchObject({ ...outdated, error: '页面版本过旧，换不到与服务端一致的新版本' })

    setHidden(true)
    expect(game).toMatchObject(outdated)
    setHidden(false)
    await wait()
    expect(game).toMatchObject(outdated)

    answers['/game/stream-ticket'] = () => ({ ticket: 't' })
    setHidden(true)
    setHidden(false)
    await snapshot()
    expect(game).toMatchObject({ appVersionOutdated: false, error: null, realtimeDebugState: { status: 'connected' } })
  })
})

test('a line spoken in the scene is kept with its speaker and time, unless the speaker is unknown', async () => {
  const { game } = await enterScriptedWorld()
  game.recordSceneDialogue({ speaker_id: 'bo', text: ' Hello ' })
  game.recordSceneDialogue({ speaker_id: 'cat', text: 'Fish', tone: 'thought' })
  game.recordSceneDialogue({ speaker_id: 'nobody', text: 'Boo' })
  game.recordScenePlayerGift('A kite')
  expect(game.sceneStream.map(({ time, kind, speakerName, text }) => [time, kind, speakerName, text])).toEqual([
    ['08:00', 'speech', 'Bo', 'Hello'],
    ['08:00', 'thought', 'Momo', 'Fish'],
    ['08:00', 'player_gift', null, 'A kite'],
  ])
})

describe('avoiding outdated state', () => {
  test('if the story is in a new epoch, the world is fetched again; updates are ignored until it arrives', async () => {
    const { game, answers, streams, snapshot, tellState } = await enterScriptedWorld()
    const usual = answers['/game/logs/catch-up']!
    answers['/game/logs/catch-up'] = (query) => ({
      ...Object(usual(query)),
      outcome: 'reset_required',
      realtime_epoch: 'e2',
    })
    void game.refreshLogsNow()
    await wait()
    expect(tracked('realtime.cursor_resync')).toMatchObject([{ reason: 'log-epoch-reset-required' }])
    expect(streams).toHaveLength(2)
    await tellState(rain)
    expect(game.weather).toBe('sunny')
    answers['/game/logs/catch-up'] = usual
    await snapshot()
    await tellState(rain)
    expect(game.weather).toBe('rainy')
  })

  test('entering again cancels the chat reload of the previous visit', async () => {
    const { game, enter } = await enterScriptedWorld()
    const refresh = vi.fn(async () => {})
    game.registerConversationRefresh(refresh)
    game.notePlayerMessageSent()
    game.cleanup()
    const sms = { ...viewer.phone.sms!, player_thread_unread_count: 3 }
    await enter({ viewer: { ...viewer, phone: { ...viewer.phone, sms } } })
    await wait(6000)
    expect(refresh).not.toHaveBeenCalled()
  })
})
