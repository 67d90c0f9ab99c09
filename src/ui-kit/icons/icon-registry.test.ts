import { expect, test, vi } from 'vitest'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { businessKindIcon, iconAssetSources, isKnownIcon, itemImage, resolveIcon } from './icon-registry'
import { ICON_ALIASES, ICON_GLYPHS, ICON_REGISTRY } from './icon-table'

vi.mock('@/app/labels/display-gaps', () => ({ reportDisplayGap: vi.fn() }))

test('the icon tables are consistent, and every icon has an image', () => {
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
])('the icon name %s resolves to the image "%s"', (name, icon) => {
  expect(resolveIcon(name)).toMatchObject({ kind: 'image', name: icon })
})

test.each([
  ['close', '×'],
  ['✕', '×'],
  ['-', '−'],
])('the icon name %s resolves to the text symbol %s', (name, glyph) => {
  expect(resolveIcon(name)).toMatchObject({ kind: 'symbol', glyph })
})

test('an unknown icon name shows a neutral symbol and is reported, unless a fallback is given', () => {
  expect(resolveIcon('🦄', { fallback: 'category' })).toMatchObject({ glyph: '◇' })
  expect(reportDisplayGap).not.toHaveBeenCalled()
  expect(resolveIcon('🦄')).toMatchObject({ glyph: '◇' })
  expect(reportDisplayGap).toHaveBeenCalledExactlyOnceWith('ui-icon', '🦄')
})

test('isKnownIcon accepts icon names and emoji that have an icon, and nothing else', () => {
  expect(['back', '☀', '☀\uFE0F', 'inventory'].every(isKnownIcon)).toBe(true)
  expect([7, '🦄', 'constructor', null].some(isKnownIcon)).toBe(false)
})

test('a business kind without an icon is reported and gets the store icon', () => {
  expect(businessKindIcon('furniture_workshop')).toBe('farm_building')
  expect(businessKindIcon('toString')).toBe('store')
  expect(reportDisplayGap).toHaveBeenCalledWith('business-kind-icon', 'toString')
})
