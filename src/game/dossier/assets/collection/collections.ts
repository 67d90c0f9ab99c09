/** The collections that follow from the live world alone. */
import { computed } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import { useGameStore } from '@/game/core/stores/game-store'
import { summarizeGachaAlbum } from '@/game/shared/cards/album'
import { namesIn, summarizeFishingLog } from './fishing-log'

/**
 * A missing resident counts as an empty backpack, but missing rules are an error. The error is
 * thrown when the value is read, not when this function is called.
 */
export function useAlbum() {
  const [game, config] = [useGameStore(), useConfigStore()]
  return computed(() => {
    const rules = config.config?.phone_gacha
    if (!rules) throw new Error('配置缺少 phone_gacha')
    return summarizeGachaAlbum(rules, game.role?.package.items ?? [], config.ownedItem)
  })
}

/**
 * Both a missing config and a missing resident are accepted here: the first gives an empty list,
 * the second gives zero for each catalogued fish.
 */
export function useFishingLog() {
  const [game, config] = [useGameStore(), useConfigStore()]
  return computed(() => summarizeFishingLog(config.config, game.role, namesIn(config.items)))
}
