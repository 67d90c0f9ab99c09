import { mount, type VueWrapper } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import PxCallout from '../components/PxCallout.vue'
import PxHero from '../components/PxHero.vue'
import PxListGroup from '../components/PxListGroup.vue'
import PxListItem from '../components/PxListItem.vue'
import PxSection from '../components/PxSection.vue'
import type { PatternName } from '../registry/screen-patterns'
import PxPattern from './PxPattern.vue'
import PxPatternBlock from './PxPatternBlock.vue'
import ScreenShell from './ScreenShell.vue'

interface Screen {
  id?: string
  segment?: string
  kind?: PatternName
  blocks?: string[]
}

function show({ id, segment, kind, blocks = [] }: Screen): VueWrapper {
  vi.spyOn(console, 'warn').mockImplementation(() => {}) // Vue warns about each error while rendering
  const pattern = () => h(PxPattern, { kind }, () => blocks.map((name) => h(PxPatternBlock, { name }, () => name)))
  return mount(id ? () => h(ScreenShell, { screenId: id, segmentId: segment }, pattern) : pattern)
}

test('a screen built only from UI kit components passes the registry checks', () => {
  const screen = mount(ScreenShell, {
    props: { screenId: 'map.place-detail', screenIds: 'map.city  map.place map.place-detail' },
    slots: {
      header: () => h('h1', 'Maple Street'),
      default: () =>
        h(PxPattern, null, () => [
          h(PxPatternBlock, { name: 'hero' }, () => h(PxHero, { title: 'Corner market', mark: 'store' })),
          h(PxPatternBlock, { name: 'related' }, () =>
            h(PxSection, { title: 'Here now' }, () => [
              h(PxListGroup, null, () => h(PxListItem, { title: 'Finn', clickable: true })),
              h(PxCallout, { text: 'Closes at eight.' }),
            ]),
          ),
        ]),
    },
  })
  expect(screen.attributes()).toMatchObject({
    'data-screen-id': 'map.place-detail',
    'data-screen-chrome': 'persistent',
    'data-screen-pattern': 'detail',
  })
  expect(
    screen.findAll('[data-pattern="detail"] > [data-block]').map((block) => block.attributes('data-block')),
  ).toEqual(['hero', 'related'])
})

test('the layout pattern of a screen changes with its segment', async () => {
  const screen = mount(ScreenShell, {
    props: { screenId: 'surface.role', segmentId: 'self' },
    slots: { default: () => h(PxPattern) },
  })
  expect(screen.find('[data-pattern]').attributes('data-pattern')).toBe('article')
  await screen.setProps({ segmentId: 'changes' })
  expect(screen.find('[data-pattern]').attributes('data-pattern')).toBe('timeline')
})

test.each<[string, Screen, string]>([
  [
    'a pattern that differs from the one registered for its screen',
    { id: 'surface.role', segment: 'self', kind: 'dashboard' },
    '屏幕 surface.role 需要 Pattern article，实际为 dashboard',
  ],
  ['a pattern that is outside a screen and has no kind', {}, '脱离 ScreenShell 使用 PxPattern 时必须声明 kind'],
  [
    'a block that the pattern does not allow',
    { kind: 'form', blocks: ['fields', 'composer'] },
    'Pattern form 不允许区块 composer',
  ],
  ['an unknown screen id', { id: 'surface.moon' }, '未知玩家屏幕: surface.moon'],
])('rendering throws an error for %s', (_, screen, message) => {
  expect(() => show(screen)).toThrow(message)
})

test('two patterns in one screen throw an error, as does a block outside a pattern', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const nested = h(ScreenShell, { screenId: 'surface.recap' }, () => h(PxPattern, null, () => h(PxPattern)))
  expect(() => mount(() => nested)).toThrow('屏幕 surface.recap 只允许一个 PxPattern')
  expect(() => mount(PxPatternBlock, { props: { name: 'hero' } })).toThrow('PxPatternBlock 必须位于 PxPattern 内')
})

test('the scroll position of a screen can be read and set', () => {
  const screen = mount(ScreenShell, { props: { screenId: 'surface.recap' } })
  expect(screen.vm.getScrollTop()).toBe(0)
  screen.vm.setScrollTop(120)
  expect(screen.vm.getScrollTop()).toBe(120)
})
