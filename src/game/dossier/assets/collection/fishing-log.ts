/** Everything that can be caught, and how often the resident has caught it. */
import { computed } from 'vue'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import { useConfigStore } from '@/game/core/stores/config-store'
import type { GameConfig } from '@/game/core/stores/game-config'
import { useGameStore } from '@/game/core/stores/game-store'
import type { RoleDetails } from '@/game/core/world/role-details'

/**
 * fishName takes these two functions out of the object, so an implementation must not depend on
 * "this".
 */
interface ItemNames {
  hasItem(templateId: string): boolean
  itemName(templateId: string): string
}

/**
 * One entry exists for each catalogue record, caught or not. An uncaught fish has a count and a
 * weight of 0.
 */
export interface FishingLogEntry {
  templateId: string
  rarity: string
  name: string
  count: number
  maxWeightKg: number
}

interface FishingLogSummary {
  entries: FishingLogEntry[] // in the catalogue's order
  totalKinds: number
  caughtKinds: number
  total: number // the number of all catches
  unlocked: boolean // whether anything has been caught
}

/**
 * Object.hasOwn keeps inherited keys such as "toString" from passing as items. itemName alone
 * falls back to the id, so a caller that wants to notice a missing name must ask hasItem first.
 */
export const namesIn = (items: Readonly<Record<string, { name: string }>>): ItemNames => ({
  hasItem: (templateId) => Object.hasOwn(items, templateId),
  itemName: (templateId) => items[templateId]?.name ?? templateId,
})

/**
 * A fish without a name is reported and gets a general text, so the player doesn't see a raw
 * template id.
 */
function fishName(templateId: string, { hasItem, itemName }: ItemNames): string {
  if (hasItem(templateId)) return itemName(templateId)
  reportDisplayGap('fishing.catalog_template', templateId)
  return translate('dossier.role.fish_unknown')
}

/**
 * Accepts null for config and role, so it can run before either has arrived.
 */
export function summarizeFishingLog(
  config: Pick<GameConfig, 'fishing_catalog'> | null,
  role: Pick<RoleDetails, 'fishing_log' | 'fishing_max_weight_kg'> | null,
  names: ItemNames,
): FishingLogSummary {
  // The catalogue drives the list. Whatever the resident's log holds beyond it appears neither in
  // the entries nor in the totals below.
  const entries = (config?.fishing_catalog ?? []).map(({ template_id: templateId, rarity }) => ({
    templateId,
    rarity,
    name: fishName(templateId, names),
    count: role?.fishing_log?.[templateId] ?? 0,
    maxWeightKg: role?.fishing_max_weight_kg?.[templateId] ?? 0,
  }))
  // Counts kinds, whereas the total below adds up catches: with counts 3, 0 and 1 there are 2
  // kinds and 4 catches.
  const caughtKinds = entries.filter(({ count }) => count > 0).length
  const total = entries.reduce((sum, { count }) => sum + count, 0)
  return { entries, totalKinds: entries.length, caughtKinds, total, unlocked: caughtKinds > 0 }
}

export function useFishingLog() {
  const [game, config] = [useGameStore(), useConfigStore()]
  return computed(() => summarizeFishingLog(config.config, game.role, namesIn(config.items)))
}

/**
 * The message's "total" is the number of kinds, and its "count" is the number of catches. Swapping
 * them would still compile, as both are numbers.
 */
export const fishingProgressText = ({ caughtKinds, totalKinds, total }: FishingLogSummary): string =>
  translate('dossier.role.fishing_progress', { caught: caughtKinds, total: totalKinds, count: total })
