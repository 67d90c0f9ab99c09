import { setInvisibleRoles } from '@/game/core/stores/game/health-counters'
import type { LiveCanvas } from '../live-canvas'

const LOOK_EVERY_MS = 5000

type Watched = Pick<LiveCanvas, 'getActiveScene' | 'registry' | 'runtime' | 'source'>

/** Tells the health display who is missing from the scene, but only after two checks: they may still be loading. */
export function watchForUnseenPeople({ getActiveScene, registry, runtime, source }: Watched): () => void {
  let missingBefore: string[] = []

  function look(): void {
    const scene = getActiveScene()
    const expected = scene ? runtime.roleRuntime.getSceneRoleIds(scene.mapKey) : []
    const missing = expected.filter((id) => !registry.get(id)?.scene)
    const unseen = missing.filter((id) => missingBefore.includes(id))
    setInvisibleRoles(unseen.map((id) => source.allRolePresences[id]?.name ?? id))
    missingBefore = missing
  }

  const looking = setInterval(look, LOOK_EVERY_MS)
  return () => clearInterval(looking)
}
