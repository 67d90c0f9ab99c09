/*
 * Checks that pending resets are shared through `localStorage`. Each call of `openPage` creates a
 * separate instance over the same storage, which stands for a tab or a reload.
 */
import { afterEach, expect, test } from 'vitest'
import { createPersonalityResets } from './personality-resets'

let today = 12 // the city's day
const openPage = () => createPersonalityResets(() => today)

afterEach(() => localStorage.clear())

test('a pending personality reset is known after a reload and in other tabs, until cleared or expired', () => {
  const [page, otherTab] = [openPage(), openPage()]
  const pendingAfterReload = () => ['mei', 'bo', 'ada'].filter(openPage().personalityResetPendingFor)
  // The browser sends `storage` events only to other tabs. Here all instances share one window, so
  // the event is sent by hand.
  const tellOthers = () => window.dispatchEvent(new StorageEvent('storage', { key: 'personality_resets_v2' }))
  page.rememberPersonalityResetPending('mei')
  otherTab.rememberPersonalityResetPending('bo')
  tellOthers()
  expect(['mei', 'bo'].map(page.personalityResetPendingFor)).toEqual([true, true])
  expect(pendingAfterReload()).toEqual(['mei', 'bo'])
  otherTab.forgetPersonalityReset('mei')
  tellOthers()
  expect(page.personalityResetPendingFor('mei')).toBe(false)
  // Day 12 becomes day 52. The difference of 40 is past the limit of 30.
  today += 40
  expect(pendingAfterReload()).toEqual([])
})

test('damaged local storage counts as no pending personality reset', () => {
  localStorage.setItem('personality_resets_v2', '{')
  expect(openPage().personalityResetPendingFor('mei')).toBe(false)
})
