/** A scene drawn from map files. It also shows the live state of its places, such as furniture and street stalls. */
import type * as Phaser from 'phaser'
import type { WorldPlace } from '@/game/core/world/records'
import { placeForRoom } from '@/game/core/world/scene-registry'
import type { SceneActor } from '../actor/scene-actor'
import { depths } from '../engine/depths'
import { farmPictures } from '../farm/crops-and-livestock'
import { FarmProjection, type PenObject } from '../farm/live-farm'
import { homeSceneAssets } from '../furniture/catalogue'
import { furnish, loadHomeFurniture } from '../furniture/home-furniture'
import type { CollisionShape, MapData, MapObject } from '../map/map-data'
import { parseInteractionPoints } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { Ground } from '../walk/ground'
import { StageLighting } from './atmosphere/bar-stage-lights'
import { BaseScene } from './base-scene'
import { decorate, loadPictures } from './common-pictures'
import {
  backgroundKey,
  foregroundKey,
  hasForeground,
  lightsKey,
  lightsOf,
  mapPictures,
  objectsKey,
} from './map-pictures'
import { applyBedCapacity, bedCapacityOf, matchesBedCapacity, type BedCapacity } from './objects/bed-sizes'
import { putUpStalls } from './objects/street-stalls'
import { roomOfObject } from './objects/which-objects-show'

type Image = Phaser.GameObjects.Image

export class RoomScene extends BaseScene {
  private hostPlaceId = this.mapKey // id of the place that this scene shows; `buildMap` looks it up
  private readonly syncStreetStalls = putUpStalls(this)
  /**
   * Stays null until `buildMap` has furnished the home; until then the calls to it do nothing.
   */
  private syncHomeFurniture: (() => void) | null = null
  private stageLighting: StageLighting | null = null

  protected override loadMap(): void {
    const { assetKey } = this
    if (assetKey === 'farm') decorate(this, farmPictures, () => this.layOver('farm', () => this.syncFarm()))
    // The callback looks up `syncHomeFurniture` only when it runs, so it does no harm if that
    // happens before `buildMap` has set it.
    if (homeSceneAssets.has(assetKey))
      loadHomeFurniture(this, assetKey, () => this.layOver('furniture', () => this.syncHomeFurniture?.()))
    loadPictures(this, mapPictures(assetKey, this.map))
    decorate(this, [lightsOf(assetKey)])
  }

  protected buildMap(): Ground {
    const { assetKey, map } = this
    // Registered before anything is built, so that the clean-up is in place even if a later step
    // throws.
    this.untilShutdown(() => {
      this.stageLighting?.destroy()
      this.stageLighting = null
    })
    // Has to come before `placeObjects`, which reads the rooms and poses from `points`.
    this.points = parseInteractionPoints(this.mapKey, map.interactions)
    // Also needed before the objects are placed, because the bed capacity is read from the host
    // place. If the world knows no place for the scene, the key itself serves as the id.
    this.layOver('place', () => (this.hostPlaceId = this.deps.world.sceneToPlaceIds(this.mapKey)[0] ?? this.mapKey))

    const { width, height } = this.addLayer(backgroundKey(assetKey), depths.background)
    const sheet = this.textures.get(objectsKey(assetKey))
    // Cuts the sheet into named frames. An image can only ask for its `file` once that frame has
    // been added.
    for (const [file, box] of Object.entries(map.layers.objects)) sheet.add(file, 0, ...box)
    const placed = this.placeObjects(map.objects)
    // The night pictures start fully transparent. They also pass through `this.objects`, so the
    // same visibility rules apply to them.
    this.nightPictures = this.placeObjects(map.layers.night ?? []).map(({ sprite }) => sprite.setAlpha(0))
    if (hasForeground(assetKey, map)) this.addLayer(foregroundKey(assetKey), depths.foreground)
    // Set before `furnish`: `setObstacles` replaces this ground, and setting it later would
    // discard any obstacles added by then.
    this.pathfinder.ground = new Ground(width, height, map.collisions)

    if (homeSceneAssets.has(assetKey)) this.syncHomeFurniture = furnish(this)
    // Gives the objects, stalls and furniture their first state; `placeObjects` alone does not
    // apply the visibility rules.
    this.syncPlaces()
    if (assetKey === 'farm')
      this.layOver('farm', () => this.openFarm(placed.filter(({ obj }) => obj.farm_pen_id !== undefined)))
    if (assetKey === 'bar')
      this.layOver('stage', () => (this.stageLighting = new StageLighting(this, map.objects, assetKey)))
    // Read back from the pathfinder, because `setObstacles` may have replaced the ground created
    // above.
    return this.pathfinder.ground
  }

  override syncPlaces(): void {
    if (this.isShuttingDown) return
    // Each part is a step of its own, so a failure in one does not keep the others from being
    // updated.
    this.layOver('appliances', () => this.objects.refreshVisibility())
    this.layOver('stalls', () => this.syncStreetStalls(this.placeOfRoom(mainRoomId)?.street_stalls))
    this.layOver('furniture', () => this.syncHomeFurniture?.())
  }

  override syncStagePerformance(actor: SceneActor, present = true): void {
    this.stageLighting?.syncActor(actor, present)
  }

  override mapTextureKeys(): string[] {
    return [...mapPictures(this.assetKey, this.map).keys(), lightsKey(this.assetKey)]
  }

  /** Sets what blocks the way besides the map's own `collisions`, such as the residents' furniture. */
  setObstacles(shapes: CollisionShape[]): void {
    // Starts from the map's collisions every time, so `shapes` replaces the earlier obstacles and
    // does not add to them. An empty list clears them.
    this.pathfinder.ground = new Ground(this.mapWidth, this.mapHeight, [...this.map.collisions, ...shapes])
  }

  placeOfRoom(room: string): WorldPlace | undefined {
    // Gives `undefined` if the world has no such place, which callers must expect.
    return this.deps.world.places[placeForRoom(this.hostPlaceId, room)]
  }

  protected override equipmentOf(room: string): WorldPlace | undefined {
    return this.placeOfRoom(room)
  }

  private get map(): MapData {
    const map = this.deps.mapData[this.assetKey]
    if (!map) throw new Error(`[RoomScene] ${this.assetKey} 没有地图数据`)
    return map
  }

  /** Runs a step that the scene can do without. If the step throws, the error is reported, and the scene goes on. */
  private layOver(what: string, step: () => void): void {
    try {
      step()
    } catch (error) {
      this.reportFailure(`scene_${what}`, error)
    }
  }

  private addLayer(texture: string, depth: number): Image {
    return this.add.image(0, 0, texture).setOrigin(0).setDepth(depth)
  }

  /**
   * Creates a sprite for each object that suits the room's bed capacity and registers it with
   * `this.objects`. Objects for the other bed size are left out altogether, so a later change of
   * capacity does not bring them in.
   */
  private placeObjects(objects: MapObject[]): { sprite: Image; obj: MapObject }[] {
    const { rooms, poses } = this.points
    const sheet = this.textures.get(objectsKey(this.assetKey))
    const capacities = new Map<string, BedCapacity | undefined>()
    const placed = objects.flatMap((object) => {
      const room = roomOfObject(rooms, object)
      // Looked up once per room, and only where an object asks for it. `has` is used because
      // `undefined`, for a room that is no bedroom, is a stored answer too.
      if (object.requires_bed_capacity !== undefined && !capacities.has(room))
        capacities.set(room, bedCapacityOf(this.assetKey, room, this.placeOfRoom(room)))
      if (!matchesBedCapacity(object, room, capacities.get(room))) return []
      if (object.seat_pose && !poses.has(object.seat_pose))
        throw new Error(`[seat_pose] unknown pose: ${object.seat_pose}`)
      const sprite = this.add.image(object.x, object.y, sheet, object.file)
      const depth = Math.min(object.y + (object.delta ?? 0), depths.foreground) // stays below the night's tint
      // With the origin at the bottom left, `y` is the object's lower edge. Using it as the depth
      // lets objects further down the screen cover those behind them.
      this.objects.add(sprite.setOrigin(0, 1).setDepth(depth), object, room)
      return { sprite, obj: object }
    })
    // Double beds go through this as well, since `applyBedCapacity` also checks their poses before
    // it leaves them unchanged.
    for (const [room, capacity] of capacities)
      if (capacity) this.layOver('beds', () => applyBedCapacity(poses, room, capacity))
    return placed
  }

  private openFarm(penObjects: PenObject[]): void {
    this.farm = new FarmProjection(this, penObjects)
    this.syncFarm()
  }

  private syncFarm(): void {
    const state = this.deps.world.sceneFarmState
    // State that belongs to another farm is ignored, and without an opened farm the call does
    // nothing. `openFarm` therefore syncs once itself.
    if (state?.farm_place_id === this.mapKey) this.farm?.apply(state)
  }
}
