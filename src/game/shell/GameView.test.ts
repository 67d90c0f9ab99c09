import { describe, expect, test, vi } from 'vitest'
import { ensurePushRegistration, supportsPush } from '@/app/native/push-permission'
import { checkForNewVersion, reloadRetryDelays } from '@/app/start/version-reload'
import { trackEvent, trackPlayerMessage } from '@/app/telemetry/analytics'
import { reportError, reportMessage } from '@/app/telemetry/crash-reports'
import { samplePresence, sampleSnapshot, STREET } from '@/game/core/testing/sample-snapshot'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { useRoleStores } from '@/game/navigation/role-stores'
import { useUiStore } from '@/game/navigation/ui-store'
import { CONVERSATION, sampleConversation } from '@/game/shared/items/testing/sample-conversation'
import { grant, openGame } from './testing/open-game'

vi.mock('@/app/telemetry/analytics', { spy: true })
vi.mock('@/app/telemetry/crash-reports', { spy: true })
vi.mock('@/app/start/version-reload', { spy: true })
vi.mock('@/ui-kit/layout/wide-layout', async (original) => ({ ...(await original()), useWideLayout: () => isWide }))
vi.mock('@/app/native/push-permission', { spy: true })
vi.mock('@/game/scene/runtime/SceneCanvas.vue', async () => ({
  default: (await import('vue')).defineComponent({
    emits: ['camera-follow-state-change'],
    setup(_, { emit, expose }) {
      expose(camera)
      emit('camera-follow-state-change', { available: true, following: false, canZoomIn: true, canZoomOut: true })
      return () => null
    },
  }),
}))
const isWide = await vi.hoisted(async () => (await import('vue')).ref(false))
const camera = vi.hoisted(() => ({
  changeCameraZoom: vi.fn(),
  resetCameraView: vi.fn(),
  resumeCameraFollow: vi.fn(),
}))

const tracked = (name: string) => vi.mocked(trackEvent).mock.calls.filter(([event]) => event === name)
const later = (ms: number, answer: () => unknown) => () =>
  new Promise((resolve) => setTimeout(() => resolve(answer()), ms))
const CARD_AFTER_MS = 300
const BACK = 'BACK TO CHARACTERS'
const CONFIRM = '/auth/role-entry-complete'
const MESSAGE = '/game/player/message'
const { clock, role_presences } = sampleSnapshot()

describe('entering the game', () => {
  test("entering confirms the entry and initializes the resident's stores; leaving resets them", async () => {
    vi.mocked(supportsPush).mockReturnValueOnce(true)
    vi.mocked(ensurePushRegistration).mockResolvedValueOnce('granted')
    const { screen, snapshot, askedFor, press, path, game } = await openGame({
      '/auth/select-role': grant({ needs_entry_confirmation: true }),
    })
    const [early, late] = [
      { bootForRole: vi.fn(), reset: vi.fn() },
      { bootForRole: vi.fn(), reset: vi.fn() },
    ]
    useRoleStores().register(early)
    expect(screen.text()).toBe('') // no loading card yet: it would only flash if the game opens at once
    await wait(CARD_AFTER_MS)
    expect(screen.text()).toContain('SYNCING WORLD')
    await snapshot()
    useRoleStores().register(late)
    expect(screen.get('.top-bar').text()).toMatch(/Day 2 Mon\s*春·晴\s*08:00\s*\$1,?200/)
    expect([early.bootForRole.mock.calls, late.bootForRole.mock.calls]).toEqual([[['mei']], [['mei']]])
    expect([askedFor(CONFIRM).length, tracked('game.enter_succeeded').length]).toEqual([1, 1])
    expect(ensurePushRegistration).toHaveBeenCalledOnce()

    for (const words of ['Backpack', 'More', 'Back to characters', 'Leave']) await press(words)
    expect([path(), game.currentRoleId, useUiStore().activeSurface]).toEqual(['/worlds/w1/roles', null, 'recap'])
    expect(late.reset).toHaveBeenCalled()
  })

  test('the URL follows when the backend selects another resident, and the requested surface opens', async () => {
    const { path, snapshot, streams, screen } = await openGame({}, 'role_id=old&surface=backpack')
    await snapshot()
    expect([path(), streams.length]).toEqual(['/world/w1?role_id=mei&surface=backpack', 1])
    expect(screen.get('h2').text()).toBe('Backpack')
  })

  test('an unavailable backend is retried for a minute; then the player can retry manually', async () => {
    const { screen, answers, askedFor, press, snapshot } = await openGame({ '/registry/items': refusal(503) })
    await wait(30_000)
    expect(screen.text()).toContain('CITY UPGRADING')
    expect(askedFor('/auth/select-role').length).toBeGreaterThan(2)
    await wait(31_000)
    expect(screen.text()).toContain('CHARACTER NOT LOADED')
    answers['/registry/items'] = () => ({ entries: [] })
    const entries = askedFor('/auth/select-role').length
    window.dispatchEvent(new Event('online'))
    await wait(30_000)
    expect(askedFor('/auth/select-role')).toHaveLength(entries)
    await press('RETRY')
    await snapshot()
    expect(screen.find('.dock').exists()).toBe(true)
  })

  test.each([
    ['/auth/select-role', 20_000, 'CONNECTION LOST'],
    ['/auth/select-role', 70_000, 'Check your connection'],
    ['/config', 20_000, 'CONNECTION LOST'],
    ['/game/stream-ticket', 20_000, 'SYNCING WORLD'],
  ])(
    'a network failure at %s for %i ms shows the right message; the game opens once the network is back',
    async (path, ms, words) => {
      const { screen, answers, snapshot } = await openGame({ [path]: () => Promise.reject(new TypeError('No line')) })
      await wait(ms)
      expect(screen.text()).toContain(words)
      Object.assign(answers, {
        '/auth/select-role': grant(),
        '/config': () => ({ scene_by_place: {}, job_postings: [] }),
        '/game/stream-ticket': () => ({ ticket: 't' }),
      })
      window.dispatchEvent(new Event('online'))
      await snapshot()
      expect(screen.find('.dock').exists()).toBe(true)
    },
  )

  test("changing the resident in the URL enters the game again, without the previous resident's data", async () => {
    const { router, answers, snapshot, game, streams, askedFor, screen } = await openGame()
    await snapshot()
    const dock = screen.get('.dock').element
    const [ui, recap] = [useUiStore(), { reset: vi.fn() }]
    useRoleStores().register(recap)
    ui.rememberLogReaderPosition(40, false, [])
    game.recordSceneArrival('Willow Street')
    answers['/auth/select-role'] = grant({ role_id: 'bo' })
    await router.push('/world/w1?role_id=bo&surface=backpack')
    await snapshot({ viewer_role_id: 'bo' })
    expect(game).toMatchObject({ role: { money: 1200 }, currentRoleId: 'bo', sceneStream: [] })
    expect(ui).toMatchObject({ activeSurface: 'backpack', logReaderPosition: null })
    expect([streams.map(({ isOpen }) => isOpen), recap.reset.mock.calls.length]).toEqual([[false, true], 1])
    expect(askedFor('/config'), 'the config may have changed').toHaveLength(2)
    expect(screen.get('.dock').element, 'no component outlives the change').not.toBe(dock)
  })

  test('the config is fetched only once, while the request to select the resident is still running', async () => {
    const { askedFor, snapshot } = await openGame({ '/auth/select-role': later(1000, grant()) })
    expect([askedFor('/config').length, askedFor('/game/stream-ticket').length]).toEqual([1, 0])
    await wait(1000)
    await snapshot()
    expect(askedFor('/config')).toHaveLength(1)
  })

  test('navigating away while the game is loading cancels the entry', async () => {
    const { router, streams } = await openGame({ '/auth/select-role': later(1000, grant()) })
    await router.push('/worlds')
    await wait(2000)
    expect(streams).toEqual([])
  })

  test.each([null, '8'])('the game closes when another tab changes the stored user id to %s', async (now) => {
    const { path, snapshot } = await openGame()
    await snapshot()
    if (now === null) localStorage.removeItem('user_id')
    else localStorage.setItem('user_id', now)
    window.dispatchEvent(new StorageEvent('storage', { key: 'user_id' }))
    await wait()
    expect(path()).toBe('/worlds/w1/roles')
  })

  test('choosing another resident while the game waits for its snapshot does not cancel the new entry', async () => {
    const { router, answers, screen } = await openGame()
    answers['/auth/select-role'] = grant({ role_id: 'bo' })
    await router.push('/world/w1?role_id=bo')
    await wait(CARD_AFTER_MS)
    expect(screen.text()).toContain('SYNCING WORLD')
  })

  test('a survey that is due opens before the game', async () => {
    const { path } = await openGame({ '/auth/select-role': refusal(428) })
    expect(path()).toBe('/survey?redirect=/world/w1?role_id=mei')
  })

  test.each([
    ['a refused entry shows the message of the backend', refusal(403, 'Not yours.'), 'Not yours.', 0],
    ['an empty response shows an error and is reported', () => null, 'Enter game failed', 1],
    ['a response without a resident shows an error and is reported', grant({ role_id: '' }), 'Enter game failed', 1],
  ])('%s', async (_, answer, text, reports) => {
    const { screen, buttons } = await openGame({ '/auth/select-role': answer })
    expect(screen.text()).toContain(text)
    expect(buttons()).toEqual(['RETRY', BACK])
    expect(vi.mocked(reportError).mock.calls.filter(([, { stage }]) => stage === 'enter_game')).toHaveLength(reports)
  })

  test('a snapshot without basic info keeps the bars visible; a snapshot without attributes offers a retry', async () => {
    const { screen, streams, buttons } = await openGame()
    const { viewer, ...world } = sampleSnapshot()
    async function land(event: string, changes: object): Promise<void> {
      streams.at(-1)?.send(event, { ...world, viewer: { ...viewer, ...changes } })
      await wait()
    }
    await land('connected', { core: { ...viewer.core, basic_info: null } })
    expect(screen.findAll('.top-bar, .dock')).toHaveLength(2)
    await land('resync', { attributes: null })
    expect(buttons()).toEqual(['RETRY', BACK])
  })

  test('after an unreadable state update, the next snapshot restores the connection', async () => {
    const { game, snapshot, tellState } = await openGame()
    await snapshot()
    const address_label: { zh: string; en: string } = JSON.parse('{ "zh": "柳岸" }')
    const payload = { ...sampleSnapshot().viewer.housing, address_label }
    await tellState({ part: 'role_housing', operation: 'replace', key: 'mei', payload })
    await wait(2000)
    await snapshot({ cursor: { epoch: 'e1', seq: 300 } })
    expect(game.realtimeDebugState.status).toBe('connected')
  })

  test('an entry that is cancelled before the snapshot arrives is neither confirmed nor tracked as a success', async () => {
    const { game, buttons, askedFor } = await openGame({
      '/auth/select-role': grant({ needs_entry_confirmation: true }),
    })
    game.cleanup()
    await wait()
    expect([buttons(), askedFor(CONFIRM), tracked('game.enter_succeeded')]).toEqual([[BACK], [], []])
  })

  test('the Back button cancels the entry without an error; if the character list fails to open, the game continues', async () => {
    const { router, press, screen, askedFor, snapshot, answers } = await openGame({ '/auth/select-role': refusal(503) })
    answers['/auth/select-role'] = grant()
    router.beforeEach(({ name }) => name === 'game' || new Promise((resolve) => setTimeout(resolve, 5000, false)))
    await wait(CARD_AFTER_MS)
    expect(screen.text()).toContain('CITY UPGRADING')
    await press(BACK)
    await wait(4000)
    expect(askedFor('/auth/select-role')).toHaveLength(1)
    expect(screen.find('[role=alert]').exists()).toBe(false)
    await wait(1000)
    await snapshot()
    for (const words of ['More', 'Back to characters', 'Leave']) await press(words)
    await wait(5000)
    expect(screen.find('.dock').exists()).toBe(true)
  })
})

describe('the realtime connection', () => {
  const fatalReports = () => vi.mocked(reportMessage).mock.calls.filter(([, { stage }]) => stage === 'realtime_fatal')

  test.each([
    ['is reported when there is no newer client version', false, 17_000, 1],
    ['is not reported when there is a newer client version', true, 17_000, 0],
    ['is reported after the next version check if the player leaves at once', false, 0, 1],
  ])('a connection that is lost permanently %s', async (_, isNewer, stays, reports) => {
    const { snapshot, screen, buttons, press } = await openGame()
    vi.mocked(reloadRetryDelays).mockReturnValueOnce([0, 2000, 5000, 10_000])
    vi.mocked(checkForNewVersion).mockResolvedValueOnce(false).mockResolvedValueOnce(isNewer)
    await snapshot()
    await snapshot({ viewer_role_id: 'bo' }, 'resync')
    await wait(1)
    expect(screen.text()).toContain('CONNECTION LOST')
    expect([buttons(), tracked('realtime.fatal').length, fatalReports()]).toEqual([[BACK], 1, []])
    await wait(stays)
    await press(BACK)
    await wait(2000)
    expect(fatalReports()).toHaveLength(reports)
  })

  test('a session that has ended, as after a ban, is not reported as a lost connection', async () => {
    const { snapshot, streams, answers } = await openGame()
    await snapshot()
    for (const path of ['/game/stream-ticket', '/auth/refresh']) answers[path] = refusal(401)
    streams.at(-1)?.send('error')
    await wait(40_000)
    expect([localStorage.getItem('access_token'), fatalReports()]).toEqual([null, []])
  })

  test('a resident who was deleted on another device is said to be gone', async () => {
    const { snapshot, screen, buttons, streams, answers } = await openGame()
    await snapshot()
    answers['/game/stream-ticket'] = refusal(404, 'Mei has left the city.')
    streams.at(-1)?.send('error')
    await wait(20_000)
    expect(screen.text()).toMatch(/^CHARACTER NOT LOADED.*Mei has left the city\./)
    expect(buttons()).toEqual([BACK])
  })

  test.each([
    ["CAN'T CONNECT", () => Promise.reject(new TypeError('Failed to fetch'))],
    ['WORLD RECOVERING', refusal(503)],
  ])(
    '"%s" is shown until the connection is back; registered players send no presence requests',
    async (title, trouble) => {
      const { snapshot, screen, streams, askedFor, answers } = await openGame()
      await snapshot()
      const regions = screen.findAll('[role=status]') // screen readers announce only what appears in existing ones
      const ticket = answers['/game/stream-ticket']!
      answers['/game/stream-ticket'] = trouble
      streams.at(-1)?.send('error')
      await wait(20_000)
      expect(regions.map((region) => region.text()).join()).toContain(title)
      answers['/game/stream-ticket'] = ticket
      await wait(30_000)
      await snapshot()
      await wait(5000)
      expect([screen.find('.notice').exists(), askedFor('/auth/guest/presence')]).toEqual([false, []])
    },
  )

  test('a client that is too old asks for a reload, and reports nothing', async () => {
    const { screen, buttons } = await openGame({
      '/game/stream-ticket': refusal(426, { code: 'client_version_mismatch' }),
    })
    await wait(120_000)
    expect(screen.text()).toContain('GAME UPDATED')
    expect([buttons(), fatalReports()]).toEqual([['REFRESH', BACK], []])
  })

  test.each([
    [true, 4],
    [false, 0],
  ])(
    'a guest with can_operate %s sends %i presence requests; a paused world shows a maintenance notice',
    async (can_operate, beats) => {
      const { snapshot, screen, tell, askedFor } = await openGame({
        '/auth/guest/presence': () => ({ success: false }),
      })
      localStorage.setItem('is_guest', '1')
      await snapshot({ can_operate })
      for (let turn = 0; turn < 4; turn++) await Promise.all([wait(9000), tell('clock', clock)])
      expect(askedFor('/auth/guest/presence')).toHaveLength(beats)
      expect(screen.text().includes('CONNECTION UNSTABLE')).toBe(can_operate)
      await tell('clock', { ...clock, paused: true })
      expect(screen.get('.notice').text()).toContain('WORLD UNDER MAINTENANCE')
    },
  )
})

describe('the city view', () => {
  async function openCity(answers?: Parameters<typeof openGame>[0]) {
    const opened = await openGame({ [CONVERSATION]: sampleConversation(), ...answers }, 'role_id=mei&surface=fishtank')
    useUiStore().setLiveHudMode('full')
    return opened
  }

  test("the people list starts with the player's resident, ends with NPCs and pets, and counts the rest", async () => {
    const { screen, snapshot, press, path } = await openCity()
    const people = () => screen.findAll('.person').map((person) => person.text().replace(/\s+/g, ' '))
    const titles = ['martial.champion', 'gacha.cats', 'gacha.dogs']
    const lost = { display_name: 'Lost', actor_kind: 'npc', place_id: 'place:moon', visual_state: { scene: 'moon' } }
    await snapshot({
      role_presences: {
        ...role_presences,
        al: samplePresence('Al', { titles }),
        far: samplePresence('Far', { scene: 'park' }),
      },
      actors: {
        ...sampleSnapshot().actors,
        lost,
        clerk: { ...lost, display_name: 'Abe', place_id: STREET, title: 'Clerk' },
      },
    })
    expect(people()).toEqual([
      'Mei YouIdle',
      'Al Martial Champion +2 In sceneIdle',
      'Bo In sceneBusy',
      'Abe NPCClerk',
      'Momo In scene',
    ])
    const crowd = Object.fromEntries([...'abcdefghi'].map((id) => [id, samplePresence(id)]))
    await snapshot({ role_presences: { ...role_presences, ...crowd } }, 'resync')
    expect([people().length, screen.get('.people__more').text()]).toEqual([10, '2 more not shown'])
    await press('View Bo')
    expect(path()).toContain('surface=role&profile=bo')
  })

  test('the camera buttons zoom in and out, reset the zoom and follow the resident', async () => {
    const { snapshot, press } = await openCity()
    await snapshot()
    await vi.dynamicImportSettled()
    await wait()
    for (const words of ['View controls', 'Zoom in', 'Zoom out', 'Reset zoom', 'Find your character'])
      await press(words)
    expect(Object.values(camera).map((move) => move.mock.calls)).toEqual([[[1.25], [0.8]], [[]], [[]]])
  })

  /** Replaces all text nodes, as a browser does when it translates the page. */
  function replaceTexts(page: Node): void {
    for (const node of page.childNodes)
      if (node instanceof Text && node.data.trim()) node.replaceWith(node.data)
      else replaceTexts(node)
  }

  test("a clock tick re-renders only the clock, and a resident's status only their row", async () => {
    const { snapshot, tell, tellState, redrawn, screen } = await openCity()
    await snapshot()
    await vi.dynamicImportSettled()
    await wait(2000)
    replaceTexts(screen.element)
    redrawn.length = 0
    await tell('clock', {
      ...clock,
      game_time: { ...clock.game_time, current_datetime: '2026-03-02T08:01:00', modern_time: '08:01' },
    })
    await tellState({
      part: 'role_public_status',
      operation: 'replace',
      key: 'bo',
      payload: { process_busy_reason: 'Napping' },
    })
    expect(screen.text()).toMatch(/08:01.*Napping/s)
    expect(redrawn).toEqual(['TopBarTime', 'HudPerson'])
  })

  test('visual updates are applied even if the city view was never opened, also after a resync', async () => {
    const { snapshot, tell, game } = await openGame()
    await snapshot()
    await snapshot({}, 'resync')
    await tell('visual', { actor_exits: ['bo'] })
    expect(Object.keys(game.allRolePresences)).toEqual(['mei'])
  })

  test('a message is sent once and keeps text typed meanwhile; a failed message stays in the input', async () => {
    const { screen, snapshot, answers, askedFor, press, game } = await openCity({ [MESSAGE]: later(100, grant()) })
    await snapshot()
    const followUp = vi.fn()
    game.registerConversationRefresh(followUp)
    const field = screen.get('input')
    await field.setValue(' I miss you ')
    const enter = async (keyCode: number) => {
      await field.trigger('keydown', { key: 'Enter', keyCode })
      await field.trigger('keyup', { key: 'Enter' })
    }
    await enter(229) // this Enter picks a word in an input method
    await wait()
    expect(askedFor(MESSAGE)).toHaveLength(0)
    await enter(13)
    await enter(13)
    await field.setValue('Really')
    await wait(100)
    expect([askedFor(MESSAGE).length, field.element.value]).toEqual([1, 'Really'])

    answers[MESSAGE] = refusal(400, 'Their phone is off.')
    await press('Send')
    expect([screen.get('.toasts.at-top').text(), field.element.value]).toEqual([
      expect.stringContaining('phone is off'),
      'Really',
    ])
    expect(screen.get('.stream__lines').text()).toMatch(/^You → Mei · text\s+I miss you\s*08:00$/)
    answers[MESSAGE] = grant()
    await press('Send')
    expect(field.element.value).toBe('')
    await wait(6000)
    expect(followUp.mock.calls).toEqual([[{ trigger: 'conversation-follow-up' }]])
  })

  test('a message whose response arrives after switching residents is not shown for the new resident', async () => {
    const { screen, snapshot, answers, press, router, game } = await openCity({ [MESSAGE]: later(100, grant()) })
    await snapshot()
    await screen.get('input').setValue('I miss you')
    await press('Send')
    answers['/auth/select-role'] = grant({ role_id: 'bo' })
    await router.replace('/world/w1?role_id=bo')
    await snapshot({ viewer_role_id: 'bo' })
    await wait(100)
    expect([game.currentRoleId, game.sceneStream]).toEqual(['bo', []])
    expect(trackPlayerMessage).toHaveBeenCalledWith({
      urgent: false,
      world_id: 'w1',
      role_id: 'mei',
      message_length_bucket: '1-10',
    })
  })
})
