/*
 * Derives the card album summary from the phone_gacha rules and the resident's backpack,
 * recomputing as the stores change. Without a resident, the backpack counts as empty.
 */
import { computed } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import { useGameStore } from '@/game/core/stores/game-store'
import { summarizeGachaAlbum } from '@/game/shared/cards/album'

export function useAlbum() {
  const [game, config] = [useGameStore(), useConfigStore()]
  return computed(() => {
    const rules = config.config?.phone_gacha
    // This throws when the computed value is read, not when useAlbum is called, so read it only
    // once the config has arrived.
    if (!rules) throw new Error('配置缺少 phone_gacha')
    return summarizeGachaAlbum(rules, game.role?.package.items ?? [], config.ownedItem)
  })
}
