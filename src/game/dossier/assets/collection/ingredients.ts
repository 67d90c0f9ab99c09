import { translate } from '@/app/messages/catalogue'

export type Stock = ReadonlyMap<string, number> // item template → how many are in the backpack

export function stockByTemplate(items: readonly { template_id?: string | null; quantity?: number }[]): Stock {
  const stock = new Map<string, number>()
  for (const { template_id, quantity = 1 } of items)
    if (template_id) stock.set(template_id, (stock.get(template_id) ?? 0) + quantity)
  return stock
}

/** An ingredient as text, for example "Egg×2 (own 5)". */
export function ingredientLine(
  { template_id, name, quantity }: { template_id: string; name: string; quantity: number },
  stock: Stock,
): string {
  const owned = stock.get(template_id) ?? 0
  return `${name}×${quantity}${owned > 0 ? translate('dossier.skill.ingredient_stock', { n: owned }) : ''}`
}
