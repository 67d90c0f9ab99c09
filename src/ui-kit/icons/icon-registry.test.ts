import { expect, test, vi } from 'vitest'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { businessKindIcon, iconAssetSources, isKnownIcon, itemImage, resolveIcon } from './icon-registry'
import { ICON_ALIASES, ICON_GLYPHS, ICON_REGISTRY } from './icon-table'

vi.mock('@/app/labels/display-gaps', () => ({ reportDisplayGap: vi.fn() }))

test('the tables fit together and every icon has its picture', () => {
  expect([...ICON_REGISTRY.values()].filter((path) => !iconAssetSources[path]?.startsWith('data:image/png'))).toEqual(
    [],
  )
  expect([...ICON_ALIASES].filter(([key, target]) => !ICON_REGISTRY.has(target) || ICON_REGISTRY.has(key))).toEqual([])
  expect([...ICON_ALIASES.keys()].filter((key) => ICON_GLYPHS.has(key))).toEqual([])
  expect(Object.keys(itemImage)).toHaveLength(37)
})

test.each([
  ['jobs', 'jobs'],
  ['work', 'jobs'],
  ['💼', 'jobs'],
  ['❤\uFE0F', 'heart'],
  ['♡', 'heart'],
  ['🧑\u200D🍳', 'chef'],
])('%s shows the picture %s', (name, icon) => {
  expect(resolveIcon(name)).toMatchObject({ kind: 'image', name: icon })
})

test.each([
  ['close', '×'],
  ['✕', '×'],
  ['-', '−'],
])('%s is written as %s', (name, glyph) => {
  expect(resolveIcon(name)).toMatchObject({ kind: 'symbol', glyph })
})

test('an unknown name shows a neutral mark and is reported, unless it was expected', () => {
  expect(resolveIcon('🦄', { fallback: 'category' })).toMatchObject({ glyph: '◇' })
  expect(reportDisplayGap).not.toHaveBeenCalled()
  expect(resolveIcon('🦄')).toMatchObject({ glyph: '◇' })
  expect(reportDisplayGap).toHaveBeenCalledExactlyOnceWith('ui-icon', '🦄')
})

test('known icons', () => {
  expect(['back', '☀', '☀\uFE0F', 'inventory'].every(isKnownIcon)).toBe(true)
  expect([7, '🦄', 'constructor', null].some(isKnownIcon)).toBe(false)
})

test('a kind of business without an icon is reported and gets a store', () => {
  expect(businessKindIcon('furniture_workshop')).toBe('farm_building')
  expect(businessKindIcon('toString')).toBe('store')
  expect(reportDisplayGap).toHaveBeenCalledWith('business-kind-icon', 'toString')
})
