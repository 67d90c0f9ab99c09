import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createUsageRecorder, type UsageRecorder, type UsageSummaryRecord } from './usage-recorder'

const SECOND = 1000
const MINUTE = 60 * SECOND
const saved = new Map<string, UsageSummaryRecord>()
let recorder: UsageRecorder

beforeEach(() => {
  saved.clear()
  vi.useFakeTimers({ now: Date.parse('2026-03-07T15:50:00Z') }) // ten minutes before midnight in UTC+8
  recorder = createUsageRecorder({
    identity: () => ({ distinctId: 'player', context: {} }),
    save: (record) => saved.set(record.id, structuredClone(record)),
  })
})
afterEach(() => void vi.useRealTimers())

function pass(time: number) {
  vi.setSystemTime(Date.now() + time)
}

function watch(time: number, fish = false) {
  for (let left = time; left > 0; left -= 5 * SECOND) {
    pass(5 * SECOND)
    recorder.update({ game: true, fish, layout: 'wide' })
  }
}

const records = () => [...saved.values()]

test('a usage record ends at midnight, and each day gets its own play time', () => {
  recorder.update({ game: true, fish: false, layout: 'phone' })
  watch(20 * MINUTE)
  expect(records()).toMatchObject([
    { day: '2026-03-07', gameMs: 10 * MINUTE, sealed: true, updatedAt: Date.parse('2026-03-07T16:00:00Z') },
    { day: '2026-03-08', gameMs: 10 * MINUTE, sealed: false },
  ])
})

test('time while the page was suspended is not counted as play time', () => {
  recorder.update({ game: true, fish: true, layout: 'wide' })
  watch(MINUTE, true)
  pass(2 * MINUTE)
  recorder.update({ game: false, fish: false, layout: 'wide' })
  pass(MINUTE)
  recorder.flush()
  expect(records()).toMatchObject([{ gameMs: MINUTE, fishWideMs: MINUTE, unmeasuredMs: 2 * MINUTE, sealed: true }])
})

test('identical panel openings, messages and errors are counted together, in lists of limited length', () => {
  for (const entry_id of ['work', 'work', 'food']) recorder.panel('wiki.opened', { entry_id, from: 'recap', other: 1 })
  for (let n = 0; n < 65; n++) recorder.panel('map.opened', { from_surface: `s${n}` })
  const message = { world_id: 'w', role_id: 'r', urgent: true, message_length_bucket: '1-10' }
  recorder.message(message)
  recorder.message(message)
  const news = Array.from({ length: 5 }, () => recorder.componentError('0badc0de'))
  expect(news).toEqual([true, false, false, false, false])
  const [record] = records()
  expect(record).toMatchObject({
    panels: { 'wiki.opened': 3, 'map.opened': 65, 'recap.opened': 0 },
    panelDetailOverflow: 3, // the 2 different wiki openings leave room for 62 of the 65 map openings
    componentErrors: 5,
    componentFirstErrors: 1,
    componentErrorDetails: { '0badc0de': 5 },
    messages: { total: 2, urgent: 2, details: [{ ...message, count: 2 }], detailOverflow: 0 },
  })
  expect(record?.panelDetails[0]).toEqual({
    event: 'wiki.opened',
    dimensions: { entry_id: 'work', from: 'recap' },
    count: 2,
  })
})
