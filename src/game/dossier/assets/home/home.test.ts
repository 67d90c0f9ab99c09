/*
 * Checks the cat's satiety, the progress of a flat and the list of appliances. Time, flat and
 * templates are passed in as plain values, so the results depend on no store or clock.
 */
import { beforeEach, expect, test } from 'vitest'
import '@/app/testing/all-texts'
import { setLocale } from '@/app/messages/catalogue'
import { satietyAt } from './cat-hunger'
import { applianceRows } from './furniture-and-appliances'
import { ownedUnitRow } from './renovation-progress'

beforeEach(() => setLocale('en'))

// After 70 minutes the loss is 70 × 2 / 60, about 2.33, and 77.67 is rounded up to 78. After seven
// days it would be 336, so the result stops at 0. A time before the record must not raise the
// value above 80.
test.each([
  ['0001-01-02T07:00:00', 80], // the cat's record is ahead of the clock
  ['0001-01-02T09:10:00', 78],
  ['0001-01-09T08:00:00', 0],
])("at %s the stray cat's satiety is %d, if it was 80 at 08:00 on day 2 and falls by 2 per hour", (now, satiety) => {
  const cat = { satiety: 80, satiety_updated_at: '0001-01-02T08:00:00', satiety_loss_per_hour: 2 }
  expect(satietyAt(now, cat)).toBe(satiety)
})

// A bar is expected only for "renovating". With 0 hours required it is still there, at 0 percent.
test.each([
  ['bare', 100, 'work-hours done', undefined],
  ['renovating', 100, '29.3 / 100 work-hours', 29],
  ['renovating', 0, 'work-hours done', 0],
  ['finished', 100, 'handed over', undefined],
] as const)(
  'the entry of a %s flat that requires %d work-hours shows its stage and progress',
  (stage, required_hours, words, percent) => {
    const flat = {
      address_label: '4-1',
      layout_display: 'Small',
      ordered_day: 3,
      workers_on_site: 1,
      living_there: false,
    }
    // The hours carry a typical floating-point remainder: the text must show 29.3, and the bar
    // must round down to 29.
    const { lines, bar } = ownedUnitRow({ ...flat, stage, required_hours, worked_hours: 29.299999999999997 })
    expect([lines?.[1], bar?.value]).toEqual([expect.stringContaining(words), percent])
  },
)

test('an appliance that is newer than the client is still listed', () => {
  const appliances = ['tpl:appl.tv', 'tpl:appl.toaster'].map((template_id) => ({
    template_id,
    room: 'shared' as const,
  }))
  // The toaster has neither a name nor a purpose, so its id becomes the title and it has no lines.
  expect(applianceRows(appliances, { 'tpl:appl.tv': { name: 'TV' } })).toMatchObject([
    { icon: 'television', title: 'TV', lines: [expect.stringContaining('Unwind')] },
    { icon: 'plug', title: 'tpl:appl.toaster', lines: [] },
  ])
})
