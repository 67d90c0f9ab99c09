/** Which world the console looks at. That stands in the address and nowhere else, so a link keeps it. */
import { type Ref, computed, watch } from 'vue'
import { type RouteLocationAsRelativeGeneric, useRoute, useRouter } from 'vue-router'
import { useAdminWorlds } from './shared-state'

export function useAdminWorldSelection() {
  const route = useRoute()
  const router = useRouter()
  const { worlds, worldsLoaded, worldsError } = useAdminWorlds()

  const asked = computed(() => (typeof route.query.world === 'string' && route.query.world) || null)
  const selectedWorld = computed(
    () => worlds.value.find((world) => asked.value === null || world.world_id === asked.value) ?? null,
  )
  const worldId = computed(() => selectedWorld.value?.world_id ?? null)

  return {
    selectedWorld,
    worldId,
    /** Only a list that was read can say that a world is not there. */
    missingWorldId: computed(() => (worldsLoaded.value && !worldsError.value && !worldId.value ? asked.value : null)),
    selectWorld: (world: string) => router.replace({ query: { world } }),
    withWorld: (location: RouteLocationAsRelativeGeneric): RouteLocationAsRelativeGeneric =>
      worldId.value ? { ...location, query: { world: worldId.value } } : location,
  }
}

/** Calls back at once and on every change, whenever there is a world. */
export function watchAdminWorld(worldId: Readonly<Ref<string | null>>, callback: (worldId: string) => unknown): void {
  watch(worldId, (id) => id && void callback(id), { immediate: true })
}
