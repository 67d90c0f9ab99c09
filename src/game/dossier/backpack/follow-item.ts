import type { ItemPresentation } from '@/game/core/stores/item-presentation'

/**
 * The item that is open. Its id changes with its count and its wear, so once the id matches nothing, the item last
 * shown is looked for by what stays: its own id if it has one, else its kind and quality if these name only one.
 */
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
