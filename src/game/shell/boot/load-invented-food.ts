import { onUnmounted, watch } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import { useGameStore } from '@/game/core/stores/game-store'

/** Residents can invent dishes and drinks. This loads the names and descriptions of those in the resident's bag. */
export function loadInventedFood(): void {
  const [game, config] = [useGameStore(), useConfigStore()]
  const templateIds = () => game.role?.package.items?.map((item) => item.template_id) ?? []
  watch(() => game.currentRoleId, config.setItemCatalogRole, { immediate: true, flush: 'sync' })
  watch(
    [() => game.currentRoleId, () => templateIds().join('\n')],
    ([id]) => id && config.refreshItemCatalog(id, templateIds()),
    { immediate: true },
  )
  onUnmounted(() => config.setItemCatalogRole(null))
}
