/*
 * Mounts the toast stack on a real store with two toasts, then reads each toast's text and whether
 * it contains an image.
 */
import { mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { uiArtSkinKey } from '@/app/start/player-or-console'
import { useNotifyStore } from './notify-store'
import ToastStack from './ToastStack.vue'

test('a toast shows its text without interpreting HTML, and its icon as an image if one exists', () => {
  const pinia = createPinia()
  const { pushToast } = useNotifyStore(pinia)
  pushToast({ text: '<b>Paid</b>', icon: 'money' })
  pushToast({ text: 'Asleep', icon: 'Zz' })
  const stack = mount(ToastStack, { global: { plugins: [pinia], provide: { [uiArtSkinKey]: ref(true) } } })
  // Interpreted as HTML, `<b>` would vanish from the text. `Zz` has no image, so the glyph itself
  // precedes the text.
  expect(stack.findAll('.toast').map((toast) => [toast.text(), toast.find('.px-icon').exists()])).toEqual([
    ['<b>Paid</b>', true],
    ['ZzAsleep', false],
  ])
})
