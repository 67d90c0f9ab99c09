/** For tests: the real engine without a screen, on a small map with blank pictures. Time passes only in `pass`. */
import { blankCanvas } from './blank-canvas' // first: the engine draws as soon as it is imported
import * as Phaser from 'phaser'
import { onTestFinished, vi } from 'vitest'
import { keysOf } from '@/app/labels/keys-of'
import type { Beat, BeatAnchor, BeatBody, StandingBody } from '@/game/core/playback/beats'
import { sceneDefinitions } from '@/game/core/world/scene-registry'
import {
  registerCityCharacterAnims,
  registerFarmAnims,
  registerPerformerAnim,
} from '@/game/sprites/animations/engine-animations'
import { addTexture } from '@/game/sprites/engine-textures'
import { farmToolSheets } from '@/game/sprites/farm/farm-catalogue'
import { appearanceSheetKey, type ActorLook } from '@/game/sprites/looks/actor-look'
import { loadCatSheet, loadFarmDogSheet } from '@/game/sprites/pets/pets'
import { ensurePoolSheet } from '@/game/sprites/actor-textures'
import { bundleSheetKey } from '@/game/sprites/sheets/sheet-keys'
import { animationBundles } from '@/game/sprites/sheets/sheet-layout'
import { lookOf } from '@/game/sprites/testing/engine'
import { pixelRatioKey } from '../../engine/ui-pixels'
import type { InteractionPoint } from '../../map/map-data'
import { parseInteractionPoints } from '../../map/map-points'
import type { SceneDeps, SceneWorld } from '../../runtime/scene-deps'
import { BaseScene } from '../../scenes/base-scene'
import { Ground } from '../../walk/ground'
import { animationSuffix } from '../animation-keys'
import { SceneActor, type SceneActorOptions } from '../scene-actor'

export const point = (x: number, y: number): BeatAnchor => ({ kind: 'point', x, y })
export const pose = (id: string): BeatAnchor => ({ kind: 'pose', id })
export const farmHand = lookOf({ wardrobe: 'farm' })
/**
 * Lies in the corner that `WALLS` closes off, so no walk from outside can reach it.
 */
export const walledIn = point(600, 40)

/**
 * One wall runs down from the top edge and the other from there to the right edge at x 640.
 * Together with the two map edges they enclose the corner without a gap.
 */
const WALLS = [
  { x: 540, y: 0, width: 16, height: 116 },
  { x: 540, y: 100, width: 100, height: 16 },
]
const lane = { mode: 'swim', top: 260, bottom: 520, radius: 28, slot: 0 } as const
/**
 * The computed areas don't overlap: the plots start at x 32 and 320 and are 256 wide, the pens
 * start at 8, 208 and 408 and are 192 wide.
 */
const POINTS: InteractionPoint[] = [
  { class: 'spawn', x: 20, y: 20 },
  { class: 'target', name: 'bedside', x: 300, y: 140 },
  { class: 'target', name: 'ladder', x: 140, y: 216 },
  { class: 'pose', name: 'chair', x: 200, y: 100, direction: 'left', sit_variant: 'sit2', delta: 5 },
  { class: 'pose', name: 'desk', x: 240, y: 100, direction: 'up' },
  { class: 'pose', name: 'bed', x: 300, y: 100, delta: 50, swap: 'quilt', swap_slot: 'left', departure: 'bedside' },
  { class: 'pose', name: 'cot', x: 400, y: 60, sleep_overlay: 'blanket' },
  { class: 'pose', name: 'lane', x: 320, y: 264, approach: 'ladder', pool: lane },
  ...[1, 2].map((n) => ({
    class: 'field_area' as const,
    name: `plot_${n}_area`,
    x: 288 * n - 256,
    y: 480,
    width: 256,
    height: 96,
  })),
  ...[1, 2, 3].map((n) => ({
    class: 'field_area' as const,
    name: `pen_${n}_area`,
    x: 200 * n - 192,
    y: 300,
    width: 192,
    height: 128,
  })),
]
const PICTURES = [
  'bubbles',
  'cart',
  'pickup_items',
  'badge_bar',
  'badges',
  'gym_weight_plate',
  'park_basketball',
  'ranch_grain',
]
const BUBBLES = ['panel', 'panel_sms', 'panel_thought', 'thought_dots', 'tail', 'tail_sms'].map(
  (part) => `bubble_${part}`,
)

/**
 * Builds its map from the constants above instead of a map file. What actors report about seats,
 * beds and objects goes into plain collections that a test can compare.
 */
class RehearsalScene extends BaseScene {
  readonly taken = new Set<string>() // seats, blankets and sides of beds
  readonly objectStates: Record<string, string> = {}

  override preload(): void {
    for (const key of [...PICTURES, ...keysOf(farmToolSheets)]) this.addBlankSheet(key)
    for (const key of BUBBLES) addTexture(this, key, blankCanvas(52, 54))
  }

  /**
   * Makes a single row of frames: the default 192 frames give a canvas of 6144 by 64 px.
   */
  addBlankSheet(key: string, frames = 192): void {
    addTexture(this, key, blankCanvas(32 * frames, 64), { frameWidth: 32, frameHeight: 64 })
  }

  protected buildMap(): Ground {
    this.points = parseInteractionPoints(this.mapKey, POINTS)
    return new Ground(640, 640, WALLS)
  }

  override resolveTravelingPosePoint({ progress = 0 }: { progress?: number }) {
    // The point moves with the progress, so a test can predict it: halfway, at 0.5, x is 250.
    return { x: 500 * progress, y: 200, direction: 'right' as const }
  }

  override setObjectState(name: string, state: string): void {
    this.objectStates[name] = state
  }

  override setSeatPoseOccupied(seat: string, _actorId: string, isTaken: boolean): void {
    // The actor's id isn't kept, so a name disappears at the first release, whoever reports it.
    this.taken[isTaken ? 'add' : 'delete'](seat)
  }

  override setSleepOverlay(name: string, _actorId: string, isTaken: boolean): void {
    this.taken[isTaken ? 'add' : 'delete'](name)
  }

  override setSwappableSleep(base: string, slot: string, isTaken: boolean): void {
    // The side is part of the entry, such as "quilt left", so the two halves of a bed are taken
    // and released independently.
    this.taken[isTaken ? 'add' : 'delete'](`${base} ${slot}`)
  }
}

const FRAME_MS = 20

/**
 * Boots a game, starts the scene and runs one frame before it returns. Entries in `moreOfWorld`
 * replace the defaults, which make ann the viewer.
 */
export async function startRehearsal(moreOfWorld: Partial<SceneWorld> = {}) {
  // Shared by `cast`, which fills it, and by the scene's lookups. Actors who leave the scene stay
  // in it, so a lookup can return one without a sprite.
  const actors = new Map<string, SceneActor>()
  const world: SceneWorld = {
    currentRoleId: 'ann',
    nameLabelPriorityRoleIds: [],
    rolePublicStatuses: {},
    places: {},
    sceneFarmState: null,
    gameTime: null,
    weather: null,
    placeToScene: (id) => id,
    sceneToPlaceIds: (key) => [key],
    // Puts everybody on the farm, so by default a line addressed to that place reaches the viewer.
    getActorPlaceId: () => 'farm',
    recordSceneDialogue() {},
    isRoleBlocked: () => false,
    uiScale: 1,
    isWideLayout: false,
    allowCameraZoom: false,
    ...moreOfWorld,
  }
  const deps: SceneDeps = {
    world,
    mapData: {},
    getActor: (id) => actors.get(id) ?? null,
    getSceneRoleIds: () => [],
    getSceneActorIds: () => [...actors.keys()],
    onCameraFollowStateChange() {},
    onSceneReady() {},
    onSceneLoadError() {},
  }
  let now = 0
  // Replaced before the game is created, so the clock already stands at 0 while the engine boots.
  vi.spyOn(Date, 'now').mockImplementation(() => now) // tweens read the time from it
  const game = await new Promise<Phaser.Game>((postBoot) => {
    void new Phaser.Game({
      type: Phaser.HEADLESS,
      width: 640,
      height: 640,
      banner: false,
      audio: { noAudio: true },
      callbacks: { postBoot },
    })
  })
  // The engine's own loop would add frames in real time to those that `pass` runs.
  game.loop.stop()
  game.registry.set(pixelRatioKey, 1)
  const scene = new RehearsalScene('farm', 'farm', sceneDefinitions.farm!, deps)
  game.scene.add('farm', scene, true)
  // `destroy` only marks the game; the work is done in its next step. As the loop is stopped, that
  // step has to be made by hand.
  onTestFinished(() => {
    game.destroy(true)
    game.headlessStep(now, 0)
  })

  // Time advances in whole frames and is rounded up: 50 ms take three frames, which is 60 ms. With
  // `isSeen` false, frames pass without the event that announces drawing.
  async function pass(ms: number, onFrame?: () => void, { isSeen = true } = {}): Promise<void> {
    for (let left = ms; left > 0; left -= FRAME_MS) {
      now += FRAME_MS
      game.headlessStep(now, FRAME_MS)
      if (isSeen) scene.events.emit(Phaser.Scenes.Events.PRE_RENDER) // as if the frame were drawn
      onFrame?.()
    }
    // Lets waiting promise callbacks run. This happens once, after the last frame, so code that
    // awaits something during a long pass goes on only when all its frames are over. Use several
    // short passes if it has to continue in between.
    await new Promise((resolve) => setTimeout(resolve))
  }

  async function prepare(look: ActorLook): Promise<void> {
    const key = appearanceSheetKey(look)
    // The sheet comes first, because the animations registered below are made from its frames.
    scene.addBlankSheet(key, 672)
    // Only pets have a `kind`. They load their own sheets and need none of the animations for
    // people.
    if ('kind' in look)
      return void (await (look.kind === 'cat' ? loadCatSheet(scene, look.variant) : loadFarmDogSheet(scene)))
    if (look.wardrobe === 'farm') return registerFarmAnims(scene, key)
    for (const bundle of keysOf(animationBundles)) registerCityCharacterAnims(scene, key, bundle, key)
    registerPerformerAnim(scene, key, 'guitar', key)
    scene.addBlankSheet(bundleSheetKey(key, 'pool'))
    await ensurePoolSheet(scene, look)
  }

  // The look is prepared and the actor is listed before it enters, so its pictures and the lookup
  // by id are ready by then. A second actor with the same id replaces the first in the list.
  async function cast(id = 'ann', options: Partial<SceneActorOptions> = {}, at = { x: 100, y: 100 }) {
    const actor = new SceneActor(id, id, { appearance: lookOf(), ...options })
    await prepare(actor.appearance)
    actors.set(id, actor)
    actor.enterScene(scene, at)
    return actor
  }

  await pass(FRAME_MS)
  /** Returns the texture keys of all visible pictures on the scene, except the actors' own. */
  const things = (): string[] =>
    scene.children.list
      .filter((object) => object instanceof Phaser.GameObjects.Sprite || object instanceof Phaser.GameObjects.Image)
      .filter((object) => object.visible && ![...actors.values()].some(({ sprite }) => sprite === object))
      .map(({ texture }) => texture.key)
  return { game, scene, pass, prepare, cast, things }
}

/** Returns an actor's animation and place, such as `walk_right 120,100`. */
export const seen = (actor: SceneActor): string =>
  `${animationSuffix(actor)} ${Math.round(actor.sprite?.x ?? -1)},${Math.round(actor.sprite?.y ?? -1)}`

/**
 * Returns at once with an object that changes later: "playing" until the beat settles, then "over"
 * or the error's message. Await `pass` before reading it, even for a beat that ends immediately. A
 * failed beat shows up only in this outcome, so a test has to check it.
 */
export function play(actor: SceneActor, beat: Beat | BeatBody): { outcome: string } {
  const watch = { outcome: 'playing' }
  // A bare body is recognised by its `action` and wrapped; anything else, such as a line of
  // dialogue, is already a beat.
  actor.dispatchBeat('action' in beat ? { body: beat } : beat).then(
    () => (watch.outcome = 'over'),
    (error: Error) => (watch.outcome = error.message),
  )
  return watch
}

/**
 * Sets the pose directly, without a beat, so there is no outcome to wait for.
 */
export const stand = (actor: SceneActor, body: StandingBody): void => actor.applyVisualState({ body })
