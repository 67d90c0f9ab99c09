import { reportDisplayGap } from '@/app/labels/display-gaps'
import { businessKindIconMap, ICON_ALIASES, ICON_GLYPHS, ICON_REGISTRY } from './icon-table'

/** For icons with an unknown name. A plain symbol is shown in either case, but only `error` also reports the name. */
export type IconFallback = 'error' | 'category'
type IconResolution = { kind: 'image'; name: string; src: string } | { kind: 'symbol'; name: string; glyph: string }

/** Path → data URL. Some 150 small pictures are part of the code, so that icons need no requests. */
export const iconAssetSources: Readonly<Record<string, string>> = import.meta.glob<string>(
  '../assets/{icons,dock,items}/*.png',
  { eager: true, query: '?inline', import: 'default' },
)

/** The pictures of items, by name: `itemImage.sea_bass`. */
export const itemImage: Readonly<Record<string, string>> = Object.freeze(
  Object.fromEntries(
    Object.entries(iconAssetSources)
      .filter(([path]) => path.startsWith('../assets/items/'))
      .map(([path, src]) => [path.slice('../assets/items/'.length, -'.png'.length), src]),
  ),
)

/** Removes the characters that ask for an emoji's coloured or plain form, since both forms mean the same icon. */
const stripVariationSelectors = (text: string): string => text.replace(/[\uFE0E\uFE0F]/g, '')

export function isKnownIcon(value: unknown): value is string {
  if (typeof value !== 'string') return false
  const key = stripVariationSelectors(value)
  return ICON_REGISTRY.has(key) || ICON_ALIASES.has(key) || ICON_GLYPHS.has(key)
}

export function resolveIcon(name: string, { fallback = 'error' }: { fallback?: IconFallback } = {}): IconResolution {
  const asked = stripVariationSelectors(name)
  const key = ICON_ALIASES.get(asked) ?? asked
  const path = ICON_REGISTRY.get(key)
  if (path) {
    const src = iconAssetSources[path]
    if (!src) throw new Error(`UI icon asset missing: ${key}`)
    return { kind: 'image', name: key, src }
  }
  const glyph = ICON_GLYPHS.get(key)
  if (glyph) return { kind: 'symbol', name: key, glyph }
  if (fallback === 'error') reportDisplayGap('ui-icon', name)
  return { kind: 'symbol', name: 'category', glyph: '◇' }
}

export function businessKindIcon(kind: string): string {
  if (Object.hasOwn(businessKindIconMap, kind)) return businessKindIconMap[kind]!
  reportDisplayGap('business-kind-icon', kind)
  return 'store'
}
