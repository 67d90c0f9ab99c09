import { writeNewer } from '../stream/newest-wins'
import type { StreamCursor } from '../stream/protocol'
import type { FarmState } from './records'
import { isFarmScene } from './scene-registry'
import type { WorldCopy } from './world-copy'

/** Updates `ownFarm`. A farm that the viewer has lost arrives with another owner, or with none. */
function takeOwnFarm(world: WorldCopy, farm: FarmState, viewerId: string | null): void {
  if (farm.owner_role_id && farm.owner_role_id === viewerId) world.ownFarm = farm
  else if (world.ownFarm?.farm_place_id === farm.farm_place_id) world.ownFarm = null
}

/** Throws if a farm scene has arrived without its farm, or any other scene with a farm. */
export function checkSceneFarm(payload: string, scene: string | null, farm: FarmState | null | undefined): void {
  if (!scene) {
    if (farm) throw new Error(`${payload} 缺少 scene 却携带 scene_farm_state`)
  } else if (!isFarmScene(scene)) {
    if (farm) throw new Error(`${payload} 的非农场 scene 不应携带 scene_farm_state: ${scene}`)
  } else if (!farm) {
    throw new Error(`${payload} 的农场 scene 缺少 scene_farm_state: ${scene}`)
  } else if (farm.farm_place_id !== scene) {
    throw new Error(`${payload} 的 scene_farm_state 归属错误: scene=${scene}, farm=${farm.farm_place_id}`)
  }
}

/** Stores the farm of a scene snapshot. Deletes other farms, except the viewer's and those with newer updates. */
export function landSceneFarm(
  world: WorldCopy,
  farm: FarmState | null,
  cursor: StreamCursor,
  viewerId: string | null,
): void {
  if (farm && writeNewer(world.farms, farm.farm_place_id, farm, cursor)) takeOwnFarm(world, farm, viewerId)
  world.sceneFarm = farm && (world.farms.get(farm.farm_place_id)?.value ?? null)
  for (const [id, held] of world.farms) {
    const isShown = id === farm?.farm_place_id || id === world.ownFarm?.farm_place_id
    if (!isShown && held.cursor.epoch === cursor.epoch && held.cursor.seq <= cursor.seq) world.farms.delete(id)
  }
}

export function landFarm(
  world: WorldCopy,
  id: string,
  farm: FarmState | null,
  cursor: StreamCursor,
  viewerId: string | null,
): void {
  if (farm && farm.farm_place_id !== id) throw new Error('farm update key 与 payload 不匹配')
  if (!writeNewer(world.farms, id, farm, cursor)) return
  if (farm) takeOwnFarm(world, farm, viewerId)
  else if (world.ownFarm?.farm_place_id === id) world.ownFarm = null
  const shown = farm ? viewerId && world.presences[viewerId]?.scene : world.sceneFarm?.farm_place_id
  if (shown === id) world.sceneFarm = farm
}
