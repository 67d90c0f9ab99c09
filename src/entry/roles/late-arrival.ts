/** A player may go back while the city is still making their resident, and must not end up with two of them. */
import { watch } from 'vue'
import { useWorldStore } from '../worlds/world-store'

/** For screens that were opened before the resident was there. */
export function onLateArrival(worldId: string, greet: () => void): void {
  const store = useWorldStore()
  watch(
    () => store.worlds.find((world) => world.world_id === worldId),
    (world, before) => {
      if (before && world?.operate_role_ids?.some((id) => !before.operate_role_ids?.includes(id))) greet()
    },
  )
}
