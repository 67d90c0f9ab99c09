import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import MapZoomControls from './MapZoomControls.vue'
import PxBadge from './PxBadge.vue'
import PxBar from './PxBar.vue'
import PxChip from './PxChip.vue'
import PxLoadMore from './PxLoadMore.vue'
import PxTimestamp from './PxTimestamp.vue'

enableAutoUnmount(afterEach)

test.each<[InstanceType<typeof PxBar>['$props'], string, string]>([
  [{ value: 150 }, '100', 'tone-good'],
  [{ value: -5 }, '0', 'tone-danger'],
  [{ value: 29 }, '29', 'tone-danger'],
  [{ value: 30 }, '30', 'tone-warn'],
  [{ value: 69 }, '69', 'tone-warn'],
  [{ value: 70 }, '70', 'tone-good'],
  [{ value: NaN, color: 'azure' }, '0', 'tone-info'],
  [{ value: 90, color: 'azure', status: 'danger' }, '90', 'tone-danger'],
])('a progress bar with %o shows %s percent in the color %s', (props, percent, tone) => {
  const bar = mount(PxBar, { props })
  expect([bar.attributes('aria-valuenow'), bar.classes(tone)]).toEqual([percent, true])
})

test('a badge is shown only if its value is true or above zero', () => {
  const shown = [0, false, true, 12].map((value) => mount(PxBadge, { props: { value } }).find('span'))
  expect(shown.map((badge) => badge.exists() && badge.text())).toEqual([false, false, '', '12'])
})

test('a toggle chip tells screen readers whether it is pressed, and must be clickable', async () => {
  const chip = mount(PxChip, { props: { clickable: true, toggle: true, active: true } })
  await chip.trigger('click')
  expect([chip.attributes('aria-pressed'), chip.emitted('click')?.length]).toEqual(['true', 1])
  expect(() => mount(PxChip, { props: { toggle: true }, global: { config: { warnHandler() {} } } })).toThrow(
    'PxChip.toggle',
  )
})

test('a relative timestamp updates while it is displayed', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-02T08:01:00Z') })
  const stamp = mount(PxTimestamp, { props: { mode: 'relative', value: '2026-03-02T08:00:00Z' } })
  const before = stamp.text()
  await vi.advanceTimersByTimeAsync(60_000)
  vi.useRealTimers()
  expect([before, stamp.text()]).toEqual([expect.stringContaining('1'), expect.stringContaining('2')])
})

test('the "load more" button does nothing while it is loading', async () => {
  const more = mount(PxLoadMore, { props: { label: 'More', loadingLabel: 'Loading', loaded: 5, total: 12 } })
  await more.trigger('click')
  await more.setProps({ loading: true })
  await more.trigger('click')
  expect([more.text(), more.emitted('load-more')?.length]).toEqual(['…Loading5/12', 1])
})

test.each([
  ['keyboard focus moves to the first new row', 0, 'end', 'row 2'],
  ['keyboard focus moves to the control before it, if it has loaded earlier rows', 0, 'start', 'row 1'],
  ['nothing gets the focus, if the button was tapped', 1, 'end', null],
] as const)(
  'when the "load more" button disappears because all pages are loaded, %s',
  async (_, clicks, placement, goal) => {
    vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue(Object.assign([new DOMRect()], { item: () => null }))
    const rows = ref([0, 1])
    const more = { label: 'More', loadingLabel: '', placement, onLoadMore: () => rows.value.push(2, 3) }
    const page = mount(
      () =>
        h('div', { 'data-shell-region': 'body' }, [
          ...rows.value.map((n) => h('button', { key: n, tabindex: 0 }, `row ${n}`)),
          rows.value.length < 4 && h(PxLoadMore, { key: 'more', tabindex: 0, ...more }),
        ]),
      { attachTo: document.body },
    )
    const button = page.get<HTMLElement>('.px-load-more').element
    button.focus()
    button.dispatchEvent(new MouseEvent('click', { detail: clicks }))
    await flushPromises()
    expect(document.activeElement === document.body ? null : document.activeElement?.textContent).toBe(goal)
  },
)

test.each([
  ['a click outside', new Event('pointerdown'), false],
  ['losing the focus', new Event('focusin', { bubbles: true }), false],
  ['Escape', new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }), true],
])('the map zoom panel changes the zoom, and closes on %s', async (_, event, takesFocus) => {
  const controls = mount(MapZoomControls, { props: { canZoomOut: true }, attachTo: document.body })
  await controls.get('button').trigger('click')
  for (const step of controls.findAll('.map-zoom__steps button')) {
    await step.trigger('pointerdown')
    await step.trigger('click')
  }
  expect([controls.emitted('zoom'), controls.emitted('reset')]).toEqual([[[0.8]], [[]]])
  document.body.dispatchEvent(event)
  await nextTick()
  expect(controls.findAll('button')).toHaveLength(1)
  expect(document.activeElement === controls.get('button').element).toBe(takesFocus)
})
