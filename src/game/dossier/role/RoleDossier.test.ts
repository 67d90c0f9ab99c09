import { expect, test, vi } from 'vitest'
import type { RoleChanges, RoleMemory } from '@/app/api/dossier'
import { samplePresence, sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { heldBack, show } from '@/game/core/testing/show'
import CityRelationshipMap from '../relationship-map/CityRelationshipMap.vue'
import RoleDossier from './RoleDossier.vue'
import { openDossier, PROFILE, sampleProfile } from './testing/open-dossier'

const MEMORIES = '/game/role-memories'
const CHANGES = '/game/role-changes'
const TAGS = '/role/creation-tags'
const RESET = '/game/player/personality-reset'
const BUSINESS = '/game/phone/my-business'

test('the dossier shows an error with a retry when its profile fails to load', async () => {
  const { dossier, answers, press } = await openDossier({ answers: { [PROFILE]: refusal(400) } })
  expect(dossier.get('[role=alert]').text()).toBe('Failed to load the profile. Please try again.')
  expect(dossier.find('.px-hero').exists()).toBe(false)
  const profile = heldBack()
  answers[PROFILE] = profile.answer
  await press('Retry')
  expect(dossier.get('[role=status]').text()).toBe('Loading...')
  await profile.give(sampleProfile('An older name'))
  expect(dossier.get('.px-hero__title').text()).toBe('Mei')
})

test("another resident's dossier has no private tabs, and shows no late response for the previous resident", async () => {
  const late = heldBack()
  const { dossier: previous, answers, ui } = await openDossier({ roleId: 'ada', answers: { [PROFILE]: late.answer } })
  answers[PROFILE] = () => sampleProfile('Bo', { job_title: 'Cashier', relation_to_viewer: 'friend' })
  ui.rememberRoleTab('bo', 'changes')
  ui.openScreen('role.work-detail')
  previous.unmount()
  const { view: dossier } = await show(RoleDossier, { roleId: 'bo' })
  await late.give(sampleProfile('Ada'))
  expect(dossier.findAll('[data-tab-id]').map((tab) => tab.text())).toEqual(['Basics', 'Bonds'])
  expect(dossier.text()).toMatch(/male · friend · good spiritsBoAt work.*Employed \(Cashier\)Home—/)
  expect(dossier.text()).not.toMatch(/Ada|Condition|Career/)
})

test('an unknown skill in the URL shows a not-found message; leaving a skill page opens the basics tab', async () => {
  const { dossier, press, ui } = await openDossier({ core: { life_skill_proficiency: { fishing: { exp: 12.5 } } } })
  await press('Bonds')
  ui.openScreen('role.skill-detail', { skillKey: 'constructor' })
  await wait()
  expect(dossier.text()).toBe('!The requested content does not exist or has expired.')
  ui.openScreen('role.skill-detail', { skillKey: 'fishing' })
  await wait()
  expect(dossier.text()).toMatch(/apprentice.*12.5\/100.*87.5 more to skilled.*Nothing caught yet/)
  expect(dossier.vm.navigationTitle).toBe('Fishing')
  ui.openRoleProfile(null)
  await wait()
  expect(dossier.attributes('data-screen-segment')).toBe('basic')
})

test('"View Profile" opens the basics tab if the player\'s own resident is selected on the map of all bonds', async () => {
  const { dossier, press } = await openDossier()
  await press('Bonds')
  await press('Whole City')
  dossier.getComponent(CityRelationshipMap).vm.$emit('open-role', 'mei')
  await wait()
  expect(dossier.attributes('data-screen-segment')).toBe('basic')
})

test('blocking needs a confirmation, which stays open after a failure; unblocking needs none', async () => {
  const { dossier, answers, press, toasts, button } = await openDossier({ roleId: 'bo' })
  answers['/game/blocks'] = refusal(403, 'Not you.')
  await press('Block')
  expect(toasts()).toEqual([])
  await press('Block')
  expect(toasts()).toEqual(['red: Not you.'])
  expect(dossier.text()).toContain('Hide BO’s posts')

  const block = heldBack()
  answers['/game/blocks'] = block.answer
  await press('Block')
  expect(button('Block')?.element.disabled).toBe(true)
  await block.give({ roles: [{ role_id: 'bo' }] })
  expect(dossier.text()).toContain('You blocked BO.')

  answers['/game/blocks/bo'] = () => ({ roles: [] })
  await press('Unblock')
  expect(toasts()).toEqual(['green: BO is now blocked.', 'green: BO is no longer blocked.'])
  expect(dossier.text()).not.toContain('You blocked')
})

test('a report sent again after a lost response shows the usual thanks; the dialog can be closed while sending', async () => {
  const { answers, press, toasts } = await openDossier({ roleId: 'bo', answers: { '/game/report': refusal(504) } })
  const sheet = () => document.querySelector('.report-sheet')
  async function pressOn(words: string) {
    const buttons = [...document.querySelectorAll<HTMLElement>('.report-sheet button')]
    buttons.find((one) => one.textContent?.includes(words))?.click()
    await wait()
  }
  await press('Report')
  for (const words of ['Hate speech', 'Send report']) await pressOn(words)
  answers['/game/report'] = () => ({ already_reported: true })
  await pressOn('Send report')
  expect([toasts(), sheet()]).toEqual([['green: Thanks, we received your report and will review it.'], null])

  const slow = heldBack()
  answers['/game/report'] = slow.answer
  await press('Report')
  for (const words of ['Hate speech', 'Send report', 'Close']) await pressOn(words)
  expect(sheet()).toBeNull()
  await slow.give({ already_reported: true })
})

test('a block whose response was lost is shown once the block list can be loaded again', async () => {
  const { dossier, answers, press } = await openDossier({ roleId: 'bo' })
  let isSlow = true
  answers['/game/blocks'] = ({ viewer_role_id: isRead }) =>
    isRead && !isSlow ? { roles: [{ role_id: 'bo' }] } : refusal(504)()
  for (const words of ['Block', 'Block']) await press(words)
  document.body.click()
  isSlow = false
  await wait(3000)
  expect(dossier.text()).toContain('You blocked BO.')
})

test('a block whose response was lost is confirmed as soon as the block list contains it', async () => {
  const { dossier, answers, press, toasts } = await openDossier({ roleId: 'bo' })
  const list = { roles: [] as { role_id: string }[] }
  answers['/game/blocks'] = ({ viewer_role_id: isRead }) => (isRead ? list : refusal(504)())
  for (const words of ['Block', 'Block']) await press(words)
  expect(toasts()).toEqual([expect.stringContaining('The server is busy')])
  list.roles.push({ role_id: 'bo' })
  await wait(3000)
  expect(toasts()).toEqual(['green: BO is now blocked.'])
  expect(dossier.text()).toContain('You blocked BO.')
})

test('a personality can be redefined once; the selection survives a failed request and a tab change', async () => {
  const dimensions = ['temperament', 'social', 'conduct', 'voice', 'spending'].map((key) => ({
    key,
    name: key,
    personality: key !== 'spending',
    options: ['old', 'new'].map((age) => ({ value: age, label: `${age} ${key}` })),
  }))
  const background_card = { temperament: 'old', social: 'old', conduct: 'old', chronicle: ['Born in a storm'] }
  const { appearance } = samplePresence('Mei')
  const basic_info = { name: 'Mei', gender: 'female', appearance, background_card, personality_reset_available: true }
  const { dossier, answers, press, button, toasts, tellState } = await openDossier({
    core: { basic_info },
    answers: { [TAGS]: refusal(400) },
  })
  const badge = () => dossier.get('[data-tab-id=personality]').find('.px-badge').exists()

  await press('Character')
  expect(dossier.text()).toMatch(/Loading character failed.*Born in a storm/)
  answers[TAGS] = () => ({ dimensions })
  await press('Retry')
  await press('Redefine Character')
  expect([badge(), button('Make It So')?.element.disabled]).toEqual([true, true])
  await press('new voice')
  answers[RESET] = refusal(400)
  await press('Make It So')
  await press('Basics')
  await press('Character')
  expect(dossier.text()).toContain('Redefining character failed')

  const reset = heldBack()
  answers[RESET] = reset.answer
  const sent = vi.spyOn(globalThis, 'fetch')
  await press('Make It So')
  await press('Submitting...')
  await reset.give({})
  expect(sent.mock.calls.map(([, request]) => JSON.parse(String(request?.body)))).toEqual([
    { role_id: 'mei', selection: { temperament: 'old', social: 'old', conduct: 'old', voice: 'new' } },
  ])
  expect(toasts()).toEqual(['neutral: Character updated'])
  expect(dossier.text()).toContain('It settles once they have slept on it.')
  expect([badge(), button('Redefine Character')?.element.disabled]).toEqual([false, true])

  const settled = { ...sampleSnapshot().viewer.core, basic_info: { ...basic_info, personality_reset_available: false } }
  await tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload: settled })
  expect(dossier.text()).not.toMatch(/slept on it|Redefine/)
})

test('a refused or unanswered personality reset can be retried; once the chance is used, the form closes', async () => {
  const kinds = ['temperament', 'social', 'conduct', 'voice']
  const options = [{ value: 'old', label: 'old' }]
  const dimensions = kinds.map((key) => ({ key, name: key, personality: true, options }))
  const { core } = sampleSnapshot().viewer
  const background_card = Object.fromEntries(kinds.map((key) => [key, 'old']))
  const basic_info = { ...core.basic_info, background_card, personality_reset_available: true }
  const refused = heldBack()
  const answers = { [TAGS]: () => ({ dimensions }), [RESET]: refused.answer }
  const { dossier, press, toasts, askedFor, ...world } = await openDossier({ core: { basic_info }, answers })
  document.body.append(dossier.element) // only elements of the page can have the focus
  for (const words of ['Character', 'Redefine Character']) await press(words)
  const [submit, other] = [world.button('Make It So')?.element, dossier.get('button').element]
  submit?.focus()
  await press('Make It So')
  other.focus()
  other.blur() // nothing has the focus now, because browsers take it from a disabled button
  await refused.give(refusal(409, 'She is asleep.')())
  expect([dossier.text().includes('She is asleep.'), dossier.text().includes('slept on it')]).toEqual([true, false])
  expect(document.activeElement).toBe(submit)

  const lost = heldBack()
  world.answers[RESET] = lost.answer
  await press('Make It So')
  other.focus()
  await lost.give(refusal(504)())
  await wait(60_000)
  expect(document.activeElement).toBe(other) // the player has focused it meanwhile
  expect([toasts(), askedFor(RESET).length]).toEqual([[], 2])
  expect(dossier.text()).toContain('The server is busy')

  dossier.unmount() // the player opens another page, and comes back
  const again = await show(RoleDossier, { roleId: 'mei' })
  const offer = (personality_reset_available: boolean) => {
    const payload = { ...core, basic_info: { ...basic_info, personality_reset_available } }
    return world.tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload })
  }
  await offer(false)
  expect(again.text()).not.toContain('Make It So')
  await offer(true)
  world.answers[RESET] = refusal(409, 'You have used this chance.')
  await again.press('Make It So')
  expect(toasts()).toEqual(['yellow: You have used this chance.'])
  expect(again.text()).toContain('slept on it')
})

test('daily memories load only when opened, and retrying a failed page leaves no gap', async () => {
  const memory = (id: number, day_number: number, kind: RoleMemory['kind'] = 'daily_event') => ({
    id,
    day_number,
    kind,
    content: `[${id}]`,
  })
  const first = { items: [memory(9, 12), memory(5, 12, 'player_bond'), memory(4, 11)], has_more: true }
  const { dossier, answers, press, askedFor, game } = await openDossier({ answers: { [MEMORIES]: () => first } })
  vi.spyOn(game, 'currentDay', 'get').mockReturnValue(12)
  await press('Memory')
  expect(dossier.text()).toContain('No profile compiled yet')
  expect(askedFor(MEMORIES)).toEqual([])
  for (const view of ['Daily', 'In their words', 'Daily']) await press(view)

  answers[MEMORIES] = refusal(400)
  await press('Earlier memories')
  expect(dossier.get('[role=alert]').text()).toBe('Failed to load memories. Please try again.')
  const again = heldBack()
  answers[MEMORIES] = again.answer
  await press('Retry')
  await press('Recalling...')
  await again.give(first)
  answers[MEMORIES] = () => ({ items: [memory(3, 11), memory(2, 10)], has_more: false })
  await press('Earlier memories')

  expect(askedFor(MEMORIES).map(({ before_day, before_id }) => before_id && `${before_day}/${before_id}`)).toEqual([
    undefined,
    '11/4',
    undefined,
    '11/4',
  ])
  expect(dossier.findAll('.day').map((day) => day.text().replaceAll(/\s+/g, ' '))).toEqual([
    'Day 12 · today[9]about you[5]',
    'Day 11 · yesterday[3][4]',
    'Day 10 [2]',
  ])
})

test("the player's past requests are hidden when access to them expires, even if that is weeks away", async () => {
  const DAY = 86_400_000
  const player_requests_access_until = new Date(Date.now() + 40 * DAY).toISOString()
  const profile = sampleProfile('Mei', {
    private: { profile: null, player_requests: 'Eat well', player_requests_access_until },
  })
  const { dossier, press } = await openDossier({ answers: { [PROFILE]: () => profile } })
  const timers = vi.spyOn(globalThis, 'setTimeout')
  await press('Memory')
  const [fire, delay] = timers.mock.calls.find(([, ms = 0]) => ms > DAY) ?? []
  expect([dossier.text().includes('Eat well'), delay]).toEqual([true, 2 ** 31 - 1])
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 41 * DAY)
  fire?.()
  now.mockRestore()
  await wait()
  expect(dossier.text()).not.toContain('Eat well')
})

const changes = (): RoleChanges => ({
  from_day: 5,
  through_day: 11,
  events: [6, 7].map((day_number) => ({
    group: 'work',
    text: `Moment ${day_number}`,
    day_number,
    time_label: '08:00',
    log_jump: { record_entry_ids: [day_number] },
  })),
  summaries: [{ day_number: 6, summary: { finance_money_delta: 5 } }],
})

test('recent changes stay visible during a refresh, and are replaced by an error when it fails', async () => {
  const { dossier, answers, press } = await openDossier({ answers: { [CHANGES]: changes } })
  await press('Changes')
  const refresh = heldBack()
  answers[CHANGES] = refresh.answer
  await press('Changes')
  expect(dossier.text()).toMatch(/Refreshing.*Moment 6.*Last 7 Days/)
  await refresh.give(refusal(400)())
  expect(dossier.text()).toContain('Failed to load changes.')
  expect(dossier.text()).not.toMatch(/Moment 6|Net cash|All quiet/)
  answers[CHANGES] = () => ({ ...changes(), events: [] })
  await press('Retry')
  expect(dossier.text()).toContain('All quiet these past 7 days')
})

test.each([
  ['opens the log once the day is loaded', true, '', 'log', []],
  [
    'shows a warning when the day fails to load',
    false,
    '',
    'role',
    ["yellow: Couldn't open that day's log. Try again in a moment."],
  ],
  ['is dropped when the player has switched tabs', true, 'Bonds', 'role', []],
  ['shows no warning when it fails after the player has switched tabs', false, 'Bonds', 'role', []],
])('a jump from a recent change to its log entry %s', async (_, isLoaded, meanwhile, surface, toasted) => {
  const { dossier, game, ui, press, toasts } = await openDossier({ answers: { [CHANGES]: changes } })
  const day = heldBack()
  const load = vi.spyOn(game, 'loadLogDayForCurrentRole').mockImplementation(async () => Boolean(await day.answer()))
  await press('Changes')
  await press('Moment 6')
  await press('Moment 7')
  expect(dossier.text()).toMatch(/FINDING.*LOG/)
  if (meanwhile) await press(meanwhile)
  await day.give(isLoaded)
  expect([load.mock.calls, ui.activeSurface, toasts()]).toEqual([[[6]], surface, toasted])
  if (surface === 'log') expect(ui.pendingLogJump).toMatchObject({ record_entry_ids: [6], day_number: 6 })
})

test("a gym's student list is refreshed regularly, also after a failure, until the career page is left", async () => {
  const students = Array.from({ length: 7 }, (_, remaining) => ({ name: `Student ${remaining}`, remaining }))
  const business = () => ({ version: 'v1', payload: { coaching: { gym_name: 'Iron Crane', students } } })
  const { dossier, answers, askedFor, press, ui } = await openDossier({
    core: { businesses: { gym: {} } },
    answers: { [BUSINESS]: business },
  })
  await press('Career')
  expect(dossier.text()).toMatch(/Shops they run.*Current students7Sessions left21.*Show 1 more/)
  expect(dossier.text()).not.toMatch(/Not employed|Wage Ledger|Student 6/)
  answers[BUSINESS] = refusal(400)
  await wait(15_000)
  expect([dossier.find('[role=alert]').exists(), dossier.text().includes('Student')]).toEqual([true, false])
  answers[BUSINESS] = business
  await wait(15_000)
  expect(dossier.text()).toContain('Student 5')

  const last = heldBack()
  answers[BUSINESS] = last.answer
  await wait(15_000)
  ui.openRoleProfile(null)
  await wait()
  await last.give(business())
  await wait(15_000)
  expect(askedFor(BUSINESS)).toHaveLength(4)
})
