/*
 * Checks the rules for story data: when two JSON values are equal, how entries are ordered, and
 * when an entry or a catch-up page is rejected. Each rejection case expects the message of one
 * particular rule, so an error for another reason fails the test.
 */
import { expect, test } from 'vitest'
import { compareLogEntries, type LogCatchUpPage, sameJson, validateCatchUpPage, validateLogEntry } from './log-records'
import { activity, at, talk } from '../testing/story-fixtures'

test.each([
  [
    'objects with the same keys in another order are equal',
    { a: 1, b: { c: [1, 2], d: null } },
    { b: { d: null, c: [1, 2] }, a: 1 },
    true,
  ],
  ['arrays in another order differ', [1, 2], [2, 1], false],
  ['objects differ if one has an additional field', { a: 1 }, { a: 1, b: null }, false],
  ['an empty array and an empty object differ', [], {}, false],
])('comparing JSON values: %s', (_, a, b, same) => {
  expect(sameJson(a, b)).toBe(same)
})

test('story entries are sorted by game time, then by id', () => {
  // Entry 9 comes first despite its high id, because its time is the earliest. Entries 2 and 3
  // share a time, so their ids decide.
  const entries = [talk(3, 'a', at(5)), talk(9, 'a', at(1)), talk(2, 'a', at(5))]
  expect(entries.sort(compareLogEntries).map((entry) => entry.record_entry_id)).toEqual([9, 2, 3])
})

const unowned = activity(7, 'a', at(0), 'start')
// `validateLogEntry` requires a boolean here for activities, so a missing field must not pass as
// false.
if (unowned.phase) delete unowned.phase.is_viewer_activity

test.each([
  ['the id 0', talk(0, 'a', at(0)), '日志 record_entry_id 无效: 0'],
  ['an id above the largest safe integer', talk(2 ** 53, 'a', at(0)), '日志 record_entry_id 无效: 9007199254740992'],
  [
    'the day number 0',
    { ...talk(1, 'a', at(0)), game_time: { ...at(0), day_number: 0 } },
    '日志 entry 1 缺少有效 day_number',
  ],
  ['an activity that lacks is_viewer_activity', unowned, '日志 Activity act:a 缺少观看角色归属'],
])('a story entry with %s is rejected', (_, entry, message) => {
  expect(() => validateLogEntry(entry)).toThrow(message)
})

/**
 * Valid for cursor 10 without a frozen target: 20 lies between 10 and 30, and `has_more` is true
 * because 20 is below 30.
 */
const page: LogCatchUpPage = {
  outcome: 'page',
  realtime_epoch: 'epoch-1',
  card_upserts: [],
  entries: [],
  next_record_entry_id: 20,
  target_record_entry_id: 30,
  has_more: true,
}

// A case may break several rules, but only the first broken one is reported. A next cursor of 31
// is outside the window and also contradicts `has_more`, and the message names the window.
test.each<[string, Partial<LogCatchUpPage>, number, number | null, string]>([
  ['its next cursor is negative', { next_record_entry_id: -1 }, 10, null, 'next cursor 无效'],
  ['its target is before the requested cursor', {}, 31, null, 'target cursor 早于请求 cursor'],
  ['its next cursor is after its target', { next_record_entry_id: 31 }, 10, null, 'next cursor 超出冻结窗口'],
  ['its target differs from that of the previous page', {}, 10, 29, '分页 target cursor 发生变化'],
  [
    'it claims to be the last page before its target is reached',
    { has_more: false },
    10,
    null,
    'has_more 与 cursor 不一致',
  ],
  ['its next cursor is the requested one', {}, 20, 30, '分页 cursor 没有前进'],
])('a catch-up page is rejected if %s', (_, changes, cursor, target, message) => {
  expect(() => validateCatchUpPage({ ...page, ...changes }, cursor, target)).toThrow(`日志 catch-up ${message}`)
})
