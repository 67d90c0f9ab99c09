import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref, shallowRef, useTemplateRef } from 'vue'
import { firstControl, usePageFocus, useStepFocus } from './page-focus'

const rect = Object.assign([new DOMRect()], { item: () => null })
const none = Object.assign([], { item: () => null })

beforeEach(() => {
  vi.spyOn(Element.prototype, 'getClientRects').mockImplementation(function (this: Element) {
    return this.isConnected && !this.closest('[hidden]') ? rect : none
  })
})
afterEach(() => document.body.replaceChildren())

const focused = () => (document.activeElement?.matches('main') ? 'the page' : document.activeElement?.textContent)
const opensOf = (words: string) => (words.startsWith('Tea') ? 'Tea' : undefined)

/** A list of shops, a page for each, and a button beside them that is always there. */
function openShops(first = 'list') {
  const [shown, rows] = [ref(first), shallowRef(['Tea 5', 'Cake 7', 'Cake 9'])]
  const Shops = defineComponent(() => {
    const main = useTemplateRef<HTMLElement>('main')
    usePageFocus(
      () => main.value,
      () => ['shop', shown.value],
      { start: () => (shown.value === 'Tea' ? firstControl(main.value) : main.value) },
    )
    const list = () => rows.value.map((words) => h('button', { key: words, 'data-opens': opensOf(words) }, words))
    return () => [
      h('main', { ref: 'main', tabindex: -1 }, [
        h('section', { hidden: shown.value !== 'list' }, list()),
        shown.value === 'list' ? null : h('button', { class: 'surface-header' }, 'Back'),
      ]),
      h('button', 'Dock'),
    ]
  })
  const page = mount(Shops, { attachTo: document.body })
  return {
    rows,
    focus: (words: string) =>
      page
        .findAll('button')
        .find((button) => button.text() === words)
        ?.element.focus(),
    async show(name: string) {
      shown.value = name
      await flushPromises()
      return focused()
    },
  }
}

test('focus moves into an opened page, then back to the control that opened it, even with a new text', async () => {
  const { focus, show, rows } = openShops()
  focus('Cake 9')
  expect(await show('Cake')).toBe('the page')
  rows.value = ['Tea 6', 'Cake 7', 'Cake 10']
  expect(await show('list')).toBe('Cake 10')
  focus('Tea 6')
  expect(await show('Tea')).toBe('Back')
  expect(await show('list')).toBe('Tea 6')
})

test('if two controls open the same page, focus returns to the one that was used and scrolls it into view', async () => {
  const { focus, show, rows } = openShops()
  rows.value = ['Tea 5', 'Tea for two']
  await flushPromises()
  focus('Tea for two')
  await show('Tea')
  const scrolled = vi.spyOn(Element.prototype, 'scrollIntoView')
  expect(await show('list')).toBe('Tea for two')
  expect(scrolled.mock.contexts).toEqual([document.activeElement])
})

test('closing a page that was opened by its URL moves the focus to the control for that page', async () => {
  const { focus, show } = openShops('Tea')
  focus('Back')
  expect(await show('list')).toBe('Tea 5')
})

test('an element that stays visible keeps the focus when a page closes', async () => {
  const { focus, show } = openShops()
  focus('Cake 9')
  await show('Cake')
  focus('Dock')
  expect(await show('list')).toBe('Dock')
})

test.each([
  ['focus returns to the control that opened a page even if it is rendered late', null, 'Cake 9'],
  ['focus also returns late if the player has scrolled meanwhile', new Event('wheel'), 'Cake 9'],
  [
    'focus does not return to a control that is rendered late if the player has pressed a key meanwhile',
    new KeyboardEvent('keydown', { key: 'Tab' }),
    'the page',
  ],
])('%s', async (_, move, goal) => {
  const { focus, show, rows } = openShops()
  const all = rows.value
  focus('Cake 9')
  await show('Cake')
  rows.value = []
  expect(await show('list')).toBe('the page')
  if (move) document.dispatchEvent(move)
  rows.value = all
  await flushPromises()
  expect(focused()).toBe(goal)
})

test.each([
  ['moves from the pressed button to the next step', 'button', 'SECTION'],
  ['stays in a field in which the player is writing', 'input', 'INPUT'],
])('when a step opens, the focus %s', async (_, used, goal) => {
  const step = ref(1)
  const Steps = defineComponent(() => {
    const start = useTemplateRef<HTMLElement>('start')
    useStepFocus(step, () => start.value)
    return () => [h('section', { ref: 'start', tabindex: -1 }), h('button'), h('input')]
  })
  mount(Steps, { attachTo: document.body }).get<HTMLElement>(used).element.focus()
  step.value = 2
  await flushPromises()
  expect(document.activeElement?.tagName).toBe(goal)
})
