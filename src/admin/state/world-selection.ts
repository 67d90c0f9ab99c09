/** The world that the console shows: the one in the address, else the last selected one, else the first in the list. */
import { type Ref, computed, watch } from 'vue'
import { type RouteLocationAsRelativeGeneric, useRoute, useRouter } from 'vue-router'
import { useAdminWorlds } from './shared-state'

export function useAdminWorldSelection() {
  const route = useRoute()
  const router = useRouter()
  const { worlds, worldsLoaded, worldsError, lastWorldId } = useAdminWorlds()

  const asked = computed(() => (typeof route.query.world === 'string' && route.query.world) || null)

  const worldOf = (id: string | null) => worlds.value.find(({ world_id }) => world_id === id)
  const selectedWorld = computed(() => {
    const found = asked.value ? worldOf(asked.value) : (worldOf(lastWorldId.value) ?? worlds.value[0])
    return found ?? null
  })
  const worldId = computed(() => selectedWorld.value?.world_id ?? null)
  // Also remembers the first world in the list, because another world may be the first after the next refresh.
  watch([asked, worldId], ([id, shown]) => (lastWorldId.value = id ?? shown ?? lastWorldId.value), { immediate: true })

  return {
    selectedWorld,
    worldId,
    /** The id in the address, if the loaded list has no such world. */
    missingWorldId: computed(() => (worldsLoaded.value && !worldsError.value && !worldId.value ? asked.value : null)),
    selectWorld: (world: string) => router.replace({ query: { world } }),
    withWorld: (location: RouteLocationAsRelativeGeneric): RouteLocationAsRelativeGeneric =>
      worldId.value ? { ...location, query: { world: worldId.value } } : location,
  }
}

export function watchAdminWorld(worldId: Readonly<Ref<string | null>>, callback: (worldId: string) => unknown): void {
  watch(worldId, (id) => id && void callback(id), { immediate: true })
}
