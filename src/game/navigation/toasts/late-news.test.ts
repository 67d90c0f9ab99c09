/*
 * Checks that news announced too early waits for both conditions: the game is in view and the tab
 * is visible. Fake timers keep the toasts from expiring meanwhile.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { announce } from '@/app/sending/news'
import { useLateNews } from './late-news'
import { useNotifyStore } from './notify-store'

afterEach(() => vi.useRealTimers())

test('late results of requests are shown only once the game is on screen and the browser tab is visible', async () => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  // `document.hidden` is read-only, so its getter is mocked.
  const [scope, isInView, isHidden] = [effectScope(), ref(false), vi.spyOn(document, 'hidden', 'get')]
  const look = (hidden: boolean) => {
    isHidden.mockReturnValue(hidden)
    document.dispatchEvent(new Event('visibilitychange'))
    return nextTick()
  }
  const told = () => useNotifyStore().toasts.map(({ tone, text }) => `${tone}: ${text}`)
  scope.run(() => useLateNews(() => isInView.value))
  // Nobody can show this one yet; it must appear later, ahead of the second.
  announce({ text: 'Paid', isGood: true })
  await look(true)
  isInView.value = true
  await nextTick()
  expect(told()).toEqual([])
  await look(false)
  announce({ text: 'Not sent', isGood: false })
  // News announced while both conditions hold appears without waiting for a tick.
  expect(told()).toEqual(['green: Paid', 'red: Not sent'])
  scope.stop()
})
