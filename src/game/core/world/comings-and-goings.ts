/** What visual packets change in the world copy: who appears, where everybody ends up, and who is gone. */
import type { VisualState } from '../playback/beats'
import type { ActorIntro, CommitState, RoleIntro } from '../playback/packets'
import { readablePresence } from './broken-records'
import type { ActorState, RolePresence } from './records'
import type { WorldCopy } from './world-copy'

/** The outcome of a packet for one actor. The world copy gets it even if the packet could not be drawn. */
export interface VisualDelta {
  actorId: string
  endState: VisualState | null
  commitState: CommitState | null
  exit: boolean
}

type SentIntro = RoleIntro & { active_events?: unknown; process?: unknown } // fields that nothing reads, dropped below

/**
 * Adds residents to the world copy. Known ones get the new name, titles and look, but keep their location and pose:
 * `commitVisualDeltas` changes these after the animation.
 */
export function introduceRoles(world: WorldCopy, intros: Record<string, SentIntro>): void {
  const presences = { ...world.presences }
  for (const [id, intro] of Object.entries(intros)) {
    if (intro.role_id !== id) throw new Error(`[worldSnapshotState] role intro key 与 role_id 不一致: ${id}`)
    const { role_id: _, active_events: __, process: ___, ...presence } = intro
    const known = presences[id]
    const { location, visual_state, scene = null } = known ?? presence
    const introduced = { ...known, ...presence, location, visual_state, scene }
    if (readablePresence(id, introduced)) presences[id] = introduced
  }
  world.presences = presences
}

export function introduceActors(world: WorldCopy, intros: Record<string, ActorIntro>): void {
  const actors = { ...world.actors }
  for (const [id, intro] of Object.entries(intros)) {
    if (intro.actor_id !== id) throw new Error(`[worldSnapshotState] actor intro key 与 actor_id 不一致: ${id}`)
    const { place_id, visual_state } = actors[id] ?? intro
    actors[id] = { ...intro, place_id, visual_state }
  }
  world.actors = actors
}

/** Applies the deltas to the world copy. Returns the residents who are no longer in the viewer's scene. */
export function commitVisualDeltas(world: WorldCopy, deltas: VisualDelta[], viewerId: string | null): string[] {
  const before = world.presences
  let { presences, actors } = world // replaced only if they change, because Vue updates everything that reads them
  const viewerScene = () => (viewerId && presences[viewerId]?.scene) || null
  const sceneBefore = viewerScene()
  const commitScenes = new Map<string, string>()
  const gone = new Set<string>()

  const remove = (id: string) => {
    if (before[id]) gone.add(id)
    presences = without(presences, id)
    actors = without(actors, id)
  }

  for (const { actorId, endState, commitState, exit } of deltas) {
    if (commitState?.scene) commitScenes.set(actorId, commitState.scene)
    if (exit) {
      if (actorId !== viewerId) remove(actorId)
      continue
    }
    if (!endState && !commitState) continue
    const presence = presences[actorId]
    if (presence) presences = { ...presences, [actorId]: committedPresence(presence, endState, commitState) }
    const actor = actors[actorId]
    if (actor) actors = { ...actors, [actorId]: committedActor(actor, endState, commitState) }
  }

  const scene = viewerScene() ?? sceneBefore
  const moved = scene !== sceneBefore
  const checked = moved ? [...Object.keys(presences), ...Object.keys(actors)] : deltas.map(({ actorId }) => actorId)
  for (const id of checked) {
    const presence = presences[id]
    if (id === viewerId || (!presence && !actors[id])) continue
    // Only residents have a stored scene. Other actors are where the packet says, or else where the viewer was before.
    const whereabouts = presence ? (presence.scene ?? null) : (commitScenes.get(id) ?? sceneBefore)
    if (whereabouts !== scene) remove(id)
  }
  world.presences = presences
  world.actors = actors
  return [...gone]
}

const committedPresence = (known: RolePresence, end: VisualState | null, commit: CommitState | null): RolePresence => ({
  ...known,
  visual_state: end ?? known.visual_state,
  location: commit?.location ?? known.location,
  scene: commit?.scene ?? known.scene,
})

const committedActor = (known: ActorState, end: VisualState | null, commit: CommitState | null): ActorState => ({
  ...known,
  visual_state: end ?? known.visual_state,
  place_id: commit?.place_id ?? known.place_id,
})

function without<Value>(byId: Record<string, Value>, id: string): Record<string, Value> {
  const { [id]: gone, ...others } = byId
  return gone === undefined ? byId : others
}
