import type { ItemTemplate } from '@/game/core/stores/game-config'
import type { Appearance } from '@/game/core/world/records'

/** How somebody looks in a garment; null for one that has no look of its own. */
export function tryOn(
  appearance: Appearance | null | undefined,
  garment: Pick<ItemTemplate, 'extra_attributes'> | undefined,
): Appearance | null {
  const { outfit_style, outfit_variant } = garment?.extra_attributes ?? {}
  return appearance && outfit_style && outfit_variant ? { ...appearance, outfit_style, outfit_variant } : null
}
