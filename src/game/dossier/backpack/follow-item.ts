import type { ItemPresentation } from '@/game/core/stores/item-presentation'

/** Finds the open item, even after its `presentation_id` has changed. That happens when its count or wear changes. */
export function followItem(
  items: readonly ItemPresentation[],
  presentationId: string,
  lastShown: ItemPresentation | null,
): ItemPresentation | null {
  const same = items.find(({ presentation_id }) => presentation_id === presentationId)
  if (same || !lastShown) return same ?? null
  const alike = items.filter((item) =>
    lastShown.instance_id
      ? item.instance_id === lastShown.instance_id
      : item.template_id === lastShown.template_id && item.quality === lastShown.quality,
  )
  return (alike.length === 1 && alike[0]) || null
}
