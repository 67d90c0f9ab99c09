/** Decides whose names are shown: the player's resident first, then those who matter most to it. */
import { isPet } from '../actor/animation-keys'
import type { SceneActor } from '../actor/scene-actor'
import type { BaseScene } from '../scenes/base-scene'

const maxNameLabels = 6

export const hasName = (actor: SceneActor): boolean => !isPet(actor)

export function pickLabelled(
  viewerId: string | null,
  priorityIds: readonly string[],
  hasLabel: (actorId: string) => boolean,
): Set<string> {
  const wanted = new Set(viewerId ? [viewerId, ...priorityIds] : priorityIds)
  return new Set([...wanted].filter(hasLabel).slice(0, maxNameLabels))
}

/** Shows the names of the actors that `pickLabelled` chooses, and hides all others. Returns the chosen actors. */
export function showNames(scene: BaseScene): SceneActor[] {
  const { world } = scene.deps
  const labelled = new Map(scene.actors().flatMap((actor) => (actor.nameLabel ? [[actor.actorId, actor]] : [])))
  const picked = pickLabelled(world.currentRoleId, world.nameLabelPriorityRoleIds, (id) => labelled.has(id))
  for (const [id, actor] of labelled) {
    const isShown = picked.has(id)
    if (actor.nameLabel?.visible === isShown && (actor.titleLabel?.visible ?? isShown) === isShown) continue
    actor.nameLabel?.setVisible(isShown)
    actor.titleLabel?.setVisible(isShown)
    actor.nameLabelStackShift = null
    actor.updateDecorations()
  }
  return [...picked].flatMap((id) => labelled.get(id) ?? [])
}
