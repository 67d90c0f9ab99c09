/**
 * Limits how many residents a scene shows. First come the player's resident, those who interact with it, and its
 * contacts; then those already shown.
 */
import type { DisplayCap } from '@/game/core/playback/stage'

interface DisplayCapOptions {
  getCurrentRoleId(): string | null
  getPriorityRoleIds(): readonly string[]
  limit?: number
}

export interface SceneDisplayCap extends DisplayCap {
  select(sceneKey: string, candidates: string[], alreadyOnScene: string[]): ReadonlySet<string>
  reset(): void
}

const displayCapLimit = 100

const emptyFor = (sceneKey: string | null) => ({
  sceneKey,
  admitted: new Set<string>(),
  capped: new Set<string>(),
  pinned: new Set<string>(),
})

export function createDisplayCap(options: DisplayCapOptions): SceneDisplayCap {
  const { limit = displayCapLimit } = options
  let held = emptyFor(null)

  // Only one scene is remembered. A call with another key discards the admitted, capped and pinned
  // residents of the previous one.
  const on = (sceneKey: string) => (held.sceneKey === sceneKey ? held : (held = emptyFor(sceneKey)))
  const favourites = () => [options.getCurrentRoleId() ?? '', ...held.pinned, ...options.getPriorityRoleIds()]

  function admit(sceneKey: string, roleId: string): boolean {
    const { admitted, capped } = on(sceneKey)
    // Favourites get in even when the scene is full, so `admitted` can grow past the limit until
    // the next `select` cuts it back.
    if (admitted.has(roleId) || admitted.size < limit || favourites().includes(roleId)) {
      admitted.add(roleId)
      capped.delete(roleId)
      return true
    }
    capped.add(roleId)
    return false
  }

  return {
    select(sceneKey, candidates, alreadyOnScene) {
      const { admitted } = on(sceneKey)
      const pool = new Set([...candidates, ...alreadyOnScene])
      // Taken from the old `admitted` set, before it is replaced below.
      const before = [...pool].filter((id) => admitted.has(id))
      // A set keeps the first position of an id, so each resident counts at its best rank.
      // Filtering by `pool` then drops favourites who aren't here, before they can take a slot.
      const ranked = [...new Set([...favourites(), ...before, ...alreadyOnScene, ...pool])].filter((id) => pool.has(id))
      held.admitted = new Set(ranked.slice(0, limit))
      held.capped = new Set(ranked.slice(limit))
      // This is the live set, not a copy: a later `admit` for the same scene adds to it.
      return held.admitted
    },
    admit,
    pin(sceneKey, roleId) {
      on(sceneKey).pinned.add(roleId)
      admit(sceneKey, roleId)
    },
    // Answers for the remembered scene only; an id that was never refused there isn't capped.
    isCapped: (roleId) => held.capped.has(roleId),
    reset() {
      held = emptyFor(null)
    },
  }
}
