/*
 * Checks the wiki from the status function up to the mounted pages. The page tests first enter a
 * scripted world whose `/config` answer carries the guides, then mount a page in a screen shell,
 * and read its text or press its rows. What a press leads to is read from the UI store's
 * `detailRequest`, not from a page that opens.
 */
import { expect, test, vi } from 'vitest'
import { type Component, h } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { trackEvent } from '@/app/telemetry/analytics'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { useUiStore } from '@/game/navigation/ui-store'
import { gameplayFootprintKinds } from '@/game/shared/footprints/footprints'
import { isKnownIcon } from '@/ui-kit/icons/icon-registry'
import ScreenShell from '@/ui-kit/layout/ScreenShell.vue'
import GameplayGuide from './GameplayGuide.vue'
import { type Viewer, wikiNowStatus } from './now-status'
import WikiEntry from './WikiEntry.vue'
import WikiIndex from './WikiIndex.vue'

// With `spy`, the real functions still run and their calls are recorded, so the index test can
// count events.
vi.mock('@/app/telemetry/analytics', { spy: true })

/**
 * Each part catches another mistake: `$&` would turn into the matched text if used as a plain
 * replacement string, the tag would vanish if read as HTML, and the asterisks must be gone because
 * bold markup is still rendered.
 */
const WORDS = '$& <img src=x> **bold**'
/**
 * Both guides have the key `farm`. The guide test expects the text of the first, so the empty
 * second one must not take its place.
 */
const GUIDES = [
  { key: 'farm', title: 'On the land', content_md: WORDS },
  { key: 'farm', title: 'A second try', content_md: '' },
]

const enter = (gameplay_guides = GUIDES) =>
  enterScriptedWorld({
    '/config': () => ({ scene_by_place: {}, job_postings: [], gameplay_guides, business_wage_support_text: WORDS }),
  })

const showOn = (screenId: string, page: Component, props = {}) =>
  show({ render: () => h(ScreenShell, { screenId }, () => h(page, props)) })

const ill = { days_without_bath: 0, sick_state: { body_part: 'digestive', discomfort: 'heavy' } }
/**
 * Three days without a bath are mentioned in the expected line, while the case with two days still
 * expects "Feeling fine".
 */
const hurt = { injury: { kind: 'abrasion' }, days_without_bath: 3 }
test.each<[Parameters<typeof wikiNowStatus>[0], Partial<Viewer>, string | RegExp]>([
  ['work', {}, /^$/],
  ['work', { role: { money: 0, jobs: [] } }, /^No job yet$/],
  ['work', { role: { money: 0, jobs: [{ title: 'Chef' }, { title: 'Singer' }] } }, /^Chef, Singer$/],
  ['housing', { housing: { kind_display: 'Flat', address_label: '4-1' } }, /^Flat · 4-1$/],
  ['housing', { housing: { kind_display: 'Homeless', address_label: '' } }, /^Homeless$/],
  ['sickness', { role: { money: 0, body_state: { days_without_bath: 2 } } }, /^Feeling fine$/],
  ['sickness', { role: { money: 0, body_state: ill } }, /^Their stomach feels awful$/],
  ['sickness', { role: { money: 0, body_state: hurt } }, /^They have scrapes .* · 3 days without bathing/],
])("the wiki's status line on %s, for a resident with the data %j, matches %s", (topic, viewer, line) => {
  setLocale('en')
  // The case is spread last, so it replaces the nulls. A case without a role therefore tests a
  // resident whose role is null.
  expect(wikiNowStatus(topic, { role: null, housing: null, ...viewer })).toMatch(line)
})

test('the wiki index counts the activities tried, and each row opens its guide or wiki entry', async () => {
  const world = await enter()
  const { view, text, press } = await showOn('surface.wiki', WikiIndex)
  // Before a snapshot brings footprints, the whole section is absent rather than shown with a
  // count of zero.
  expect(text()).not.toContain('What they have tried')

  const { viewer } = sampleSnapshot()
  // Only fishing is expected to count, which makes 1 of 29 and a single row in the good tone. The
  // day 3.5 and the key `scratch` must add nothing.
  const gameplay_footprints = { fishing: 12, stocks: 3.5, scratch: 1 }
  await world.snapshot({ viewer: { ...viewer, core: { ...viewer.core, gameplay_footprints } } })
  expect(text()).toContain('1/29')
  expect(view.findAll('.tone-good').map((row) => row.text())).toEqual([
    expect.stringMatching(/Fishing.*First tried on day 12.*Guide/),
  ])

  // The first two rows belong to the activities and the last two to the index, so both lists are
  // tried with a guide and with an entry.
  for (const [row, request] of [
    ['Raising livestock', { kind: 'guide', guideKey: 'farm', from: 'wiki' }],
    ['Sparring', { kind: 'wiki', entryId: 'combat' }],
    ['On the land', { kind: 'guide', guideKey: 'farm', from: 'wiki' }],
    ['Trouble in town', { kind: 'wiki', entryId: 'crime' }],
  ] as const) {
    await press(row)
    expect(useUiStore().detailRequest).toEqual(request)
  }
  // Four presses give two events, since opening a guide is not a `wiki.opened`. `from` tells which
  // of the two lists the entry was opened from.
  const opened = vi.mocked(trackEvent).mock.calls.filter(([name]) => name === 'wiki.opened')
  expect(opened.map(([, about]) => about)).toMatchObject([{ from: 'footprints' }, { from: 'wiki_index' }])
})

test('every gameplay activity has an existing icon', () => {
  expect(gameplayFootprintKinds.filter(({ icon }) => !isKnownIcon(icon))).toEqual([])
})

test('the wiki index and the guide page show a message when there are no guides', async () => {
  await enter([])
  expect((await showOn('surface.wiki', WikiIndex)).text()).toContain('Guides have not been delivered yet')
  const guide = await showOn('detail.guide', GameplayGuide, { guideKey: 'farm' })
  expect(guide.text()).toBe('This guide is not available right now.')
  // The reader gets a friendly message, while the log names the key that was not found.
  expect(console.error).toHaveBeenCalledWith(expect.stringMatching(/gameplay_guide.*farm/))
})

test('backend texts in guides and wiki entries are shown as plain text, not as HTML', async () => {
  await enter()
  const guide = await showOn('detail.guide', GameplayGuide, { guideKey: 'farm' })
  const entry = await showOn('detail.wiki-entry', WikiEntry, { entryId: 'restaurant' })
  // The asterisks are missing from the expected text because the markup has become formatting.
  // Everything else must appear letter by letter.
  for (const page of [guide, entry]) expect(page.text()).toContain('$& <img src=x> bold')
  expect(entry.view.find('.px-callout').exists()).toBe(false) // it has no advice
})

test("a wiki entry shows the resident's status in the current language, and links to related entries", async () => {
  await enter()
  const { text, press } = await showOn('detail.wiki-entry', WikiEntry, { entryId: 'money' })
  // The `s` flag lets `.` run across line breaks, so this also checks the order of the sections.
  // The comma is optional in the amount.
  expect(text()).toMatch(/Right now Carrying \$1,?200.*Key facts.*Loans.*What you can do/s)
  expect(text()).not.toMatch(/Loading|Style catalog/)

  // The page stays mounted while the language changes, so its status, headings and article must
  // all follow without being opened again.
  setLocale('zh')
  await wait()
  // A single lower-case Latin letter fails this, which finds any text that stayed in English.
  expect(text()).not.toMatch(/[a-z]/)
  await press('钱包与请客')
  expect(useUiStore().detailRequest).toEqual({ kind: 'wiki', entryId: 'gift' })
})
