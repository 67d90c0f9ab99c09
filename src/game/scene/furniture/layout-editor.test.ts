import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import { clearStoredSession } from '@/app/session/session'
import { guardUnsavedInput } from '@/app/start/version-reload'
import '@/app/testing/all-texts'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import type { Housing } from '@/game/core/world/records'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import FurnitureTools from './FurnitureTools.vue'
import { useLayoutEditor } from './layout-editor'
import { useLeaveQuestion } from './leave-question'
import { piece, sampleBundle, sampleRecord } from './testing/sample-home'

vi.mock('@/app/start/version-reload', { spy: true })
vi.mock('./layout-drawing', () => ({ decodeLayoutImages: async () => ({}) }))
vi.mock('../map/load-map', () => ({
  mapFileAddress: () => '',
  loadMapAssets: async () => sampleBundle,
  fetchMapJson: async () => sampleBundle.furniture,
}))

enableAutoUnmount(afterEach)

const LAYOUT = '/game/home/furniture-layout'
const CHANGED = 'The installed furniture has changed. Reload before arranging it.'

/** The editor, with the wardrobe moved by a pixel. */
async function edit() {
  const world = await enterScriptedWorld({ [LAYOUT]: ({ role_id }) => (role_id ? sampleRecord() : { action_id: 5 }) })
  function tellHome(revision: number, changes: Partial<Housing> = {}, more = sampleRecord().furniture) {
    const furniture = more.map((piece) => ({ ...piece, warmth: 1 }))
    const { furniture_layout } = sampleRecord(revision)
    const payload = { ...sampleSnapshot().viewer.housing, furniture_layout, furniture, ...changes }
    return world.tellState({ part: 'role_housing', operation: 'replace', key: 'mei', payload })
  }
  await tellHome(3)
  const scope = effectScope()
  const editor = scope.run(useLayoutEditor)!
  onTestFinished(() => scope.stop())
  await editor.load()
  editor.select('wardrobe')
  editor.nudge(1, 0)
  return { ...world, editor, state: editor.state, tellHome, scope }
}

test('only moves that keep the rules and change something can be undone, fifty of them', async () => {
  const { editor, state } = await edit()
  editor.applyMove('wardrobe', { x: 181, y: 100 })
  editor.applyMove('wardrobe', { x: 10, y: 300 })
  expect([state.ruleError, state.undoStack.length]).toEqual(['door', 1])
  editor.select('theirs')
  for (let step = 0; step < 50; step++) editor.nudge(0, 1)
  for (let step = 0; step < 60; step++) editor.undo()
  expect([state.selected, state.positions.wardrobe, editor.dirty.value]).toEqual(['wardrobe', { x: 181, y: 100 }, true])
})

test("a lamp goes to the middle of a table, if there is room; a housemate's piece can only be looked at", async () => {
  const { editor } = await edit()
  const tools = mount(FurnitureTools, { props: { editor }, global: { stubs: { FurnitureThumbnail: true } } })
  await wait(3000) // so long, Vue waits for developer tools at its first mount
  const named = (name: string) => tools.findAll('button').filter((button) => button.text().includes(name))
  expect([named('bonsai'), tools.text()]).toEqual([[], expect.stringContaining("Housemate's furniture")])
  await named('table_lamp')[0]!.trigger('click')
  expect(tools.get('.chosen').text()).toMatch(/table_lamp.*On .*decorative_table/)
  await named('decorative_table').at(-1)!.trigger('click')
  expect(tools.text()).toContain('Decorations on the same surface cannot overlap.')
})

test('a save sends every position once, and is done when the world says so', async () => {
  const { editor, state, tellHome } = await edit()
  const fetched = vi.spyOn(globalThis, 'fetch')
  const saved = Promise.all([editor.save(), editor.save()])
  await tellHome(3, { furniture_layout_result: { action_id: 4, problem: 'door' } })
  editor.nudge(1, 0)
  expect(state.saving).toBe(true)
  await tellHome(4, { furniture_layout_result: { action_id: 5 } })
  expect(await saved).toEqual([true, false])
  expect(fetched.mock.calls.map(([, init]) => JSON.parse(String(init?.body)))).toEqual([
    { role_id: 'mei', unit_id: 'flat', revision: 3, positions: state.positions },
  ])
  expect([state.positions.wardrobe?.x, editor.dirty.value, state.stale]).toEqual([181, false, false])
})

test.each([
  ['is refused by a rule', 3, { action_id: 5, problem: 'door' }, 'Keep the doorway clear.', false],
  ['is refused by a rule that we lack', 3, { action_id: 5, problem: 'taste' }, 'Save failed. Please try again.', false],
  ['is overtaken by another device', 4, { action_id: 6 }, CHANGED, true],
  ['is never confirmed', 3, null, expect.stringContaining('still pending'), false],
])('a save that %s keeps the edits', async (_, revision, furniture_layout_result, saveError, stale) => {
  const { editor, state, tellHome } = await edit()
  const saved = editor.save()
  await wait()
  await tellHome(revision, { furniture_layout_result })
  await wait(15_000)
  expect([await saved, editor.dirty.value]).toEqual([false, true])
  expect(state).toMatchObject({ saving: false, saveError, stale })
})

test.each([
  ['before the request is given up', true],
  ['only afterwards', false],
])('a save whose answer was lost is one all the same, though the world tells of it %s', async (_, isQuick) => {
  const { editor, state, answers, tellHome } = await edit()
  const furniture = sampleRecord().furniture.map((piece) => ({ ...piece, position: state.positions[piece.id]! }))
  answers[LAYOUT] = async ({ role_id }) => {
    if (role_id) return { ...sampleRecord(4), furniture }
    if (isQuick) await tellHome(4)
    throw new TypeError('Failed to fetch')
  }
  expect([await editor.save(), state.saveError === '']).toEqual([isQuick, isQuick])
  await tellHome(4)
  expect([state.saveError, state.stale, editor.dirty.value]).toEqual(['', false, false])
  expect(useNotifyStore().toasts.map(({ text }) => text)).toEqual(isQuick ? [] : ['Layout saved'])
  await wait(5000) // until the notice has gone
})

test('moves made after a save that only landed later are saved on top of it', async () => {
  const { editor, state, answers, tellHome } = await edit()
  const first = state.positions
  const saved = editor.save()
  await wait(15_000) // never confirmed
  expect(await saved).toBe(false)
  editor.nudge(1, 0)

  let actionId = 6
  const furniture = sampleRecord().furniture.map((piece) => ({ ...piece, position: first[piece.id]! }))
  answers[LAYOUT] = ({ role_id }) => (role_id ? { ...sampleRecord(4), furniture } : { action_id: actionId++ })
  const fetched = vi.spyOn(globalThis, 'fetch')
  const savedMore = editor.save()
  await tellHome(4, { furniture_layout_result: { action_id: 6, problem: 'changed' } })
  await tellHome(5, { furniture_layout_result: { action_id: 7 } })
  expect([await savedMore, state.stale, editor.dirty.value, state.positions.wardrobe?.x]).toEqual([
    true,
    false,
    false,
    182,
  ])
  const sent = fetched.mock.calls.flatMap(([, init]) => (init?.body ? [JSON.parse(String(init.body))] : []))
  expect(sent.map(({ revision, positions }) => [revision, positions.wardrobe.x])).toEqual([
    [3, 182],
    [4, 182],
  ])
})

test('while nobody can tell whose the newer layout is, the moves stay and can be saved again', async () => {
  const { editor, state, answers, tellHome } = await edit()
  answers[LAYOUT] = refusal(502)
  expect(await editor.save()).toBe(false)
  answers[LAYOUT] = ({ role_id }) => (role_id ? refusal(503)() : { action_id: 6 })
  const again = editor.save()
  await tellHome(4, { furniture_layout_result: { action_id: 6, problem: 'changed' } })
  expect([await again, state.saveError, editor.locked.value]).toEqual([
    false,
    expect.stringContaining('Check your connection and try again'),
    false,
  ])
})

test('a request that fails can be tried again; leaving ends the wait', async () => {
  const { editor, state, answers, scope } = await edit()
  answers[LAYOUT] = refusal(403, 'Not yours')
  expect([await editor.save(), state.saveError]).toEqual([false, 'Not yours'])
  answers[LAYOUT] = () => ({ action_id: 5 })
  const saved = editor.save()
  await wait()
  scope.stop()
  expect(await saved).toBe(false)
})

test('unsaved changes hold back a newer client, and a guest who signs up; without a session there is nothing to ask', async () => {
  const { editor } = await edit()
  let question: ReturnType<typeof useLeaveQuestion>
  const room = { setup: () => void (question = useLeaveQuestion(editor)), render: () => null }
  const routes = [
    { path: '/', component: room },
    { path: '/login', name: 'login', component: { render: () => null } },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  mount(RouterView, { global: { plugins: [router] } })
  const isReloadHeld = () => vi.mocked(guardUnsavedInput).mock.calls.some(([isUnsaved]) => isUnsaved())
  expect(isReloadHeld()).toBe(true)

  const signUp = router.push('/login?guest=keep')
  await wait(3000) // as above
  expect(question!.confirmOpen.value).toBe(true)
  question!.answerLeave(false)
  await signUp
  expect([router.currentRoute.value.path, editor.dirty.value]).toEqual(['/', true])

  clearStoredSession()
  await router.push('/login?reason=expired')
  expect(router.currentRoute.value.path).toBe('/login')
})

test('a new piece locks the editor; a reload that fails holds nobody in it, the next one mends it', async () => {
  const { editor, state, tellHome, answers } = await edit()
  const furniture = [...sampleRecord().furniture, piece('new', 'bonsai', { x: 550, y: 300 }, { room: 'bedroom' })]
  await tellHome(3, {}, furniture)
  expect([state.ruleError, await editor.save()]).toEqual(['changed', false])
  answers[LAYOUT] = refusal(503)
  await editor.load()
  expect([!!state.loadError, editor.dirty.value]).toEqual([true, false])
  answers[LAYOUT] = () => ({ ...sampleRecord(), furniture })
  await editor.load()
  expect(state).toMatchObject({ loadError: '', stale: false, ruleError: null })

  answers[LAYOUT] = async () => {
    await tellHome(3) // the new piece is gone again before its layout has come
    return { ...sampleRecord(), furniture }
  }
  await editor.load()
  expect(state).toMatchObject({ stale: true, ruleError: 'changed' })
})

test('a piece of a kind newer than this client stays where it is, with what stands on it', async () => {
  const { editor, state, tellHome, answers } = await edit()
  const newer = [
    piece('harp', 'harp', { x: 90, y: 300 }),
    piece('candle', 'table_lamp', { x: 2, y: 3, supportId: 'harp' }),
  ]
  const furniture = [...newer, ...sampleRecord().furniture]
  await tellHome(3, {}, furniture)
  answers[LAYOUT] = ({ role_id }) => (role_id ? { ...sampleRecord(), furniture } : { action_id: 5 })
  await editor.load()
  expect(state).toMatchObject({ loadError: '', stale: false })
  editor.select('wardrobe')
  editor.nudge(1, 0)
  const fetched = vi.spyOn(globalThis, 'fetch')
  void editor.save()
  const { positions } = JSON.parse(String(fetched.mock.calls[0]?.[1]?.body))
  expect(positions).toEqual({ ...state.positions, harp: newer[0]?.position, candle: newer[1]?.position })
})

test('a home without a living room opens in the bedroom', async () => {
  const { editor, state, answers } = await edit()
  const { furniture_layout, furniture } = sampleRecord()
  answers[LAYOUT] = () => ({
    furniture_layout: { ...furniture_layout, room_keys: { bedroom: 'bedroom_01' } },
    furniture: furniture.filter(({ room }) => room === 'bedroom'),
  })
  await editor.load()
  expect(state).toMatchObject({ room: 'bedroom', loadError: '' })
})

test.each([
  ['is older than the live home', sampleRecord(2), { stale: true }],
  [
    'breaks the rules',
    { ...sampleRecord(), furniture: [piece('a', 'bonsai', { x: 0, y: 0 })] },
    { loadError: /failed/ },
  ],
  [
    'names no home',
    { furniture_layout: { ...sampleRecord().furniture_layout, map_key: '../api' } },
    { loadError: /failed/ },
  ],
])('a layout that %s is not edited', async (_, record, outcome) => {
  const { editor, state, answers } = await edit()
  answers[LAYOUT] = () => record
  await editor.load()
  expect(state).toMatchObject('stale' in outcome ? outcome : { loadError: expect.stringMatching(outcome.loadError) })
})
