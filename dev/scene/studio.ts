/** `window.studio`, by which the page's buttons, the console and browser tests control the scene. */
import type { Beat, BeatAnchor, StandingBody, VisualState } from '@/game/core/playback/beats'
import type { ActorState, Appearance, RolePresence } from '@/game/core/world/records'
import { setScenePlaceIndex } from '@/game/core/world/scene-registry'
import type { LiveCanvas } from '@/game/scene/runtime/live-canvas'
import { appearanceFromActorId } from '@/game/sprites/looks/passer-by-look'
import { createChance } from '../fault-trial/seeded-chance'
import { equippedPlaces, studioPlaces } from './places'
import { bodyAtPose } from './poses'
import { line } from './sample-beats'
import { createStudioWorld, viewerId } from './studio-world'

export type Doing = 'stand' | 'walk' | 'talk' | 'pose'
export type Studio = ReturnType<typeof createStudio>

declare global {
  interface Window {
    studio: Studio
  }
}

const NAMES = ['Amara', 'Otis', '林小满', 'Bruno', 'Rosa', '陈星', 'Freya', 'Ivo']
const LINES = [
  'On my way!',
  'The soup is on me today.',
  '今天的天气真不错，去公园走走吧。',
  'Only if I may wash up.',
  '好啊！',
]

const nextFrame = () => new Promise(requestAnimationFrame)

export function createStudio(getView: () => LiveCanvas) {
  const { world, state, source, failures, send, startOver } = createStudioWorld()
  const chance = createChance(1)
  let crowds = 0 // increasing it stops the residents that walk about
  setScenePlaceIndex(state.places)

  const place = () => source.committedScene ?? ''
  const standing = (body: StandingBody, scene = place()): VisualState => ({ scene, body })
  const atSpawn: StandingBody = { action: 'idle', at: { kind: 'spawn' } }

  function scene() {
    const active = getView().getActiveScene()
    if (!active) throw new Error('No scene is shown yet')
    return active
  }

  const presence = (id: string, name: string, body: StandingBody, at = place()): RolePresence => ({
    name,
    appearance: appearanceFromActorId(id),
    location: { place_id: at },
    scene: at,
    visual_state: standing(body, at),
    titles: [],
  })

  /** Waits until the place shows all its residents, or as many as its limit allows. */
  async function settled(): Promise<void> {
    const isThere = (id: string) => getView().registry.get(id)?.sprite || getView().runtime.displayCap.isCapped(id)
    const isSettled = () =>
      !source.justHardReset &&
      getView().getActiveScene()?.mapKey === place() &&
      Object.keys(world.presences).every(isThere)
    do await nextFrame()
    while (!isSettled() && !['failed', 'unavailable'].includes(getView().status.value))
  }

  /** A random point that can be reached from the spawn point. The sequence is the same each time the page is opened. */
  function somewhere(): BeatAnchor {
    const { pathfinder, anchors, mapWidth, mapHeight } = scene()
    const spawn = anchors.getSpawnPoint()
    for (let attempt = 0; attempt < 200; attempt++) {
      const [x, y] = [chance.below(mapWidth), chance.below(mapHeight)]
      const { ground } = pathfinder
      if (ground.hasClearance(x, y, 10, 6) && ground.isReachablePoint(spawn.x, spawn.y, x, y))
        return { kind: 'point', x, y }
    }
    return { kind: 'spawn' }
  }

  const play = (actorId: string, beats: Beat[], then?: StandingBody): Promise<void> =>
    send({
      playback: { kind: 'independent', tracks: { [actorId]: beats } },
      end_states: then && { [actorId]: standing(then) },
    })

  const walk = (actorId: string, to: BeatAnchor = somewhere()): Promise<void> =>
    play(actorId, [{ body: { action: 'walk', to_anchor: to } }], { action: 'idle', at: to })

  async function wander(actorId: string, talks: boolean): Promise<void> {
    const mine = crowds
    const goesOn = () => crowds === mine && getView().getActiveScene()
    while (goesOn()) {
      if (talks) void play(actorId, [line(actorId, LINES[chance.below(LINES.length)]!)])
      await walk(actorId)
      await nextFrame()
    }
  }

  return {
    /** Assign to `time`, `weather`, `places`, `farm` or `statuses` to change the scene. */
    state,
    /** Replace `presences` or `actors` as a whole: the scene doesn't notice changes inside them. */
    world,
    source,
    /** Messages about beats that could not be played. */
    failures,
    places: studioPlaces,
    view: getView,
    scene,
    actor: (actorId = viewerId) => getView().registry.get(actorId),
    settled,
    somewhere,
    /** Sends a packet. Resolves when it has been played or dropped. */
    send,
    /** Plays beats of one actor. `then`: the body that it has afterwards. */
    play,
    walk,
    pose: (actorId: string, body: StandingBody): Promise<void> => play(actorId, [], body),

    /** Shows the viewer alone in a place, at once, as after a new snapshot. */
    show(sceneKey: string): Promise<void> {
      crowds++
      world.presences = { [viewerId]: presence('Finn', 'Finn', atSpawn, sceneKey) }
      world.actors = {}
      startOver()
      return settled()
    },

    /** Moves the viewer to another place, with the card that the game shows between two places. */
    travel(to_scene: string): Promise<void> {
      crowds++
      return send({
        playback: {
          kind: 'independent',
          tracks: { [viewerId]: [{ beat_type: 'transition', from_scene: place(), to_scene }] },
        },
        end_states: { [viewerId]: standing(atSpawn, to_scene) },
        actor_commit_states: { [viewerId]: { scene: to_scene, location: { place_id: to_scene } } },
      })
    },

    /** Adds a resident. Resolves when the scene shows it. */
    add(roleId: string, body: StandingBody = atSpawn, more: Partial<RolePresence> = {}): Promise<void> {
      world.presences = { ...world.presences, [roleId]: { ...presence(roleId, roleId, body), ...more } }
      return settled()
    },

    /** Adds a passer-by or, with `actor_kind: 'pet'` and a `sprite_kind`, a cat or dog. */
    addActor(actor_id: string, body: StandingBody, more: Partial<ActorState> = {}): void {
      const actor = { actor_id, display_name: actor_id, actor_kind: 'crowd', place_id: place(), ...more }
      world.actors = { ...world.actors, [actor_id]: { visual_state: standing(body), ...actor } }
    },

    /** Changes a resident's appearance, for example by `{ wardrobe: 'farm' }`. */
    dress(role_id: string, change: Partial<Appearance>): Promise<void> {
      const known = world.presences[role_id]!
      const intro = { ...known, role_id, appearance: { ...known.appearance, ...change } }
      return send({ role_intros: { [role_id]: intro }, playback: { kind: 'independent', tracks: { [role_id]: [{}] } } })
    },

    setFitout(stage: string): void {
      state.places = equippedPlaces(stage)
    },

    /** Replaces all residents but the viewer by r1, r2 … With `pose` and no count, one stands at every pose. */
    async crowd(doing: Doing, count?: number): Promise<void> {
      crowds++
      world.presences = { [viewerId]: world.presences[viewerId]! }
      startOver()
      await settled()
      const bodies: StandingBody[] =
        doing === 'pose'
          ? [...scene().points.poses].slice(0, count).map(([id, pose]) => bodyAtPose(id, pose))
          : Array.from({ length: count ?? 0 }, () => ({ action: 'idle', at: somewhere() }))
      const crowd = bodies.map(
        (body, n) => [`r${n + 1}`, presence(`resident ${n}`, NAMES[n % NAMES.length]!, body)] as const,
      )
      world.presences = { ...world.presences, ...Object.fromEntries(crowd) }
      await settled()
      if (doing === 'walk' || doing === 'talk') for (const [id] of crowd) void wander(id, doing === 'talk')
    },
  }
}
