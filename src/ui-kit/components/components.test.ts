import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { h, nextTick, ref, shallowRef } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { uiArtSkinKey } from '@/app/start/player-or-console'
import PlayerLanguageSelect from './PlayerLanguageSelect.vue'
import PxConfirm from './PxConfirm.vue'
import PxDisclosure from './PxDisclosure.vue'
import PxEmpty from './PxEmpty.vue'
import PxField from './PxField.vue'
import PxListItem from './PxListItem.vue'
import PxMessageBubble from './PxMessageBubble.vue'
import PxMessageList from './PxMessageList.vue'
import PxPanel from './PxPanel.vue'
import PxSelect from './PxSelect.vue'
import PxState from './PxState.vue'
import PxTabs from './PxTabs.vue'
import PxTextArea from './PxTextArea.vue'
import PxTimestamp from './PxTimestamp.vue'

beforeEach(() => {
  setLocale('en')
  document.body.innerHTML = ''
})

describe('a list item', () => {
  test.each([
    ['plain', {}, 'DIV', undefined, ''],
    ['clickable', { clickable: true, badge: 3 }, 'BUTTON', undefined, '3›'],
    ['selectable', { clickable: true, selected: false }, 'BUTTON', 'false', ''],
    ['selected', { clickable: true, selected: true }, 'BUTTON', 'true', '✓'],
    [
      'selected as a single choice',
      { clickable: true, selected: true, selectionMode: 'single' as const },
      'BUTTON',
      'true',
      '',
    ],
  ])('has the right element, pressed state, badge and check mark when %s', (_, props, tag, pressed, marks) => {
    const row = mount(PxListItem, { props: { title: 'Finn', ...props } })
    expect([row.element.tagName, row.attributes('aria-pressed'), row.text().replace('Finn', '')]).toEqual([
      tag,
      pressed,
      marks,
    ])
  })

  test('rejects "selected" without "clickable", and action buttons inside a clickable item', () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    expect(() => mount(PxListItem, { props: { title: 'Finn', selected: false } })).toThrow('PxListItem.selected')
    expect(() => mount(PxListItem, { props: { title: 'Finn', clickable: true }, slots: { actions: 'Pay' } })).toThrow(
      'PxListItem.actions',
    )
  })
})

test('an icon is shown as an image in the art skin, and as its emoji elsewhere', () => {
  const skinned = { global: { provide: { [uiArtSkinKey as symbol]: ref(true) } } }
  expect(mount(PxEmpty).text()).toBe('📭空空如也')
  expect(mount(PxEmpty, skinned).find('[data-icon]').attributes('data-icon')).toBe('mail')
  expect(mount(PxEmpty, { ...skinned, props: { icon: '🦄', text: '' } }).text()).toBe('🦄')
})

describe('Enter in a text field', () => {
  const press = { key: 'Enter' }
  test.each([
    [
      'submits once, when the key is released',
      [
        ['keydown', press],
        ['keydown', { ...press, repeat: true }],
        ['keyup', press],
      ],
      1,
    ],
    [
      'does not submit if it only picks a word in an input method',
      [['compositionstart'], ['keydown', { key: 'Process', keyCode: 229 }], ['compositionend'], ['keyup', press]],
      0,
    ],
    [
      'submits if it is pressed again after the input method has closed',
      [['compositionstart'], ['compositionend'], ['keyup', press], ['keydown', press], ['keyup', press]],
      1,
    ],
    [
      'submits on a phone, even if the keyboard has not finished the word',
      [['compositionstart'], ['keydown', { ...press, keyCode: 13, isComposing: true }], ['keyup', press]],
      1,
    ],
    [
      'submits before the next letter, even if that is pressed before Enter is released',
      [
        ['keydown', press],
        ['keydown', { key: 'a' }],
        ['keyup', press],
      ],
      1,
    ],
    [
      'does not submit if the field loses the focus before the key is released',
      [['keydown', press], ['blur'], ['keyup', press]],
      0,
    ],
  ] as const)('%s', async (_, events, times) => {
    const field = mount(PxField)
    for (const [name, init] of events) await field.find('input').trigger(name, { ...init })
    expect(field.emitted('enter') ?? []).toHaveLength(times)
  })
})

test.each([
  ['text field', 'input', (modelValue: string) => h(PxField, { modelValue })],
  ['multi-line text field', 'textarea', (modelValue: string) => h(PxTextArea, { modelValue })],
] as const)('a %s keeps the caret at the same letter when the client changes the text', async (_, tag, render) => {
  const text = ref('hello what is for dinner')
  const { element } = mount(() => render(text.value), { attachTo: document.body }).get<HTMLInputElement>(tag)
  const afterCaret = async (next: string) => {
    text.value = next
    await flushPromises()
    return element.value.slice(element.selectionStart ?? 0)
  }
  element.focus()
  element.setSelectionRange(18, 24, 'backward')
  expect(await afterCaret('what is for dinner'), 'a sent text leaves the field').toBe('dinner')
  expect(element.selectionDirection, 'Shift and an arrow key still move the same end').toBe('backward')
  expect(await afterCaret('what is for dinner '), 'a space is added').toBe('dinner ')
  element.setSelectionRange(19, 19)
  expect(await afterCaret('what is for dinner  '), 'a space is added at the caret').toBe('')
})

test.each([
  ['Enter submits', 'enter', {}, 1],
  ['the repeated events of a held Enter do not submit', 'enter', { repeat: true }, 0],
  ['Enter alone does not submit if Ctrl and Enter are required', 'mod-enter', {}, 0],
  ['Ctrl and Enter submit', 'mod-enter', { ctrlKey: true }, 1],
  ['⌘ and Enter submit on a Mac', 'mod-enter', { metaKey: true }, 1],
  [
    'Enter submits on a phone, even if the keyboard has not finished the word',
    'enter',
    { keyCode: 13, isComposing: true },
    1,
  ],
  ['an Enter that picks a word in an input method does not submit', 'enter', { keyCode: 229 }, 0],
] as const)('multi-line text field: %s (submitOn: %s, keys: %j, submits: %i)', async (_, submitOn, keys, times) => {
  const area = mount(PxTextArea, { props: { submitOn } })
  await area.get('textarea').trigger('keydown', { key: 'Enter', ...keys })
  expect(area.emitted('submit') ?? []).toHaveLength(times)
})

describe('a select', () => {
  const options = [
    { value: 0, label: 'Nobody', disabled: true },
    { value: 1, label: 'Finn' },
    { value: 2, label: 'Amara', disabled: true },
    { value: 3, label: 'Otis' },
  ]
  const open = (props = {}) =>
    mount(PxSelect, {
      props: { modelValue: 9, options, label: 'Who', placeholder: 'Choose', ...props },
      attachTo: document.body,
    })

  test.each([
    ['ArrowDown reaches the first enabled option', ['ArrowDown', 'Enter'], 1],
    ['ArrowUp reaches the last enabled option', ['ArrowUp', 'Enter'], 3],
    ['ArrowDown skips disabled options', ['ArrowDown', 'ArrowDown', 'ArrowDown', ' '], 3],
    ['End and Home jump to the last and the first enabled option', ['Enter', 'End', 'Home', 'Enter'], 1],
    ['Escape closes the list without a choice', ['ArrowDown', 'Escape'], undefined],
  ])('keyboard control: %s', async (_, keys, chosen) => {
    const select = open()
    expect(select.text()).toContain('Choose')
    for (const key of keys) await select.trigger('keydown', { key })
    expect(select.emitted('update:modelValue')?.[0]?.[0]).toBe(chosen)
    expect(document.querySelector('[role=listbox]')).toBeNull()
    select.unmount()
  })

  test('emits an update even if the current option is chosen again', async () => {
    const select = open({ modelValue: 3 })
    for (const key of ['Enter', 'Enter']) await select.trigger('keydown', { key })
    expect(select.emitted('update:modelValue')).toEqual([[3]])
    select.unmount()
  })

  test('stops Escape from reaching other listeners only while it is open', async () => {
    const select = open()
    const heard = vi.fn()
    document.body.addEventListener('keydown', heard)
    await select.trigger('keydown', { key: 'Enter' })
    heard.mockClear()
    await select.trigger('keydown', { key: 'Escape' })
    expect(heard).not.toHaveBeenCalled()
    await select.trigger('keydown', { key: 'Escape' })
    expect(heard).toHaveBeenCalledOnce()
    select.unmount()
  })

  test('stays open on scroll and resize, and removes its window listeners when unmounted', async () => {
    const [added, removed] = [vi.spyOn(window, 'addEventListener'), vi.spyOn(window, 'removeEventListener')]
    const select = open()
    await select.trigger('click')
    vi.spyOn(select.element, 'getBoundingClientRect').mockReturnValue(new DOMRect(100, 20, 80, 30))
    document.querySelector('[role=listbox]')?.dispatchEvent(new Event('scroll'))
    await select.vm.$nextTick()
    expect(document.querySelector<HTMLElement>('[role=listbox]')?.style.left).toBe('0px')
    window.dispatchEvent(new Event('resize'))
    await select.vm.$nextTick()
    expect(document.querySelector<HTMLElement>('[role=listbox]')?.style.left).toBe('100px')
    removed.mockClear()
    select.unmount()
    expect(added.mock.calls).not.toEqual([])
    expect(removed.mock.calls).toEqual(expect.arrayContaining(added.mock.calls))
  })

  test('aligns its list with the button if getBoundingClientRect ignores the CSS zoom', async () => {
    vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(100, 20, 80, 30))
    const select = open()
    select.element.style.setProperty('zoom', '1.5')
    document.body.style.setProperty('zoom', '2')
    await select.trigger('click')
    const { left, width } = document.querySelector<HTMLElement>('[role=listbox]')!.style
    document.body.style.removeProperty('zoom')
    expect([left, width]).toEqual(['300px', '240px'])
    select.unmount()
  })

  test('closes when its options change, and does not open if all of them are disabled', async () => {
    const select = open()
    await select.trigger('click')
    expect(document.querySelectorAll('[role=option]')).toHaveLength(4)
    await select.setProps({ options: options.map((option) => ({ ...option, disabled: true })) })
    expect(document.querySelector('[role=listbox]')).toBeNull()
    await select.trigger('click')
    expect(document.querySelector('[role=listbox]')).toBeNull()
    select.unmount()
  })
})

test('the language select lists each language under its own name', async () => {
  const select = mount(PlayerLanguageSelect, { props: { modelValue: 'en' }, attachTo: document.body })
  await select.trigger('click')
  const options = [...document.querySelectorAll<HTMLElement>('[role=option]')]
  expect(options.map(({ textContent }) => textContent)).toEqual(['中文', 'English✓'])
  options[0]?.click()
  expect(select.emitted('update:modelValue')).toEqual([['zh']])
  select.unmount()
})

describe('a confirmation', () => {
  const props = { text: 'Leave?', cancelLabel: 'Cancel', confirmLabel: 'Leave' }

  test.each([
    ['both buttons work by default', {}, { cancel: 1, confirm: 1 }],
    ['only Cancel works while confirming is disabled', { confirmDisabled: true }, { cancel: 1, confirm: 0 }],
    ['neither button works while it is busy', { busy: true }, { cancel: 0, confirm: 0 }],
  ])('%s', async (_, state, heard) => {
    const question = mount(PxConfirm, { props: { ...props, ...state } })
    for (const button of question.findAll('button')) await button.trigger('click')
    const times = (name: string) => question.emitted(name)?.length ?? 0
    expect({ cancel: times('cancel'), confirm: times('confirm') }).toEqual(heard)
  })

  test('is canceled with Escape, except while it is busy', async () => {
    const question = mount(PxConfirm, { props: { ...props, busy: true } })
    await question.trigger('keydown', { key: 'Escape' })
    expect(question.emitted('cancel')).toBeUndefined()
    await question.setProps({ busy: false })
    await question.trigger('keydown', { key: 'Escape' })
    expect(question.emitted('cancel')).toHaveLength(1)
  })

  test('keeps Tab within itself even while confirming is disabled: the next Enter must press nothing else', () => {
    const question = mount(PxConfirm, { props: { ...props, confirmDisabled: true }, attachTo: document.body })
    const tab = new KeyboardEvent('keydown', { key: 'Tab', bubbles: true, cancelable: true })
    document.activeElement?.dispatchEvent(tab)
    expect(tab.defaultPrevented).toBe(true)
    question.unmount()
  })
})

test.each([
  ['loading', 'Retry', 'status', false],
  ['error', '', 'alert', false],
  ['error', 'Retry', 'alert', true],
] as const)(
  'a PxState of kind "%s" with the retry label "%s" has the ARIA role "%s"',
  async (kind, retryLabel, role, retries) => {
    const state = mount(PxState, { props: { kind, text: 'The story', retryLabel } })
    expect(state.find(`[role=${role}]`).text()).toBe('The story')
    expect(state.find('button').exists()).toBe(retries)
    if (retries) await state.find('button').trigger('click')
    expect(state.emitted('retry') ?? []).toHaveLength(Number(retries))
  },
)

test('after a retry, keyboard focus moves to the loaded content', async () => {
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue(Object.assign([new DOMRect()], { item: () => null }))
  const kind = ref<'error' | 'loading' | null>('error')
  const retry = () => (kind.value = 'loading')
  const page = mount(
    () => [
      h('button', 'before'),
      kind.value
        ? h(PxState, { kind: kind.value, text: 'The story', retryLabel: 'Retry', onRetry: retry })
        : h('ul', h('li', h('button', 'first row'))),
    ],
    { attachTo: document.body },
  )
  const focused = () => document.activeElement?.textContent
  page.get<HTMLElement>('.px-state button').element.focus()
  await page.get('.px-state button').trigger('click')
  expect(focused()).toBe('…The story')
  kind.value = null
  await flushPromises()
  expect(focused()).toBe('first row')
  page.unmount()
})

test('a disclosure emits an event when clicked, and stays closed until its parent sets "expanded"', async () => {
  const disclosure = mount(PxDisclosure, { props: { title: 'Bills' }, slots: { default: 'Rent' } })
  await disclosure.find('button').trigger('click')
  expect(disclosure.emitted('update:expanded')).toEqual([[true]])
  expect(disclosure.text()).not.toContain('Rent')
  await disclosure.setProps({ expanded: true })
  expect(disclosure.text()).toContain('Rent')
})

describe('a timestamp', () => {
  const value = '0001-01-12T21:04:00'
  test.each([
    ['the full game time by default', { value }, 'Day 12 21:04'],
    [
      'the real date and time in "day" mode',
      { value: new Date(2026, 2, 7, 9, 5).toISOString(), mode: 'day' as const },
      '3/7 09:05',
    ],
    [
      'the time left in "remaining" mode',
      { value: '0001-01-12T21:14:00', reference: value, mode: 'remaining' as const },
      '10m left',
    ],
    [
      'the time passed in "relative" mode',
      { value: new Date(Date.now() - 90 * 60_000).toISOString(), mode: 'relative' as const },
      '1h ago',
    ],
    ['the given text in "text" mode', { text: 'soon', mode: 'text' as const }, 'soon'],
    ['nothing without a value', {}, ''],
  ])('shows %s', (_, props, text) => {
    const time = mount(PxTimestamp, { props })
    expect([time.text(), time.attributes('datetime')]).toEqual([text, 'value' in props ? props.value : undefined])
  })

  test('throws in "remaining" mode without a reference time', () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    expect(() => mount(PxTimestamp, { props: { value, mode: 'remaining' } })).toThrow('Invalid game time')
  })
})

test.each([
  ["a message from somebody else shows the sender's name", {}, true],
  ["the user's own message does not show the sender's name", { self: true }, false],
  [
    "the user's own message shows the sender's name with showSelfIdentity",
    { self: true, showSelfIdentity: true },
    true,
  ],
  ["a message with showIdentity off does not show the sender's name", { showIdentity: false }, false],
])('%s', (_, props, named) => {
  expect(
    mount(PxMessageBubble, { props: { sender: 'Finn', ...props } })
      .text()
      .includes('Finn'),
  ).toBe(named)
})

test('screen readers announce only newly arrived messages, not the first, earlier or replaced ones', async () => {
  const rows = shallowRef<string[]>([])
  const conversation = () =>
    h(PxMessageList, { label: 'Finn', rows: rows.value }, () =>
      rows.value.length
        ? rows.value.map((words) => h(PxMessageBubble, { key: words, self: true }, () => words))
        : h(PxState, { kind: 'loading', text: '' }),
    )
  mount(conversation, {
    attachTo: document.body,
    global: { stubs: { PxPatternBlock: { template: '<div><slot /></div>' } } },
  })
  async function spokenWith(...shown: string[]) {
    rows.value = shown
    await flushPromises()
    return document.querySelector('[aria-live=polite]')?.textContent
  }
  expect(await spokenWith('How', 'are')).toBe('')
  expect(await spokenWith('Hello', 'How', 'is')).toBe('')
  expect(await spokenWith('Hello', 'How', 'is', 'it?')).toMatch(/^You\s*it\?$/)
})

test.each([
  ['a size name', 'lg', 'var(--px-space-16)'],
  ['pixels', 8, '8px'],
  ['a CSS length', '1em', '1em'],
])('a panel’s padding may be %s', (_, pad, padding) => {
  expect(mount(PxPanel, { props: { pad } }).attributes('style')).toContain(`padding: ${padding}`)
})

test('tabs hide a count of zero, and arrow keys move the focus from tab to tab', async () => {
  const items = [
    { id: 'a', label: 'A', badge: 0 },
    { id: 'b', label: 'B', badge: 2 },
    { id: 'c', label: 'C' },
  ]
  const tabs = mount(PxTabs, { props: { items, modelValue: 'b' }, attachTo: document.body })
  const buttons = tabs.findAll('button')
  expect(buttons.map((button) => button.text())).toEqual(['A', 'B2', 'C'])
  expect(buttons.map((button) => button.attributes('tabindex'))).toEqual(['-1', '0', '-1'])
  buttons[1]?.element.focus()
  for (const [key, letter] of [
    ['ArrowRight', 'C'],
    ['ArrowRight', 'A'],
    ['ArrowLeft', 'C'],
    ['Home', 'A'],
  ] as const) {
    await tabs.find('[role=toolbar]').trigger('keydown', { key })
    await nextTick()
    expect(document.activeElement?.textContent).toContain(letter)
  }
  await buttons[2]?.trigger('click')
  expect(tabs.emitted('update:modelValue')).toEqual([['c']])
  tabs.unmount()
})
