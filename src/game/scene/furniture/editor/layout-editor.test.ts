/*
 * Runs the layout editor against a scripted world that answers its requests and pushes state
 * updates. Most tests begin with `edit`, which leaves one unsaved move. A save has two halves: the
 * response, which carries an action id, and a later state update, whose result names that id. The
 * tests vary which half arrives, when and with what content, then compare the editor's state, its
 * toasts and what it sent. They swap `answers[LAYOUT]` midway to change what the server says next.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import type { PiecePosition } from '@/app/api/furniture'
import { type News, showNewsWith } from '@/app/sending/news'
import { clearStoredSession } from '@/app/session/session'
import { guardUnsavedInput } from '@/app/start/version-reload'
import '@/app/testing/all-texts'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import type { Housing } from '@/game/core/world/records'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import type { Positions } from '../pieces'
import { piece, sampleBundle, sampleRecord } from '../testing/sample-home'
import InstalledFurniture from './InstalledFurniture.vue'
import { type LayoutEditor, useLayoutEditor } from './layout-editor'
import { useLeaveQuestion } from './leave-question'

// With `spy`, the real functions still run and their calls are recorded; the test about leaving
// reads them.
vi.mock('@/app/start/version-reload', { spy: true })
vi.mock('./layout-drawing', () => ({ decodeLayoutImages: async () => ({}) }))
// Vitest moves this call above the imports, so `sampleBundle` is read inside the functions, when
// they are called, and not in the factory itself.
vi.mock('../../map/load-map', () => ({
  mapFileAddress: () => '',
  loadMapAssets: async () => sampleBundle,
  fetchMapJson: async () => sampleBundle.furniture,
}))

enableAutoUnmount(afterEach)

const LAYOUT = '/game/home/furniture-layout'
const SETTLED = 80_000 // ms; by then the client has checked whether an unanswered save took effect
const CHANGED = 'The installed furniture has changed. Reload before arranging it.'

/**
 * Runs the composable outside a component. Stopping the scope stands for closing the editor; tests
 * may do so early, because a second stop does nothing.
 */
function openEditor() {
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  return { scope, editor: scope.run(useLayoutEditor)! }
}

/** Opens the editor and moves the wardrobe by a pixel. */
async function edit() {
  // Empties the storage first, so that moves kept by an earlier test aren't taken up by this
  // editor.
  sessionStorage.clear()
  localStorage.clear()
  // A request that comes with `role_id` reads the stored home; one without it is a save and gets
  // the id of its action.
  const world = await enterScriptedWorld({ [LAYOUT]: ({ role_id }) => (role_id ? sampleRecord() : { action_id: 5 }) })
  // Pushes a new state of the home. `changes` are spread last, so they override the layout and
  // furniture built here.
  function tellHome(revision: number, changes: Partial<Housing> = {}, more = sampleRecord().furniture) {
    const furniture = more.map((piece) => ({ ...piece, warmth: 1 }))
    const { furniture_layout } = sampleRecord(revision)
    const payload = { ...sampleSnapshot().viewer.housing, furniture_layout, furniture, ...changes }
    return world.tellState({ part: 'role_housing', operation: 'replace', key: 'mei', payload })
  }
  // Vitest runs these hooks in reverse order, so the editor's scope, registered further down, is
  // stopped before this wait begins.
  onTestFinished(async () => void (await wait(SETTLED))) // until all notices are gone and the last request is settled
  // The client must know the home before the editor loads, since a layout older than the known
  // state counts as stale.
  await tellHome(3)
  const toasted = vi.spyOn(useNotifyStore(), 'pushToast')
  const { scope, editor } = openEditor()
  await editor.load()
  editor.select('wardrobe')
  // Moves the wardrobe from x 180 to 181, which makes the layout dirty and puts one entry on the
  // undo stack.
  editor.nudge(1, 0)
  const toasts = () => toasted.mock.calls.map(([{ text }]) => text)
  return { ...world, editor, state: editor.state, tellHome, scope, toasts }
}

test('undo covers the last fifty moves that were valid and changed something', async () => {
  const { editor, state } = await edit()
  // The wardrobe is already at this point, so nothing is recorded. The next move breaks a rule and
  // isn't recorded either, which leaves one entry.
  editor.applyMove('wardrobe', { x: 181, y: 100 })
  editor.applyMove('wardrobe', { x: 10, y: 300 })
  expect([state.ruleError, state.undoStack.length]).toEqual(['door', 1])
  editor.select('theirs')
  // With the nudge in `edit`, that makes 51 moves, so the oldest drops out. Of the 60 undos, 50
  // have an effect, and x ends at 181 instead of the saved 180.
  for (let step = 0; step < 50; step++) editor.nudge(0, 1)
  for (let step = 0; step < 60; step++) editor.undo()
  expect([state.selected, state.positions.wardrobe, editor.dirty.value]).toEqual(['wardrobe', { x: 181, y: 100 }, true])
})

test("a lamp cannot be placed on an occupied table; a housemate's furniture cannot be selected", async () => {
  const { editor } = await edit()
  const tools = mount(InstalledFurniture, { props: { editor }, global: { stubs: { FurnitureThumbnail: true } } })
  await wait(3000) // at its first mount, Vue waits this long for its developer tools
  const named = (name: string) => tools.findAll('button').filter((button) => button.text().includes(name))
  // The housemate's pieces are mentioned in the text, but no button offers the bonsai.
  expect([named('bonsai'), tools.text()]).toEqual([[], expect.stringContaining("Housemate's furniture")])
  await named('table_lamp')[0]!.trigger('click')
  expect(tools.get('.chosen').text()).toMatch(/table_lamp.*On .*decorative_table/)
  // Looks the buttons up again, since choosing the lamp changed what is shown. The last one that
  // names the table tries to put the lamp on it.
  await named('decorative_table').at(-1)!.trigger('click')
  expect(tools.text()).toContain('Decorations on the same surface cannot overlap.')
})

test('a save sends all positions in one request, and is complete when the server confirms it', async () => {
  const { editor, state, tellHome } = await edit()
  const fetched = vi.spyOn(globalThis, 'fetch')
  // The second call comes while the first is still saving: it returns false and sends nothing.
  const saved = Promise.all([editor.save(), editor.save()])
  // Action 4 is not this save, so its problem must be ignored and the editor must go on waiting
  // for action 5.
  await tellHome(3, { furniture_layout_result: { action_id: 4, problem: 'door' } })
  // A nudge during a save has no effect: x is still 181 at the end.
  editor.nudge(1, 0)
  expect(state.saving).toBe(true)
  await tellHome(4, { furniture_layout_result: { action_id: 5 } })
  expect(await saved).toEqual([true, false])
  expect(fetched.mock.calls.map(([, init]) => JSON.parse(String(init?.body)))).toEqual([
    { role_id: 'mei', unit_id: 'flat', revision: 3, positions: state.positions },
  ])
  expect([state.positions.wardrobe?.x, editor.dirty.value, state.stale]).toEqual([181, false, false])
})

// Each row gives the revision and result in the state update, then the expected error and
// staleness. After a refusal the revision is still 3; another device's save raises it to 4 under a
// different action id, so the editor is stale.
test.each([
  ['is refused by a rule', 3, { action_id: 5, problem: 'door' }, 'Keep the doorway clear.', false],
  [
    'is refused by a rule that the client does not know',
    3,
    { action_id: 5, problem: 'taste' },
    'Save failed. Please try again.',
    false,
  ],
  ['is overtaken by a save from another device', 4, { action_id: 6 }, CHANGED, true],
  ['is never confirmed', 3, null, expect.stringContaining('still pending'), false],
])('a save that %s keeps the edits', async (_, revision, furniture_layout_result, saveError, stale) => {
  const { editor, state, tellHome } = await edit()
  const saved = editor.save()
  await wait()
  await tellHome(revision, { furniture_layout_result })
  // By then the editor has stopped waiting for a confirmation, so `saved` also settles in the row
  // without a result.
  await wait(15_000)
  expect([await saved, editor.dirty.value]).toEqual([false, true])
  expect(state).toMatchObject({ saving: false, saveError, stale })
})

/** Returns the stored home after a save of these positions. */
const arranged = (positions: Positions) => ({
  ...sampleRecord(4),
  furniture: sampleRecord().furniture.map((piece) => ({ ...piece, position: positions[piece.id]! })),
})

/**
 * Shown after a 502, when it is still open whether the save took effect.
 */
const BUSY = expect.stringContaining('The server is busy')

test('a save whose response was lost counts as saved if the stored layout has the changes', async () => {
  const { editor, state, answers, tellHome, toasts } = await edit()
  // The save gets a 502, yet reading the home shows the new positions at revision 4.
  // `refusal(502)` is itself an answer function, hence the second pair of brackets.
  answers[LAYOUT] = ({ role_id }) => (role_id ? arranged(state.positions) : refusal(502)())
  expect([await editor.save(), toasts()]).toEqual([true, ['Layout saved']])
  // Revision 4 is the editor's own save, so its late arrival must not make the layout stale.
  await tellHome(4)
  expect([state.stale, editor.dirty.value]).toEqual([false, false])
})

test.each([
  ['the state update arrives before the stored layout is read', ['look', 'tell', 'wait']],
  ['the stored layout is read before the state update arrives', ['look', 'wait', 'tell']],
  ['the stored layout cannot be read until the state update has arrived', ['tell', 'look', 'wait']],
])('a save whose response was lost is reported as saved exactly once if %s', async (_, course) => {
  const { editor, state, answers, tellHome, toasts } = await edit()
  // Refuses reading as well as saving, so the client can't find out yet what became of the save.
  answers[LAYOUT] = refusal(502)
  const close = vi.fn()
  expect([await editor.save(close), state.saveError, toasts()]).toEqual([false, BUSY, []])
  // 'look' makes the stored layout readable, 'tell' pushes revision 4, and 'wait' gives the client
  // time to check. Whatever the order, the end must be the same.
  for (const step of course) {
    if (step === 'look') answers[LAYOUT] = () => arranged(state.positions)
    if (step === 'tell') await tellHome(4)
    if (step === 'wait') await wait(10_000)
  }
  const outcome = { saveError: '', stale: false, dirty: false, toasts: ['Layout saved'] }
  expect({ ...state, dirty: editor.dirty.value, toasts: toasts() }).toMatchObject(outcome)
  // Another minute shows that neither the toast nor the closing happens twice.
  await wait(60_000)
  expect([toasts().length, close.mock.calls.length]).toEqual([1, 1])
})

test('a save that never reached the server is reported as such, and can be sent again', async () => {
  const { editor, state, answers, tellHome } = await edit()
  // The stored layout is still the old one. That alone doesn't settle the matter, as the save
  // might yet arrive, so the first message stays until the checks are over.
  answers[LAYOUT] = ({ role_id }) => (role_id ? sampleRecord() : refusal(502)())
  expect([await editor.save(), state.saveError]).toEqual([false, BUSY])
  await wait(SETTLED)
  expect(state.saveError).toBe('It does not seem to have arrived. You can try again.')
  // The second attempt is accepted as usual, and its success also clears the old error.
  answers[LAYOUT] = () => ({ action_id: 5 })
  const saved = editor.save()
  await tellHome(4, { furniture_layout_result: { action_id: 5 } })
  expect([await saved, state.saveError]).toEqual([true, ''])
})

test.each([
  ['is reported and closes the editor', 0, 1],
  ['is reported, but does not close the editor during a drag', 1, 0],
])('a late confirmation of a save %s', async (_, buttons, closed) => {
  const { editor, state, answers, tellHome, toasts } = await edit()
  answers[LAYOUT] = ({ role_id }) => (role_id ? arranged(state.positions) : { action_id: 5 })
  const close = vi.fn()
  const saved = editor.save(close)
  await wait(15_000)
  expect([await saved, state.saveError]).toEqual([false, expect.stringContaining('still pending')])
  // `buttons` is 1 while the main mouse button is held, which stands for a drag, and 0 when none
  // is. Closing in the middle of a drag would interrupt the player.
  window.dispatchEvent(new PointerEvent('pointermove', { buttons }))
  // Action 5 is confirmed after the save has already returned false. The confirmation must still
  // count, clear the error and show the toast.
  await tellHome(4, { furniture_layout_result: { action_id: 5 } })
  expect([toasts(), state.saveError, state.stale]).toEqual([['Layout saved'], '', false])
  expect(close).toHaveBeenCalledTimes(closed)
})

test.each([
  ['it took effect', 'It went through after all.'],
  ['it never arrived', 'It does not seem to have arrived. You can try again.'],
])('after the editor is closed, a notice reports the outcome of an unanswered save (%s)', async (end, text) => {
  const { editor, state, answers, scope, toasts } = await edit()
  const heard: News[] = []
  // `showNewsWith` returns the function that removes the listener, so it is handed straight to the
  // clean-up.
  onTestFinished(showNewsWith((news) => heard.push(news)))
  answers[LAYOUT] = refusal(502)
  const close = vi.fn()
  await editor.save(close)
  window.dispatchEvent(new Event('keydown'))
  // Built before the scope stops, from the positions that were sent. For the other outcome, the
  // home is as it was before the save.
  const stored = end === 'it took effect' ? arranged(state.positions) : sampleRecord()
  scope.stop()
  // The layout becomes readable only once the editor is closed, so the outcome must be found and
  // reported without it.
  answers[LAYOUT] = () => stored
  await wait(SETTLED)
  expect(heard).toMatchObject([{ text: `Save furniture: ${text}` }])
  // Toasts and `close` belong to an open editor. After it is gone, the notice alone tells the
  // player.
  expect([toasts(), close.mock.calls]).toEqual([[], []])
})

test('if an unconfirmed save took effect after all, moves made after it can be saved at the second attempt', async () => {
  const { editor, state, answers, tellHome } = await edit()
  // Holds the positions that the first save sends, with x at 181. The nudge further down makes it
  // 182, and only the second and third save send that.
  const first = state.positions
  const saved = editor.save()
  await wait(15_000) // never confirmed
  expect(await saved).toBe(false)
  editor.nudge(1, 0)

  // Counts up so that each save has its own action: 6 for the one that is barred, 7 for the one
  // that succeeds.
  let actionId = 6
  answers[LAYOUT] = ({ role_id }) => (role_id ? arranged(first) : { action_id: actionId++ })
  const fetched = vi.spyOn(globalThis, 'fetch')
  const barred = editor.save()
  // The save was still based on revision 3, but the first one had raised the home to 4, hence
  // 'changed'. The editor finds its own first save in the stored layout, so it isn't stale and the
  // player can try again.
  await tellHome(4, { furniture_layout_result: { action_id: 6, problem: 'changed' } })
  expect([await barred, state]).toMatchObject([
    false,
    { stale: false, saveError: expect.stringContaining('try again') },
  ])
  const savedMore = editor.save()
  await tellHome(5, { furniture_layout_result: { action_id: 7 } })
  expect([await savedMore, editor.dirty.value]).toEqual([true, false])
  // Requests that only read have no body, which leaves the two saves.
  const sent = fetched.mock.calls.flatMap(([, init]) => (init?.body ? [JSON.parse(String(init.body))] : []))
  // Both carry the latest x of 182; what differs is the revision, which has moved from 3 to 4.
  expect(sent.map(({ revision, positions }) => [revision, positions.wardrobe.x])).toEqual([
    [3, 182],
    [4, 182],
  ])
})

test('while a newer layout cannot be read, the unsaved moves are kept and can be saved again', async () => {
  const { editor, state, answers, tellHome } = await edit()
  // This first save stays unanswered, so the newer revision below may be the editor's own work.
  answers[LAYOUT] = refusal(502)
  expect(await editor.save()).toBe(false)
  editor.nudge(1, 0)
  answers[LAYOUT] = ({ role_id }) => (role_id ? refusal(503)() : { action_id: 6 })
  const again = editor.save()
  await tellHome(4, { furniture_layout_result: { action_id: 6, problem: 'changed' } })
  // Without the stored layout, the editor can't tell whose change it was. It neither locks nor
  // drops the moves, and asks for another try.
  expect([await again, state.saveError, editor.locked.value, editor.dirty.value]).toEqual([
    false,
    expect.stringContaining('try again'),
    false,
    true,
  ])
  answers[LAYOUT] = () => sampleRecord(4) // the stored layout can be read again
})

test('a save request that is refused can be retried', async () => {
  const { editor, state, answers, tellHome } = await edit()
  // The refusal's own message is shown, not the text about a busy server that follows a 502.
  answers[LAYOUT] = refusal(403, 'Not yours')
  expect([await editor.save(), state.saveError]).toEqual([false, 'Not yours'])
  answers[LAYOUT] = () => ({ action_id: 5 })
  const saved = editor.save()
  await tellHome(4, { furniture_layout_result: { action_id: 5 } })
  expect(await saved).toBe(true)
})

test('unsaved changes block a page reload and ask before leaving, unless the session has ended', async () => {
  const { editor } = await edit()
  let question: ReturnType<typeof useLeaveQuestion>
  // The composable runs in the setup of a component that the router shows, so `question` is set
  // only once that is mounted.
  const room = { setup: () => void (question = useLeaveQuestion(editor)), render: () => null }
  const routes = [
    { path: '/', component: room },
    { path: '/login', name: 'login', component: { render: () => null } },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  mount(RouterView, { global: { plugins: [router] } })
  // Calls the checks that the editor handed to `guardUnsavedInput`; one that returns true counts
  // as holding the reload.
  const isReloadHeld = () => vi.mocked(guardUnsavedInput).mock.calls.some(([isUnsaved]) => isUnsaved())
  expect(isReloadHeld()).toBe(true)

  // Not awaited yet: the navigation stays open until the question is answered, and awaiting it
  // here would hang.
  const signUp = router.push('/login?guest=keep')
  await wait(3000) // for Vue's developer tools, as above
  expect(question!.confirmOpen.value).toBe(true)
  // False means staying: the route doesn't change and the move is still unsaved.
  question!.answerLeave(false)
  await signUp
  expect([router.currentRoute.value.path, editor.dirty.value]).toEqual(['/', true])

  clearStoredSession()
  // Nobody answers this question. Going to the login page after the session has ended must settle
  // it with false, or the last line would wait forever.
  const asked = question!.mayLeave()
  await router.push('/login?reason=expired')
  expect([router.currentRoute.value.path, await asked]).toEqual(['/login', false])
})

/**
 * Returns the saved furniture with one piece elsewhere, as if somebody else had moved it.
 */
const movedBy = (id: string, position: PiecePosition) =>
  sampleRecord().furniture.map((piece) => (piece.id === id ? { ...piece, position } : piece))

// The expected numbers are x positions: the wardrobe is saved at 180 and moved to 181, the mat
// saved at 30 and moved to 33. The new bonsai's footprint starts at 234 + 8 = 242, just where the
// wardrobe's ends at 180 + 62. One pixel further they would overlap, so that move is dropped while
// the mat's is kept.
test.each([
  ['are restored at the next visit', {}, { wardrobe: 181, mat: 33 }],
  [
    'do not override a piece that somebody else has moved',
    { furniture: movedBy('mat', { x: 40, y: 260 }) },
    { wardrobe: 181, mat: 40 },
  ],
  [
    'are dropped where another piece stands now',
    { furniture: [...sampleRecord().furniture, piece('new', 'bonsai', { x: 234, y: 125 })] },
    { wardrobe: 180, mat: 33 },
  ],
  [
    'are not applied to another home',
    { furniture_layout: { ...sampleRecord().furniture_layout, unit_id: 'villa' } },
    { wardrobe: 180, mat: 30 },
  ],
])('unsaved moves of a closed editor %s', async (_, changes, expected) => {
  const { editor, answers, scope } = await edit()
  editor.applyMove('mat', { x: 33, y: 263 })
  scope.stop()
  answers[LAYOUT] = refusal(503)
  const next = openEditor()
  await next.editor.load() // a failed load must not lose the kept moves
  answers[LAYOUT] = () => ({ ...sampleRecord(), ...changes })
  await next.editor.load()
  const { wardrobe, mat } = next.editor.state.positions
  expect({ wardrobe: wardrobe?.x, mat: mat?.x }).toEqual(expected)
  // A single undo takes back the restored moves together, even if several pieces came back.
  next.editor.undo()
  expect(next.editor.dirty.value).toBe(false)
})

test.each([
  ['discarded', (editor: LayoutEditor) => editor.discard()],
  ['undone', (editor: LayoutEditor) => editor.undo()],
])('moves that were %s are not restored at the next visit', async (_, giveUp) => {
  const { editor, scope } = await edit()
  // Either way the wardrobe is back at its saved position, which leaves no move to keep.
  giveUp(editor)
  scope.stop()
  const next = openEditor()
  await next.editor.load()
  expect(next.editor.dirty.value).toBe(false)
})

test('new furniture locks the editor until the layout is reloaded; a failed reload does not block leaving', async () => {
  const { editor, state, tellHome, answers } = await edit()
  const furniture = [...sampleRecord().furniture, piece('new', 'bonsai', { x: 550, y: 300 }, { room: 'bedroom' })]
  // The revision is still 3, so the editor must notice the new piece by comparing the furniture
  // itself. It then refuses to save.
  await tellHome(3, {}, furniture)
  expect([state.ruleError, await editor.save()]).toEqual(['changed', false])
  answers[LAYOUT] = refusal(503)
  await editor.load()
  // After the failed load nothing counts as unsaved, so the player can leave. The move isn't lost:
  // the next successful load brings it back.
  expect([!!state.loadError, editor.dirty.value]).toEqual([true, false])
  answers[LAYOUT] = () => ({ ...sampleRecord(), furniture })
  await editor.load()
  expect(state).toMatchObject({ loadError: '', stale: false, ruleError: null })
  expect(state.positions.wardrobe).toEqual({ x: 181, y: 100 })

  answers[LAYOUT] = async () => {
    await tellHome(3) // the new piece is removed again before the layout with it arrives
    return { ...sampleRecord(), furniture }
  }
  await editor.load()
  expect(state).toMatchObject({ stale: true, ruleError: 'changed' })
})

test('a save keeps the positions of furniture of an unknown kind, and of the pieces that stand on it', async () => {
  const { editor, state, tellHome, answers } = await edit()
  // The catalogue has no harp, so the editor can't place it, nor the lamp whose `supportId` points
  // to it. Both positions must go back to the server unchanged.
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
  // Not awaited, because no confirmation follows here; the test needs only the body of the
  // request.
  void editor.save()
  await wait()
  const { positions } = JSON.parse(String(fetched.mock.calls[0]?.[1]?.body))
  expect(positions).toEqual({ ...state.positions, harp: newer[0]?.position, candle: newer[1]?.position })
})

test('the layout editor opens with the bedroom if the home has no living room', async () => {
  const { editor, state, answers } = await edit()
  const { furniture_layout, furniture } = sampleRecord()
  // Pieces in other rooms are left out as well, so that the furniture fits a home whose one room
  // is the bedroom.
  answers[LAYOUT] = () => ({
    furniture_layout: { ...furniture_layout, room_keys: { bedroom: 'bedroom_01' } },
    furniture: furniture.filter(({ room }) => room === 'bedroom'),
  })
  await editor.load()
  expect(state).toMatchObject({ room: 'bedroom', loadError: '' })
})

test.each([
  ['is older than the current state of the home', sampleRecord(2), { stale: true }],
  [
    'breaks the rules',
    { ...sampleRecord(), furniture: [piece('a', 'bonsai', { x: 0, y: 0 })] },
    { loadError: /failed/ },
  ],
  [
    'has an invalid map key',
    { furniture_layout: { ...sampleRecord().furniture_layout, map_key: '../api' } },
    { loadError: /failed/ },
  ],
])('a layout that %s cannot be edited', async (_, record, outcome) => {
  const { editor, state, answers } = await edit()
  answers[LAYOUT] = () => record
  await editor.load()
  // `toMatchObject` would compare a regular expression as a value, so the pattern is wrapped to
  // test the text of the error.
  expect(state).toMatchObject('stale' in outcome ? outcome : { loadError: expect.stringMatching(outcome.loadError) })
})
