import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import type { CommerceLine } from '@/game/core/story/receipt-records'
import { at } from '@/game/core/testing/story-fixtures'
import { useUiStore } from '@/game/navigation/ui-store'
import { resolveIcon } from '@/ui-kit/icons/icon-registry'
import { feedSpriteIcons } from '../phases/activity-pictures'
import { drawStory } from '../testing/draw-story'
import { writeSampleDay } from '../testing/sample-day'
import { results } from '../testing/sample-details'
import { answers, happening, says, shared, type StoryWriter, using } from '../testing/story-writer'

type Writing = ReturnType<StoryWriter['event']>

const drawCard = (write: (card: Writing) => unknown) => drawStory((story) => write(story.event('e', 'Title', at(480))))
const bought = (name: string, subtotal = 1): CommerceLine[] => [{ name, subtotal, direction: 'expense' }]

test('the feed shows every kind of record without missing texts, and every feed icon has an image', () => {
  const { page, gaps, texts } = drawStory((story) => writeSampleDay(story, at, 'mei'))
  expect(gaps()).toEqual([])
  expect(page.text()).not.toMatch(/(feed|phone|dossier|common)\.[a-z]|undefined|\[object/)
  expect(Object.values(feedSpriteIcons).filter((icon) => resolveIcon(icon).kind !== 'image')).toEqual([])

  const day = texts('.event, .entry').join('\n')
  for (const told of [
    /^Event.*A parcel has come\..*From the aunt/m,
    /^Lunch.*Amara.*Group activity.*You were there.*12:30.*She kept that table free.*light-hearted/m,
    /^Rosa.*Heard about it.*13:00.*Bruno/m,
    /^Groceries.*Interaction/m,
    /^Five minutes on the phone.*Phone use/m,
    /Sets off\..*Interrupted.*Rain, sideways/,
    /Otis · A jar of honey.*10:01.*on the till/,
    /Pumpkin.*×1.*6.*Ginger.*×4.*3\.2.*- \$9\.2/,
    /2 cards.*Calico.*Common.*Dupe.*Phoenix.*Legendary.*New.*- \$15/,
    /Tousled crop · Chestnut.*Rosa · Accepted/,
    /Hair: long waves.*Total \$68 · 45 minutes/,
    /Harbour jacket.*Fishing Luck.*reached skilled.*\$240/,
    /Lantern soup.*Mood Boost.*\$18/,
  ])
    expect(day).toMatch(told)
})

test('the guide links in activities, events and phone use open their guides', async () => {
  const open = vi.fn()
  const line = (guide_key: string) => ({ content: 'A line', guide_key })
  const { page, texts } = drawCard((card) =>
    card
      .phase({ kind: 'activity', name: '', activity_type: 'WorkActivity', is_viewer_activity: false }, line('farm'))
      .phase(happening, line('pets'))
      .phase(using('phone', ''), line('gacha'), line('scratch')),
  )
  vi.spyOn(useUiStore(), 'openGuideDetail').mockImplementation(open)
  for (const guide of page.findAll('.guide')) await guide.trigger('click')
  expect([texts('.guide').length, open.mock.calls]).toEqual([3, [['farm'], ['pets'], ['gacha']]])
})

test("an event embedded in another event's card shows the resident's thought, and both events name their initiator", () => {
  const initiator_name = { zh: '路人', en: 'Passer-by' }
  const { texts } = drawStory((story) => {
    const host = story.event('host', 'Host', at(480), { initiator_name })
    const led = { lifecycle: 'start', content: 'Sets off', triggered_by_aggregate_id: 'guest' } as const
    host.phase(
      { kind: 'activity', name: '', activity_type: 'MoveActivity', activity_id: 'a', is_viewer_activity: true },
      led,
    )
    story
      .event('guest', 'Guest', at(481), { initiator_name })
      .think('Why not?', 'merry')
      .phase(happening, { content: 'A line' })
  })
  expect(texts('.facts')).toEqual([expect.stringMatching(/^Passer-by/)])
  expect(texts('.embedded')).toEqual([expect.stringMatching(/Passer-by · Guest.*Why not\?.*A line/)])
})

test.each<[string, (card: Writing) => unknown, string]>([
  [
    'one line shows only that line, without the title',
    (card) => card.phase(happening, { content: 'A line' }),
    'compact-body',
  ],
  [
    'a line that repeats the title shows only the title',
    (card) => card.phase(happening, { content: ' Title ' }),
    'compact-title',
  ],
  ['two lines has the full layout', (card) => card.phase(happening, { content: 'a' }, { content: 'b' }), 'full'],
  [
    'a decision without a reason has the full layout',
    (card) => card.think('').phase(happening, { content: 'a' }),
    'full',
  ],
  [
    'a purchase has the full layout',
    (card) => card.phase({ ...using('stall', ''), commerce_lines: bought('Tea') }),
    'full',
  ],
])('a story card with %s', (_, write, layout) => {
  const { page } = drawCard(write)
  expect(page.get('article').attributes('data-layout')).toBe(layout)
  expect(page.text().includes('Title')).toBe(layout !== 'compact-body')
  expect(page.find('.thought').exists()).toBe(false)
})

test.each([
  ['complete', at(570), '08:00—09:30', 'Completed'],
  ['pause', at(570), '08:00 · updated to 09:30', 'Paused'],
  ['interrupt', at(60, 2), 'Day 1 08:00—Day 2 01:00', 'Interrupted'],
] as const)(
  'an activity card after the lifecycle step "%s" shows its time range and status',
  (lifecycle, end, time, status) => {
    const { texts } = drawCard((card) =>
      card.act('WorkActivity', 'start', 'a').later(end).act('WorkActivity', lifecycle, 'b'),
    )
    expect([texts('.facts time'), texts('.px-status-badge')]).toEqual([[time], [status]])
  },
)

test('speaking is not shown as an activity', () => {
  const { page } = drawCard((card) => card.act('SpeakActivity', 'complete', 'Speaks'))
  expect(page.text()).not.toMatch(/Speaks|Completed/)
})

test('two purchases in one store visit share one receipt, which comes after the thought between them', () => {
  const store = (name: string) => ({ ...using('store', 'Store'), commerce_lines: bought(name) })
  const { page, texts } = drawCard((card) => card.phase(store('Tea')).think('Milk too.').phase(store('Milk')))
  expect(texts('tbody td:first-child')).toEqual(['Tea', 'Milk'])
  expect(page.findAll('.thought + .phase table')).toHaveLength(1)
})

test('a conversation shows two lines, then five more per click, and a name when the speaker changes', async () => {
  const lines = ['bo', 'bo', 'mei', 'mei', 'bo', 'bo', 'bo', 'al'].map((id, index) => says(id, id, `<b>${index}`))
  const { page, texts } = drawCard((card) => card.phase(shared('conversation', ''), ...lines))
  expect(texts('.px-markdown')).toEqual(['<b>0', '<b>1'])
  await page.get('button').trigger('click')
  expect(page.get('button').text()).toMatch(/Show 1 more\s*7\/8/)
  await page.get('button').trigger('click')
  expect(texts('.px-message-bubble__who')).toEqual(['bo', 'You', 'bo', 'al'])
  expect(texts('.is-self .px-markdown')).toEqual(['<b>2', '<b>3'])
  expect(page.find('button').exists()).toBe(false)
})

test('a guest list shows only the last answer of each guest, in the order of their first answers', () => {
  const said = [answers('Bo', 'accepted'), answers('Al', 'shrugged'), answers('Bo', 'declined')]
  const { texts, gaps } = drawCard((card) => card.phase(shared('feast', ''), ...said))
  expect(texts('.guests > *')).toEqual([
    expect.stringMatching(/Bo · Declined$/),
    expect.stringMatching(/Al · Responded$/),
  ])
  expect(gaps()).toEqual(['feed.participant_meta shrugged'])
})

test('phone use shows numbered steps, and lists all purchases except card packs, which have their own receipt', () => {
  const phone = { ...using('phone', ''), commerce_lines: [...bought('Pack'), ...bought('Noodles')] }
  const { texts } = drawCard((card) =>
    card.phase(
      phone,
      { result_detail: results.gacha, commerce_lines: bought('Pack') },
      { action_kind: 'back' },
      { content: 'Orders', commerce_lines: bought('Noodles') },
      { content: 'Yawns' },
    ),
  )
  expect([texts('.number'), texts('.is-outcome > .number')]).toEqual([['1', '2', '3'], ['2']])
  expect(texts('tbody td:first-child')).toEqual(['Noodles'])
})

test("the entry about reading a guide shows the guide's title once the guides have loaded", async () => {
  const { page } = drawCard((card) => card.phase(using('phone', ''), { content: 'Reads', guide_key: 'soup' }))
  expect(page.text()).toContain('Read the guide')
  useConfigStore().config = JSON.parse('{ "gameplay_guides": [{ "key": "soup", "title": "Soup for one" }] }')
  await nextTick()
  expect(page.text()).toContain('Read “Soup for one”')
})

test.each([
  [['back', 'leave'], ['Did nothing and put the phone away']],
  [['back'], []],
])('phone use with only the actions %j shows the lines %j', (actions, lines) => {
  const steps = actions.map((action_kind) => ({ action_kind, content: action_kind }))
  expect(drawCard((card) => card.phase(using('phone', ''), ...steps)).texts('.px-markdown')).toEqual(lines)
})

test('in each phase of a card, receipts come before lines, in a fixed order, and replace the text of their records', () => {
  const records = [
    { content: 'Line' },
    { content: 'Fought', result_detail: results.combat },
    { result_detail: results.styling },
  ]
  const { page } = drawCard((card) => card.phase(using('npc', ''), ...records))
  expect(page.findAll('.phase > *').map((part) => part.attributes('data-receipt') ?? part.text())).toEqual([
    'styling',
    'combat_result',
    '▸Line',
  ])
})

test('an unknown kind of shared context or interaction is reported, and its records are shown as plain text', () => {
  const { texts, gaps } = drawCard((card) =>
    card.phase(shared('constructor', 'A'), { content: 'One' }).phase(using('loom', 'B'), { content: 'Two' }),
  )
  expect(texts('.px-markdown')).toEqual(['One', 'Two'])
  expect(gaps()).toEqual(['feed.shared_context_meta constructor', 'feed.interaction_meta loom'])
})
