import { flushPromises, mount } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { useFocusHeirAfter } from './focus-heir'

/** A shop in which an order is being cancelled by keyboard. */
async function cancelOrder() {
  const order = ref<'open' | 'busy' | 'canceled'>('open')
  const Shop = defineComponent(() => {
    useFocusHeirAfter(() => order.value === 'busy')
    const cancel = () => h('section', h('button', { disabled: order.value === 'busy' }, 'Cancel'))
    return () => h('main', [order.value === 'canceled' ? null : cancel(), h('button', 'Buy')])
  })
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue(Object.assign([new DOMRect()], { item: () => null }))
  const page = mount(Shop, { attachTo: document.body })
  onTestFinished(() => page.unmount())
  const [cancel, buy] = page.findAll('button').map(({ element }) => element)
  cancel?.focus()
  order.value = 'busy'
  await flushPromises()
  cancel?.blur() // as browsers do with a disabled button
  return {
    buy,
    async end(state: 'open' | 'canceled') {
      order.value = state
      await flushPromises()
      return document.activeElement?.textContent
    },
  }
}

test('after a refusal, the pressed button has the focus again, unless the player has moved on', async () => {
  expect(await (await cancelOrder()).end('open')).toBe('Cancel')
  const { buy, end } = await cancelOrder()
  buy?.focus()
  expect(await end('open')).toBe('Buy')
})

test('after a success, the next button gets the focus, but a second or a long press of Enter does not press it', async () => {
  const clock = vi.spyOn(performance, 'now').mockReturnValue(0)
  const { buy, end } = await cancelOrder()
  expect(await end('canceled')).toBe('Buy')
  const presses = (repeat: boolean) =>
    buy?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', repeat, cancelable: true }))
  const release = () => document.dispatchEvent(new KeyboardEvent('keyup'))
  release()
  expect(presses(false)).toBe(false)
  clock.mockReturnValue(1000)
  expect(presses(true)).toBe(false)
  release()
  expect([presses(false), presses(true)]).toEqual([true, true])
})
