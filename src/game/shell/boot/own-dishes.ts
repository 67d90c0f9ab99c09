import { onUnmounted, watch } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import { useGameStore } from '@/game/core/stores/game-store'

/** The resident's own dishes and drinks are looked up before anything draws them. */
export function lookUpOwnDishes(): void {
  const [game, config] = [useGameStore(), useConfigStore()]
  const templateIds = () => game.role?.package.items?.map((item) => item.template_id) ?? []
  watch(() => game.currentRoleId, config.setItemCatalogRole, { immediate: true, flush: 'sync' })
  watch(
    [() => game.currentRoleId, () => templateIds().join('\n')],
    ([id]) => id && config.refreshItemCatalog(id, templateIds()),
    { immediate: true }, // not in the middle of a landing, when the old half of the world may be what cannot be read
  )
  onUnmounted(() => config.setItemCatalogRole(null))
}
