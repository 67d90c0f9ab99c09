import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h, ref } from 'vue'
import AdminButton from './AdminButton.vue'
import AdminDrawer from './AdminDrawer.vue'
import AdminSearchField from './AdminSearchField.vue'
import { openableRow } from './openable-row'

test('a drawer closes by Escape or a click on the backdrop, but not if a drag or double click ends there', async () => {
  const row = ref(true)
  const slots = { default: () => row.value && h('button', { class: 'row' }) }
  const drawer = mount(AdminDrawer, { props: { open: true, title: '店铺' }, slots, attachTo: document.body })
  expect(document.activeElement?.getAttribute('aria-label')).toBe('关闭')

  const backdrop = drawer.get('.backdrop')
  await drawer.get('.admin-drawer').trigger('click') // a drag from the panel ends in a click on the common parent
  await backdrop.trigger('click', { detail: 2 })
  expect(drawer.emitted('close')).toBeUndefined()
  await backdrop.trigger('click')
  expect(drawer.emitted('close')).toHaveLength(1)

  drawer.get<HTMLElement>('.row').element.focus()
  row.value = false
  await flushPromises()
  await vi.waitFor(() => expect(document.activeElement?.getAttribute('role')).toBe('dialog'))
  document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }))
  expect(drawer.emitted('close')).toHaveLength(2)
  drawer.unmount()
})

test('a button with `once` ignores a second click within 500 ms', async () => {
  vi.useFakeTimers({ toFake: ['performance'] })
  const button = mount(AdminButton, { props: { once: true } })
  for (const pause of [0, 400, 600]) {
    vi.advanceTimersByTime(pause)
    await button.trigger('click', { detail: 1 })
  }
  vi.useRealTimers()
  expect(button.emitted('click')).toHaveLength(2)
})

test('a table row opens by click and Enter, unless a link in the row was pressed', async () => {
  const open = vi.fn()
  const row = mount(() => h('div', openableRow(open), [h('a'), h('span')]))
  for (const target of [row.get('a'), row.get('span')]) await target.trigger('click')
  for (const target of [row.get('a'), row]) await target.trigger('keydown', { key: 'Enter' })
  expect(open).toHaveBeenCalledTimes(2)
})

test('selecting text in a table row does not open the row, and a right click keeps the selection', async () => {
  const open = vi.fn()
  const row = mount(() => h('div', openableRow(open), '云吞面馆'), { attachTo: document.body })
  await row.trigger('mousedown')
  getSelection()?.selectAllChildren(row.element)
  await row.trigger('click', { clientX: 40 })
  expect(open).not.toHaveBeenCalled()
  await row.trigger('mousedown', { button: 2 })
  expect(String(getSelection())).toBe('云吞面馆')
  for (const part of ['mousedown', 'click']) await row.trigger(part)
  expect(open).toHaveBeenCalledOnce()
  getSelection()?.selectAllChildren(row.element)
  await row.trigger('click', { clientX: 8 })
  expect(open, 'a click that slides a little may select letters, but opens the row').toHaveBeenCalledTimes(2)
  row.unmount()
})

test('a search field trims its text, and does not submit while disabled', async () => {
  const field = mount(AdminSearchField, { props: { modelValue: '', placeholder: '', label: '搜', disabled: true } })
  await field.get('input').setValue('  ann lee ')
  await field.trigger('submit')
  expect(field.emitted('update:modelValue')).toEqual([['ann lee']])
  expect(field.emitted('submit')).toBeUndefined()
})
