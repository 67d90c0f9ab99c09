import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { replaceTexts } from '@/app/testing/replace-texts'
import PxCallout from '@/ui-kit/components/PxCallout.vue'
import PxConfirm from '@/ui-kit/components/PxConfirm.vue'
import PxSection from '@/ui-kit/components/PxSection.vue'
import SpendAction from './pages/SpendAction.vue'
import QuantityAndPayment from './shop/item/QuantityAndPayment.vue'
import { product } from './shop/testing/sample-shop'

const n = ref(0)

test.each([
  ['a notice', ['Paid 2'], () => h(PxCallout, { text: `Paid ${n.value}` })],
  ['a section', ['2/3'], () => h(PxSection, { title: 'Likes', meta: `${n.value}/3` })],
  ['an action button', ['Hug 2'], () => h(SpendAction, { label: `Hug ${n.value}`, cost: '', disabled: false })],
  [
    'a confirmation',
    ['Costs 2', 'Pay 2'],
    () => h(PxConfirm, { text: `Costs ${n.value}`, cancelLabel: 'No', confirmLabel: `Pay ${n.value}` }),
  ],
  [
    'a shop price',
    ['$2.00'],
    () => {
      const prices = [{ channel: 'stripe_managed' as const, currency: 'usd', unit_amount: 100 * n.value }]
      return h(QuantityAndPayment, { product: product({ prices }), busy: false })
    },
  ],
])('%s still updates its text after the browser has translated the page', async (_, words, screen) => {
  n.value = 1
  const page = mount(screen, { attachTo: document.body })
  replaceTexts()
  n.value = 2
  await nextTick()
  for (const word of words) expect(page.text()).toContain(word)
  page.unmount()
})
