/*
 * Creates several instances of the role memories over one `localStorage`, to stand for a page,
 * another tab and a page after a reload.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createRoleMemories } from './role-memories'

// The storage and the clock are shared by the tests in this file. Without this step, stored resets
// and fake timers from one test would reach the next.
afterEach(() => {
  localStorage.clear()
  vi.useRealTimers()
})

test('whose personality was chosen anew is known after a reload, until it has settled', () => {
  vi.useFakeTimers()
  // Creates a new instance at each call, so it sees only what is in the storage at that moment.
  const pendingAfterReload = () => ['mei', 'bo', 'ada'].filter(createRoleMemories().personalityResetPendingFor)
  const [page, otherTab] = [createRoleMemories(), createRoleMemories()]
  page.rememberPersonalityResetPending('mei')
  otherTab.rememberPersonalityResetPending('bo')
  page.forgetRoles()
  expect(page.personalityResetPendingFor('mei')).toBe(true)
  expect(pendingAfterReload()).toEqual(['mei', 'bo'])
  window.dispatchEvent(new StorageEvent('storage', { key: 'personality_resets_v1' })) // as the other tab's write does
  expect(page.personalityResetPendingFor('bo')).toBe(true)
  vi.advanceTimersByTime(4 * 86_400_000)
  expect(pendingAfterReload()).toEqual([])
})

test('a damaged storage costs no more than the memory of it', () => {
  localStorage.setItem('personality_resets_v1', '{')
  expect(createRoleMemories().personalityResetPendingFor('mei')).toBe(false)
})
