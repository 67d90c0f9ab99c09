import { flushPromises, mount } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { passFocusOn, useFocusHeirAfter } from './focus-heir'

/** Cancels the second of three orders by keyboard. Then `end` returns which element has the focus. */
async function cancelOrder() {
  const order = ref<'open' | 'busy' | 'canceled'>('open')
  const row = (name: string, disabled = false) => h('li', { id: name }, h('button', { disabled }, name))
  const Shop = defineComponent(() => {
    useFocusHeirAfter(() => order.value === 'busy')
    return () =>
      h('ul', [row('first'), order.value === 'canceled' ? null : row('second', order.value === 'busy'), row('third')])
  })
  const page = mount(Shop, { attachTo: document.body })
  onTestFinished(() => page.unmount())
  const [first, second] = page.findAll('button').map(({ element }) => element)
  second?.focus()
  order.value = 'busy'
  await flushPromises()
  second?.blur() // as browsers do with a disabled button
  return {
    first,
    async end(state: 'open' | 'canceled') {
      order.value = state
      await flushPromises()
      return `${document.activeElement?.tagName} ${document.activeElement?.textContent}`
    },
  }
}

test('after a refusal, the pressed button has the focus again, unless the player has moved on', async () => {
  expect(await (await cancelOrder()).end('open')).toBe('BUTTON second')
  const { first, end } = await cancelOrder()
  first?.focus()
  expect(await end('open')).toBe('BUTTON first')
})

test('when the button has disappeared, its place has the focus until the player moves on', async () => {
  const { first, end } = await cancelOrder()
  await end('canceled')
  const gap = document.activeElement
  expect([gap?.previousElementSibling?.id, gap?.nextElementSibling?.id]).toEqual(['first', 'third'])
  first?.focus()
  await new Promise((resolve) => setTimeout(resolve))
  expect(gap?.isConnected).toBe(false)
})

test.each([
  ['a focused button passes the focus to its own button', 'button', 'BUTTON'],
  ['a focused text field takes the focus itself, because the user may be typing', 'input', 'P'],
])('an error that replaces %s', async (_, tag, goal) => {
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue(Object.assign([new DOMRect()], { item: () => null }))
  const hasFailed = ref(false)
  const retry = () => h('p', { key: 'error' }, h('button', { tabindex: 0 }, 'Retry'))
  const page = mount(() => h('div', hasFailed.value ? retry() : h('p', { key: 'form' }, h(tag))), {
    attachTo: document.body,
  })
  onTestFinished(() => page.unmount())
  page.get<HTMLElement>(tag).element.focus()
  void passFocusOn(page.get<HTMLElement>('p').element)
  hasFailed.value = true
  await flushPromises()
  expect(document.activeElement?.tagName).toBe(goal)
})
