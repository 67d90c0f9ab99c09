/*
 * Checks which updates the status store accepts and what it shows afterwards. Each test starts
 * with two residents at sequence number 10, so the number given to `at` makes an update older,
 * equally old or newer.
 */
import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { createRolePublicStatusStore } from './public-statuses'

const at = (seq: number, epoch = 'e1') => ({ epoch, seq })
const busy = (en: string) => ({ process_busy_reason: { zh: '忙', en } })

let statuses: ReturnType<typeof createRolePublicStatusStore>
const shown = () =>
  Object.entries(statuses.statusByRole.value).map(([id, { process_busy_reason }]) => [id, process_busy_reason])

beforeEach(() => {
  setLocale('en')
  statuses = createRolePublicStatusStore()
  statuses.resetFromSnapshot({ mei: busy('Eats'), bo: busy('Works') }, at(10))
})

test("a resident's status is never replaced by an older update or an update from another epoch", () => {
  expect(statuses.replace('bo', busy('Slept'), at(9))).toBe(false)
  // An equal sequence number is accepted; only a lower one counts as older.
  expect(statuses.replace('bo', busy('Rests'), at(10))).toBe(true)
  expect(statuses.remove('bo', at(12))).toBe(true)
  // The removal left its cursor 12 behind, so 11 is refused although `bo` has no status now.
  expect(statuses.replace('bo', busy('Rests'), at(11))).toBe(false)
  // The higher number doesn't help, because numbers are compared only within one epoch.
  expect(statuses.replace('mei', busy('Reads'), at(50, 'e2'))).toBe(false)
  expect(shown()).toEqual([['mei', 'Eats']])
})

test("a scene snapshot replaces all statuses except the viewer's", () => {
  statuses.reconcileScene({ zoe: busy('Sings') }, 'mei', at(20))
  expect(shown()).toEqual([
    ['mei', 'Eats'],
    ['zoe', 'Sings'],
  ])
  expect(statuses.replace('bo', busy('Works'), at(19))).toBe(false) // an older update doesn't restore a removed status
})

test('an unchanged status stays the same object when another one changes', () => {
  const before = statuses.statusOf('mei')
  statuses.replace('bo', busy('Rests'), at(11))
  // `toBe` compares identity, so repeated localizing of an unchanged status must yield the same
  // object.
  expect(statuses.statusOf('mei')).toBe(before)
})

test('an invalid status is left out, and the others stay', () => {
  const broken = { process_busy_reason: { en: 'Half' } as never }
  statuses.resetFromSnapshot({ mei: busy('Eats'), bo: broken, zoe: null as never }, at(10))
  expect(shown()).toEqual([['mei', 'Eats']])
  // An invalid update with a newer cursor still counts: it replaces the valid status with null, so
  // no outdated text stays on show.
  statuses.replace('mei', broken, at(11))
  expect(statuses.statusOf('mei')).toBeNull()
})
