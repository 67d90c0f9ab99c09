import { createPinia } from 'pinia'
import { expect, test } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import { at } from '@/game/core/testing/story-fixtures'
import type { LogJump } from '@/game/navigation/ui-state'
import { drawStory, itemsOf } from '../testing/draw-story'
import { details, results } from '../testing/sample-details'
import { happening, type StoryWriter, using } from '../testing/story-writer'
import { useFoldedDays } from './folded-days'
import { findJumpTarget, jumpTargetDay } from './jump-target'
import StepGroup from './StepGroup.vue'
import { storyDays, storySteps } from './story-days'

/** Events e1 to e5, with the entries 1 to 5 and the records r1 to r5. */
function write(story: StoryWriter): void {
  for (const [index, time] of [at(600, 3), at(600, 4), at(600, 5), at(600, 5), at(700, 5)].entries()) {
    story.event(`e${index + 1}`, '', time).phase(happening, { content: 'Line' })
  }
}
const items = itemsOf(write)

test('story items are grouped into days and steps, and unchanged groups stay the same objects', () => {
  const before = storyDays(items.slice(0, -1), 4)
  const days = storyDays(items, 4, before)
  expect(days.map((day) => [day.key, day.items.length])).toEqual([
    ['day-4', 2],
    ['day-5', 3],
  ])
  expect(days.map((day, index) => day === before[index])).toEqual([true, false])

  const earlier = storySteps(before[1]!.items)
  const steps = storySteps(days[1]!.items, earlier)
  expect(steps.map((step) => step.items.length)).toEqual([2, 1])
  expect(steps[0]).toBe(earlier[0])
})

test('days start folded except the latest, and an open day never folds by itself', async () => {
  const all = storyDays(items, 1)
  const days = shallowRef(all.slice(1, 2))
  const folded = useFoldedDays(days)
  for (const next of [all.slice(1), [], all]) {
    days.value = next
    await nextTick()
  }
  expect([...folded]).toEqual(['day-3'])
  expect([...useFoldedDays(days)]).toEqual(['day-3', 'day-4'])
  expect([...useFoldedDays(days, ['day-5'])]).toEqual(['day-5'])
})

const time = (minute: number, day: number) => at(minute, day).current_datetime

test.each<[Partial<LogJump>, day: number | undefined, found: string | undefined]>([
  [{ record_entry_ids: [99, 2], record_ids: ['r5'] }, 4, 'e2'],
  [{ record_ids: ['r3'], aggregate_ids: ['e4'] }, 5, 'r3'],
  [{ aggregate_ids: ['', 'e1'] }, 3, 'e1'],
  [{ fallback_current_datetime: time(500, 5) }, 4, time(600, 4)],
  [{ fallback_current_datetime: time(600, 5) }, 5, time(600, 5)],
  [{ fallback_current_datetime: time(0, 1) }, 3, time(600, 3)],
  [{ record_entry_ids: [0] }, undefined, undefined],
])('a jump to %j finds day %s and the element %s in the feed', (jump, day, found) => {
  const feed = document.createElement('div')
  feed.innerHTML =
    storySteps(items)
      .map((step) => `<div data-step-time="${step.key}"></div>`)
      .join('') + drawStory(write).page.get('.step').element.innerHTML
  const { aggregateId, recordId, stepTime } = findJumpTarget(feed, items, jump)?.dataset ?? {}
  expect([jumpTargetDay(storyDays(items, 1), jump)?.number, aggregateId ?? recordId ?? stepTime]).toEqual([day, found])
})

test('a record with a missing number is skipped and reported; the rest of the story still renders', () => {
  const groups = itemsOf((story) => {
    const result_detail = { ...results.tailoring, reference_price: NaN }
    story.event('sewing', 'Sewing', at(600)).phase(using('npc', ''), { result_detail }, { content: 'Tidies up.' })
    story.standalone(at(600), { content: 'The rent has gone out.', detail: { ...details.ledger, amount: NaN } })
    story.event('tea', 'Tea', at(600)).phase(happening, { content: 'At last.' })
  })
  const failures: unknown[] = []
  const [app, page] = [createApp(() => h(StepGroup, { groups })), document.createElement('div')]
  app.config.errorHandler = (error) => failures.push(error)
  app.use(createPinia()).mount(page)
  expect(page.textContent).toMatch(/Sewing.*Tidies up\..*At last\..*The rent has gone out\./)
  expect(failures).toHaveLength(2)
  app.unmount()
})
