import type { ItemTemplate } from '@/game/core/stores/game-config'
import type { Appearance } from '@/game/core/world/records'

export function tryOn(
  appearance: Appearance | null | undefined,
  garment: Pick<ItemTemplate, 'extra_attributes'> | undefined,
): Appearance | null {
  const { outfit_style, outfit_variant } = garment?.extra_attributes ?? {}
  return appearance && outfit_style && outfit_variant ? { ...appearance, outfit_style, outfit_variant } : null
}
