import { mount } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import { defineComponent, h, nextTick, ref, watch } from 'vue'
import { reportError } from '@/app/telemetry/crash-reports'
import { repeatFailedLoads } from '@/game/core/stores/failed-loads'
import { lazySurface } from './lazy-surface'
import { reloadPageIfOnline } from './reload-page'
import SurfaceErrorBoundary from './SurfaceErrorBoundary.vue'

vi.mock('@/app/telemetry/crash-reports')
vi.mock('./reload-page')

const fail = (): never => {
  throw new Error('broken')
}

test('a surface that fails to render shows an error card until a retry or a change of screen', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const [isBroken, poke] = [ref(false), ref(0)]
  const surface = defineComponent(() => {
    watch(poke, fail)
    return () => (isBroken.value ? fail() : h('a', { onClick: fail }, 'surface'))
  })
  const boundary = mount(SurfaceErrorBoundary, {
    props: { label: 'Bag' },
    slots: { default: () => h(surface), 'fallback-header': 'header' },
  })
  const breakIt = async () => {
    isBroken.value = true
    await nextTick()
    expect(boundary.text()).toMatch(/^header.*PANEL ERROR/s)
    isBroken.value = false
  }

  poke.value++
  await boundary.get('a').trigger('click')
  expect(boundary.text()).toBe('surface') // a handler's or a watcher's failure is only reported
  expect(reportError).toHaveBeenCalledTimes(2)

  await breakIt()
  expect(vi.mocked(reportError).mock.lastCall?.[1]).toMatchObject({
    stage: 'surface_render',
    tags: { surface_label: 'Bag' },
  })
  await boundary.get('button').trigger('click')
  expect(boundary.text()).toBe('surface')
  await breakIt()
  await boundary.setProps({ resetKey: 'item' })
  expect(boundary.text()).toBe('surface')

  // A store's data is still broken when another screen or the retry renders it, but is loaded again a moment later.
  vi.useFakeTimers()
  for (const open of [() => boundary.setProps({ resetKey: 'bag' }), () => boundary.get('button').trigger('click')]) {
    isBroken.value = true
    await open()
    expect(boundary.text()).toContain('PANEL ERROR')
    isBroken.value = false
    await vi.runAllTimersAsync()
    expect(boundary.text()).toBe('surface')
    isBroken.value = true
    await vi.runAllTimersAsync()
    expect(boundary.text()).toContain('PANEL ERROR') // only one automatic retry
  }
  vi.useRealTimers()
})

test.each([
  ['when the realtime connection is back', repeatFailedLoads],
  ['automatically after a short outage', () => vi.advanceTimersByTimeAsync(30_000)],
])('a code chunk that failed to load is retried %s; only Retry reloads the page', async (_, wait) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  vi.mocked(reloadPageIfOnline).mockClear()
  let isLost = true
  const load = vi.fn(async () => {
    if (isLost) throw new TypeError('Failed to fetch dynamically imported module: /assets/Story.js')
    return { default: { render: () => 'story' } }
  })
  const surface = lazySurface('feed', load)
  const boundary = mount(SurfaceErrorBoundary, { props: { label: 'Story' }, slots: { default: () => h(surface) } })
  onTestFinished(() => boundary.unmount())
  const settle = () => vi.advanceTimersByTimeAsync(1000) // enough for a lost file to be requested once more
  await settle()
  const card = boundary.get('[role=alert]').element

  const before = load.mock.calls.length
  for (let times = 0; times < 3; times++) {
    await wait()
    await settle()
  }
  expect(load.mock.calls.length).toBeGreaterThan(before + 2)
  expect(boundary.get('[role=alert]').element, 'the card stands still meanwhile').toBe(card)
  expect(reloadPageIfOnline).not.toHaveBeenCalled()
  await boundary.get('button').trigger('click')
  await settle()
  expect(boundary.text()).toContain('PANEL ERROR')
  expect(reloadPageIfOnline).toHaveBeenCalledOnce()

  isLost = false
  await wait()
  await vi.waitFor(() => expect(boundary.text()).toBe('story')) // the surface's texts are really imported meanwhile
})
