/** What the dossier of the player's own resident shows, and what it leaves out. */
import { expect, test } from 'vitest'
import { STREET } from '@/game/core/testing/sample-snapshot'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { invalidateMonthCardState } from '@/game/shared/month-card/month-card'
import RoleDossier from './RoleDossier.vue'
import { openDossier, PROFILE, sampleProfile } from './testing/open-dossier'

const cardEnding = (hours: number) => () => ({
  month_card_expires_at: new Date(Date.now() + hours * 3_600_000).toISOString(),
  unused_month_cards: 0,
})

test.each([
  ['is shown while it is active', cardEnding(1), true, true],
  ['is hidden after it has expired', cardEnding(-1), true, false],
  ['is hidden from spectators', cardEnding(1), false, false],
  ['that fails to load leaves the rest of the page visible', refusal(400), true, false],
])('a month card %s', async (_, answer, canOperate, isShown) => {
  invalidateMonthCardState('mei')
  const { dossier } = await openDossier({ canOperate, answers: { '/shop/month-card': answer } })
  expect([dossier.text().includes('Active until'), dossier.text().includes('Identity')]).toEqual([isShown, true])
})

test('a task is highlighted on its last day; clothes missing from the registry do not break the page', async () => {
  const tasks = [2, 1, null].map((remaining_days) => ({
    task_id: String(remaining_days),
    title: `Errand ${remaining_days}`,
    description: '',
    issuer_name: 'Bo',
    remaining_days,
    progress_lines: [],
  }))
  const wearing = { template_id: 'tpl:clothes.brand_new', attribute: null, cleanliness: 29.6, durability: 100 }
  const { dossier } = await openDossier({ core: { tasks, wearing } })
  expect(dossier.findAll('.px-list-item.tone-danger').map((row) => row.text())).toEqual([
    expect.stringMatching(/^Errand 1.*1 day left/),
  ])
  expect(dossier.text()).toMatch(/Wearing.*No perk.*Cleanliness30%/)
})

test('the basics tab shows an illness and a recorded offence; its header shows work on the own farm', async () => {
  const body_state = {
    full_degree: 50,
    stamina: 50,
    mood_score: 50,
    mood_level: 'normal',
    sick_state: { body_part: 'neurological', discomfort: 'noticeable' },
    days_without_bath: 0,
    bathed_today: true,
    days_without_exercise: 0,
    exercised_today: true,
    went_outdoors_today: true,
  }
  const offense = { place_name: 'the quay', victim_name: 'Bo', until_text: 'Friday' }
  const { dossier, tellState } = await openDossier({ core: { body_state, offense } })
  expect(dossier.text()).toMatch(/Disturbance on record: hit Bo at the quay.*Their head feels/)
  const payload = { farm_place_id: STREET, owner_role_id: 'mei', plots: [], pens: [] }
  await tellState({ part: 'farm', operation: 'replace', key: STREET, payload })
  expect(dossier.get('.px-hero').text()).toContain('Farming')
})

test('only a recovery rate above zero is marked as good; one attribute explanation is open at a time', async () => {
  const body = { stamina_cost: 4, satiety_cost: 3, rest_recovery: 2.5, sleep_recovery: 0 }
  const production = { cooking: 1, bartending: 1, tailoring: 1 }
  const rates = { ...body, mood_gain: 1, mood_loss: 1, experience: 1, production, current: {} }
  const { dossier, press, tellState } = await openDossier()
  const payload = { sources: [], rows: [], rates }
  await tellState({ part: 'role_attributes', operation: 'replace', key: 'mei', payload })
  for (const words of ['Character Attributes', 'Stamina use', 'Mood gain']) await press(words)
  expect(dossier.findAll('.tile .tone-good').map((figure) => figure.text())).toEqual(['2.5'])
  expect(dossier.findAll('[aria-expanded=true]').map((row) => row.text())).toEqual([
    expect.stringContaining('Mood gain'),
  ])
})

test("recipes of the resident's own skill level are expanded until the player collapses them", async () => {
  const soup = { id: 'soup', name: 'Soup', item_type: 'food', extra_attributes: { nutrition: 20 } }
  const recipes = [0, 1, 2].map((level) => ({
    id: String(level),
    name: `Soup ${level}`,
    required_proficiency_level: level,
    required_equipment: 'stove',
    product_template_id: 'soup',
    ingredients: [],
  }))
  const { dossier, press } = await openDossier({
    core: { life_skill_proficiency: { cooking: { exp: 0 } } },
    answers: { '/registry/items': () => ({ entries: [soup] }), '/registry/recipes': () => ({ entries: recipes }) },
  })
  const opened = () => dossier.findAll('[aria-expanded=true]').map((group) => group.text())
  for (const words of ['Skill EXP', 'Cooking']) await press(words)
  expect(opened()).toEqual([expect.stringContaining('apprentice · Craftable')])
  await press('apprentice · Craftable')
  expect(opened()).toEqual([])
})

test("a coach's career page shows students instead of a wage ledger", async () => {
  const terms = { engagement: 'event_driven', window: { kind: 'flexible' } } as const
  const { dossier, press } = await openDossier({
    core: { jobs: [{ posting_id: 'job:fitness.coach', terms }] },
    answers: {
      '/config': () => ({
        scene_by_place: { [STREET]: 'residential_street' },
        job_postings: [{ id: 'job:fitness.coach', title: 'Coach', terms }],
        proficiency_exp_thresholds: {},
      }),
    },
  })
  await press('Career')
  expect(dossier.text()).toMatch(/Job Board.*My students/)
  expect(dossier.text()).not.toContain('Wage Ledger')
})

test.each([
  [true, 'Older records only kept'],
  [false, 'No wage settlements yet'],
])(
  'if has_legacy_performance is %s, the wage ledger contains "%s"; expanded job duties stay expanded',
  async (isOld, ledger) => {
    const terms = {
      engagement: 'unit_work',
      window: { kind: 'roster' },
      compensation: { kind: 'hourly', hourly_amount: 9 },
    } as const
    const { dossier, press, ui } = await openDossier({
      core: { jobs: [{ posting_id: 'job:service.waiter', terms, has_legacy_performance: isOld }] },
      answers: {
        '/config': () => ({
          scene_by_place: { [STREET]: 'residential_street' },
          job_postings: [{ id: 'job:service.waiter', title: 'Waiter', description: 'Carry bowls.', terms }],
          proficiency_exp_thresholds: {},
        }),
      },
    })
    for (const words of ['Career', 'Duties']) await press(words)
    ui.navigateBack()
    await wait()
    await press('Career')
    expect(dossier.text()).toMatch(new RegExp(`Carry bowls.*${ledger}`))
  },
)

const acquaintance = (other_id: string, other_name: string) => ({
  other_id,
  other_name,
  other_gender: 'male',
  other_appearance: null,
  label: 'friend',
})

test('thoughts about a person show no portrait when two acquaintances share that name', async () => {
  const relationships = ['Bo', 'Ada'].map((name) => ({ name, feelings: [], stance: '' }))
  const profile = sampleProfile('Mei', {
    familiar_contacts: [acquaintance('bo', 'Bo'), acquaintance('other bo', 'Bo'), acquaintance('ada', 'Ada')],
    private: {
      profile: { self_cognition: [], concerns: [], relationships, long_term: [] },
      player_requests: null,
      player_requests_access_until: null,
    },
  })
  const { dossier, press } = await openDossier({ answers: { [PROFILE]: () => profile } })
  await press('Memory')
  expect(dossier.findAll('.px-list-item').map((row) => row.find('.px-photo').exists())).toEqual([false, true])
})

test("going back from another resident's dossier restores the tab; its scroll position is remembered", async () => {
  const profile = sampleProfile('Mei', { familiar_contacts: [acquaintance('bo', 'Bo Carter')] })
  const { dossier, press, ui } = await openDossier({ answers: { [PROFILE]: () => profile } })
  await press('Bonds')
  dossier.get('[data-shell-region=body]').element.scrollTop = 120
  await press('Bo Carter')
  expect([ui.profileRoleId, ui.roleScrollTopFor('mei')]).toEqual(['bo', 120])
  dossier.unmount()
  for (const [roleId, tab] of Object.entries({ bo: 'basic', mei: 'rels' })) {
    const { view, leave } = await show(RoleDossier, { roleId })
    expect(view.attributes('data-screen-segment')).toBe(tab)
    leave()
  }
})
