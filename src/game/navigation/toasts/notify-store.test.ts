/*
 * Checks how many toasts the store keeps, how long they stay and which one a timer or a caller
 * removes. A fresh Pinia and a fake clock for each test keep toasts and timers apart.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useNotifyStore } from './notify-store'

beforeEach(() => {
  setActivePinia(createPinia())
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

test('a fourth toast removes the oldest one, and the timer of a toast removes only that toast', () => {
  const notices = useNotifyStore()
  const texts = () => notices.toasts.map(({ text }) => text)
  for (const text of ['one', 'two', 'three', 'four']) notices.pushToast({ text, importance: 'key' })
  expect(texts()).toEqual(['two', 'three', 'four'])
  notices.pushToast({ text: 'five', importance: 'low' })
  // Only `five` has run out by now: 2400 ms on screen and 260 ms for its exit. The `key` toasts
  // stay 5600 ms.
  vi.advanceTimersByTime(2400 + 260)
  expect(texts()).toEqual(['three', 'four'])
})

test.each([
  ['key', 5600],
  ['low', 2400],
  ['whatever the backend adds', 3600],
  [undefined, 3600],
])('a toast with the importance %j stays for %i ms, then disappears', (importance, stays) => {
  const notices = useNotifyStore()
  notices.pushToast({ text: 'Hello', importance, icon: '' })
  expect(notices.toasts[0]).toMatchObject({ tone: 'neutral', icon: '•', leaving: false })
  // Stopping 1 ms short and then adding it pins down the exact moment at which the exit begins.
  vi.advanceTimersByTime(stays - 1)
  expect(notices.toasts[0]?.leaving).toBe(false)
  vi.advanceTimersByTime(1)
  expect(notices.toasts[0]?.leaving).toBe(true)
  vi.advanceTimersByTime(260)
  expect(notices.toasts).toEqual([])
})

test('taking back a toast removes only that toast, not another one with the same text', () => {
  const notices = useNotifyStore()
  const [first] = ['Waiting', 'Waiting'].map((text) => notices.pushToast({ text }))
  notices.takeBackToast(first!)
  // Ids count up by one, so the second toast has the id after the first.
  expect(notices.toasts.map(({ id }) => id)).toEqual([first! + 1])
})
