import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { savePlayerLocale } from '@/app/messages/catalogue'
import { replaceTexts } from '@/app/testing/replace-texts'
import { useIntro } from './intro'
import LoginCaption from './LoginCaption.vue'

const Opening = defineComponent(() => {
  const { stage, title } = useIntro()
  return () => h('p', `${stage.value} ${title.value}`)
})
const open = () => mount(Opening)

beforeEach(() => {
  sessionStorage.clear()
  document.head.innerHTML = '<meta name="app-locale" content="en">'
  savePlayerLocale('en')
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

test('the intro of the sign-in page plays its stages in order, and only once per tab', async () => {
  const page = open()
  const after = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return page.text()
  }
  expect([await after(0), await after(1350), await after(600), await after(150)]).toEqual([
    'sealed',
    'lifting',
    'typing D',
    'typing Da',
  ])
  expect([await after(5 * 150), await after(1400)]).toEqual(['revealing Dalmora', 'over Dalmora'])
  expect(open().text()).toBe('over Dalmora')
})

test('the title of the intro is still updated after the browser has translated the page', async () => {
  const caption = mount(LoginCaption, { props: { title: 'D', typing: true }, attachTo: document.body })
  replaceTexts()
  await caption.setProps({ title: 'Dalmora', typing: false })
  expect(caption.get('h1').text()).toBe('Dalmora')
  caption.unmount()
})

test('changing the language ends the intro at once', async () => {
  const page = open()
  savePlayerLocale('zh')
  await vi.advanceTimersByTimeAsync(0)
  expect([page.text(), vi.getTimerCount()]).toEqual(['over Dalmora', 0])
})

test('the intro is skipped if the user prefers reduced motion', () => {
  vi.stubGlobal('matchMedia', (query: string) => ({ matches: query.includes('reduced-motion') }))
  expect(open().text()).toBe('over Dalmora')
})
