import type { ItemTemplate } from '@/game/core/stores/game-config'
import type { Appearance } from '@/game/core/world/records'

/** The appearance with the garment put on. Null if the garment has no look of its own. */
export function tryOn(
  appearance: Appearance | null | undefined,
  garment: Pick<ItemTemplate, 'extra_attributes'> | undefined,
): Appearance | null {
  const { outfit_style, outfit_variant } = garment?.extra_attributes ?? {}
  return appearance && outfit_style && outfit_variant ? { ...appearance, outfit_style, outfit_variant } : null
}
