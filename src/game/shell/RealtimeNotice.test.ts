import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import RealtimeNotice from './RealtimeNotice.vue'

test.each([
  ['network', "CAN'T CONNECT"],
  ['server', 'WORLD RECOVERING'],
] as const)('the notice for a lost %s connection has the title "%s"', (kind, says) => {
  setLocale('en')
  expect(mount(RealtimeNotice, { props: { kind } }).get('.notice__title').text()).toBe(says)
})
