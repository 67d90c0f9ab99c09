/** A sample world for the scene, without a backend. The game's own code plays its packets and applies the results. */
import { shallowReactive } from 'vue'
import { createVisualPacketQueue } from '@/game/core/playback/visual-packet-queue'
import { isTransitionBeat } from '@/game/core/playback/beats'
import type { VisualPacket } from '@/game/core/playback/packets'
import type { PlaybackResult, SegmentPlayer } from '@/game/core/playback/stage'
import { commitVisualDeltas, introduceActors, introduceRoles } from '@/game/core/world/comings-and-goings'
import type { FarmState, GameTime, RolePublicStatus } from '@/game/core/world/records'
import { emptyWorld } from '@/game/core/world/world-copy'
import type { SceneCanvasSource } from '@/game/scene/runtime/scene-deps'
import { useDesktopZoom } from '@/ui-kit/layout/phone-zoom'
import { useWideLayout } from '@/ui-kit/layout/wide-layout'
import { equippedPlaces, sampleFarm } from './places'

/**
 * The viewer's key in `world.presences`, and the speaker or audience of the sample lines.
 */
export const viewerId = 'viewer'

/**
 * `send` fills in the three fields left out here, so callers can't choose an order that conflicts
 * with the queue's.
 */
type StudioPacket = Omit<VisualPacket, 'epoch' | 'seq' | 'tick_marker'>

/**
 * The answer while no player is registered. The queue then still gets a result for each segment.
 */
const UNPLAYED: PlaybackResult = { status: 'skipped', reason: 'player_unavailable', unexpected: false }

/**
 * Only the clock changes; the date stays a Monday in spring. The time must be written as `HH:MM`,
 * because it goes into the date string: `19:30` becomes `2026-03-02T19:30:00`.
 */
const gameTimeAt = (time: string): GameTime => ({
  current_datetime: `2026-03-02T${time}:00`,
  modern_time: time,
  day_number: 1,
  day_of_week: 0,
  day_of_week_name: 'Monday',
  is_weekend: false,
  season: 'spring',
})

/**
 * A packet goes from `send` into the queue, which has the registered player act it out and then
 * commits it to `world`. The canvas reads the new state through the getters of `source`.
 */
export function createStudioWorld() {
  // Only assignments to the top fields are noticed, here and in `state`. A change deep inside a
  // place or the farm needs a new object in the field.
  const world = shallowReactive(emptyWorld())
  const statuses: Record<string, RolePublicStatus> = {}
  /** Assign to these fields to change the scene. */
  const state = shallowReactive({
    time: '12:00',
    weather: 'sunny',
    places: equippedPlaces('finished'),
    farm: sampleFarm as FarmState | null,
    statuses,
    peekRoleId: null as string | null,
    petId: null as string | null, // the pet that was tapped last
  })
  const failures: string[] = []
  // Holds the resolver of each `send` that is still waiting, by the packet's `seq`.
  const packetEnds = new Map<number, () => void>()
  // Stays null until the canvas registers a player, so every call to it below allows for that.
  let player: SegmentPlayer | null = null
  let seq = 0

  function fail(message: string): void {
    failures.push(message)
    console.error(`[studio] ${message}`)
  }

  const queue = createVisualPacketQueue({
    playSegment: async (segment) => player?.playSegment(segment) ?? UNPLAYED,
    playGroup: async (group) => player?.playGroup(group) ?? UNPLAYED,
    async commitSegment(segment) {
      // The world is updated before the player commits, so the player already finds the new state
      // there.
      commitVisualDeltas(world, [segment], viewerId)
      await player?.commitSegment(segment)
    },
    async commitGroup(group) {
      // A group keeps its results by actor, so they are turned into one delta for each
      // participant. Null stands for a state that the group doesn't have.
      const deltas = group.participants.map((actorId) => ({
        actorId,
        endState: group.endStates[actorId] ?? null,
        commitState: group.commitStates[actorId] ?? null,
        exit: group.exits.has(actorId),
      }))
      commitVisualDeltas(world, deltas, viewerId)
      await player?.commitGroup(group)
    },
    async onRoleIntros(intros) {
      // The roles must be in the world before the player is told to refresh them.
      introduceRoles(world, intros)
      await player?.syncRoleMetadata?.(new Set(Object.keys(intros)))
    },
    onActorIntros: (intros) => introduceActors(world, intros),
    onLaneIdle: (actorId) => player?.onLaneIdle?.(actorId),
    onPacketCommitted(committed) {
      // The entry may be gone already, as `startOver` clears them all.
      packetEnds.get(committed)?.()
      packetEnds.delete(committed)
    },
    onPlaybackFailed: fail,
    onPlaybackSkipped: (_, result) => fail(JSON.stringify(result)),
    onBarrierFailed: (error) => fail(String(error)),
    onBacklogOverflow: () => startOver(),
    // Asks for this only when the viewer's own segment contains a transition. Other residents'
    // segments and groups never do.
    shouldDrainPriorPackets: (segment) =>
      segment.kind === 'independent' && segment.actorId === viewerId && segment.beats.some(isTransitionBeat),
  })

  /** Drops all beats that play or wait, as the game does after a new snapshot of the world. */
  function startOver(): void {
    // The queue is emptied first. Then the waiting promises are resolved, not rejected, since a
    // dropped packet will not be committed and its sender would wait for ever.
    queue.hardReset({})
    for (const end of packetEnds.values()) end()
    packetEnds.clear()
  }

  /** Resolves when the packet has been played and committed, or dropped. */
  function send(packet: StudioPacket): Promise<void> {
    // The first packet has `seq` 1, and the number keeps rising after a reset, so an old entry
    // can't be mistaken for a new one.
    const cursor = { epoch: 'studio', seq: ++seq }
    return new Promise((resolve) => {
      // Stored before the packet is queued, so that even an immediate commit finds it.
      packetEnds.set(cursor.seq, resolve)
      queue.enqueueRealtimePacket({ ...packet, ...cursor, tick_marker: String(cursor.seq) }, cursor)
    })
  }

  // prettier-ignore
  const source: SceneCanvasSource = {
    currentRoleId: viewerId,
    // The getters read the present value at each access, which also lets Vue track it. A plain
    // field would keep the value from when the world was created.
    get committedScene() { return world.presences[viewerId]?.scene ?? null },
    get viewerName() { return world.presences[viewerId]?.name ?? '' },
    get allRolePresences() { return world.presences },
    get allActors() { return world.actors },
    nameLabelPriorityRoleIds: [1, 2, 3, 4, 5].map((n) => `r${n}`),
    get rolePublicStatuses() { return state.statuses },
    get places() { return state.places },
    get sceneFarmState() { return state.farm },
    get gameTime() { return gameTimeAt(state.time) },
    get weather() { return state.weather },

    get justHardReset() { return queue.justHardReset.value },
    get hardResetRevision() { return queue.hardResetRevision.value },
    clearJustHardReset: queue.clearJustHardReset,
    resumePacketPlayback: queue.resumePlayback,
    pausePacketPlayback: queue.pausePlayback,
    isVisualLaneBusyFor: queue.isLaneBusyFor,
    // The latest registration replaces the earlier one. `void` drops the value of the assignment.
    registerSegmentPlayer: (registered) => void (player = registered),
    realtimeStatus: 'studio',
    lastResyncAtMs: null,
    resyncForeground: () => void setTimeout(startOver, 100),

    // Several places can share a scene: `unit_one_bedroom.bedroom_01` leads to `unit_one_bedroom`.
    // An unknown id is taken as the scene's key.
    placeToScene: (placeId) => state.places[placeId]?.scene ?? placeId,
    sceneToPlaceIds: (sceneKey) => [sceneKey],
    // Looks among the residents first, then among the other actors.
    getActorPlaceId: (id) => world.presences[id]?.location.place_id ?? world.actors[id]?.place_id ?? null,
    recordSceneDialogue() {},
    recordSceneArrival() {},
    isRoleBlocked: () => false,

    get uiScale() { return useDesktopZoom().value },
    get isWideLayout() { return useWideLayout().value },
    stageSelector: '.stage',
    allowCameraZoom: true,
    tolerateUnknownScene: true,
    canOpenPeek: true,
    get peekRoleId() { return state.peekRoleId },
    // Written to `state`, so that the getter above returns it to the canvas and the page can read
    // or set it too.
    openPeek: (roleId) => void (state.peekRoleId = roleId),
    openPet: (id) => void (state.petId = id),
    closePeek: () => void (state.peekRoleId = null),
  }

  return { world, state, source, failures, send, startOver }
}
