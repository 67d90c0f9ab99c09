/*
 * Works out how much of the card album a player owns. A pure function combines the card sets with
 * the package's items, and `useAlbum` feeds it from the stores as a computed value. All figures
 * come from one map of copies per card, filled before anything reads it.
 */
import { computed } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import type { GachaConfig } from '@/game/core/stores/game-config'
import { useGameStore } from '@/game/core/stores/game-store'
import type { PackageItem } from '@/game/core/world/records'

export type CardSet = GachaConfig['card_sets'][number]
export type AlbumCard = CardSet['cards'][number]

interface GachaAlbumSummary {
  sets: (CardSet & { owned: number; total: number })[]
  ownedCount(card: Pick<AlbumCard, 'template_id'>): number
  ownedUnique: number
  totalCards: number
  duplicateCount: number // copies beyond the first of each card
}

export function summarizeGachaAlbum(
  { card_sets }: Pick<GachaConfig, 'card_sets'>,
  items: readonly Pick<PackageItem, 'template_id' | 'quantity'>[],
  getItem: (templateId: string) => { item_type: string },
): GachaAlbumSummary {
  const cards = card_sets.flatMap((set) => set.cards)
  // Each album card starts at 0, so the map also tells which items belong to the album: for
  // others, `get` gives undefined.
  const copies = new Map(cards.map(({ template_id }) => [template_id, 0]))
  for (const { template_id: id, quantity } of items) {
    // Items that aren't in the album are skipped without a call of `getItem`, which reports an unknown item.
    const held = copies.get(id)
    // A stack without a quantity counts as one copy, and several stacks of a card add up.
    if (held !== undefined && getItem(id).item_type === 'card') copies.set(id, held + (quantity ?? 1))
  }

  const ownedCount: GachaAlbumSummary['ownedCount'] = ({ template_id }) => copies.get(template_id) ?? 0
  // Counts list entries, so a card that stands in two sets counts twice in the overall figures.
  const ownedOf = (some: AlbumCard[]) => some.filter((card) => ownedCount(card) > 0).length
  return {
    sets: card_sets.map((set) => ({ ...set, owned: ownedOf(set.cards), total: set.cards.length })),
    ownedCount,
    ownedUnique: ownedOf(cards),
    totalCards: cards.length,
    duplicateCount: cards.reduce((sum, card) => sum + Math.max(0, ownedCount(card) - 1), 0),
  }
}

/**
 * Before a role is loaded, the package counts as empty and the album shows nothing owned. A
 * configuration without the card rules throws when the value is read, not when this is called.
 */
export function useAlbum() {
  const [game, config] = [useGameStore(), useConfigStore()]
  return computed(() => {
    const rules = config.config?.phone_gacha
    if (!rules) throw new Error('配置缺少 phone_gacha')
    return summarizeGachaAlbum(rules, game.role?.package.items ?? [], config.ownedItem)
  })
}
