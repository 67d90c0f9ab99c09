/** The whole city, with everybody who is on the way from one district to another. */
import { worldMapHeight, worldMapLayout, worldMapWidth } from '@/game/core/world/city-map-layout'
import { jitterPosition, mapPercentToWorld, pointAlongPath, type TravelPoint } from '@/game/core/world/map-travel'
import { mainRoomId, rootPlaceForScene } from '@/game/core/world/scene-registry'
import { cityProps, worldMapPropImages, type PropName } from '@/game/shared/city-picture/city-props'
import { paintCityTerrain } from '@/game/shared/city-picture/city-terrain'
import { canvasBrush } from '@/game/shared/city-picture/terrain-brush'
import { resolveTokenColor } from '@/ui-kit/tokens/read-tokens'
import { setSmoothing } from '../../camera/hard-or-smooth-pixels'
import { depths } from '../../engine/depths'
import type { MapPoint } from '../../map/map-data'
import { Ground } from '../../walk/ground'
import { BaseScene, type TravelingBody } from '../base-scene'
import { type Decoration, decorate, loadPictures } from '../common-pictures'
import { createDistrictLabels, type DistrictLabels } from './district-names'
import { createTripMarks, type TripMarks } from './trip-marks'

const worldMapTerrainKey = 'world_map_terrain'
const worldMapTextureKey = (name: PropName) => `world_map_${name}`
const fileOf = (name: PropName) => `maps/world_map/${name}.png`
const pavingKey = worldMapTextureKey('paving')
/**
 * Paving is left out because it is painted into the terrain and not put up as an image of its own.
 */
const props = worldMapPropImages
  .filter((name) => name !== 'paving')
  .map((name): [key: string, Decoration] => [worldMapTextureKey(name), { file: fileOf(name) }])

interface Visit {
  labels: DistrictLabels
  marks: TripMarks
  trip: { key: string; progress: number } | null // of the player's resident
}

export class WorldMapScene extends BaseScene {
  /**
   * Set while the map is built and null after shutdown. The label and trip methods do nothing
   * while it is null.
   */
  private visit: Visit | null = null

  protected override loadMap(): void {
    loadPictures(this, new Map([[pavingKey, fileOf('paving')]]))
    // A prop that is reported before `visit` is set is left to `buildMap`, which puts up the
    // textures that exist by then. After shutdown, `visit` is null again, so a late picture isn't
    // added to a closed scene.
    decorate(this, props, (key) => this.visit && this.putUp(key))
  }

  protected buildMap(): Ground {
    // Phaser's textures belong to the game and not to the scene, so the painted terrain can be
    // used again on the next visit.
    if (!this.textures.exists(worldMapTerrainKey)) this.paintTerrain()
    this.add.image(0, 0, worldMapTerrainKey).setOrigin(0).setDepth(depths.background)
    for (const [key] of props) if (this.textures.exists(key)) this.putUp(key)
    // Set after the loop over the props, so that none of them is put up by both the loop and the
    // loading callback.
    this.visit = { labels: createDistrictLabels(this), marks: createTripMarks(this), trip: null }
    this.untilShutdown(() => (this.visit = null))

    // The city has no doors. Actors appear here, in the middle of the map, when `arrivalPointFrom`
    // finds no district.
    this.points.spawnPoints.set(mainRoomId, { x: worldMapWidth / 2, y: worldMapHeight / 2 })
    for (const [placeId, { x, y }] of Object.entries(worldMapLayout.positions))
      this.points.targets.set(placeId, mapPercentToWorld([x, y]))
    // No collision shapes are passed, so nothing on the city map blocks a walk.
    return new Ground(worldMapWidth, worldMapHeight)
  }

  override update(time: number, delta: number): void {
    super.update(time, delta)
    // Until the viewer's first trip, the ring and the arrow stay hidden, as they were created.
    if (this.visit?.trip) this.visit.marks.showViewer(this.viewerSprite(), this.visit.trip.progress)
  }

  protected override restyleMapLabels(): void {
    this.visit?.labels.restyle()
  }

  protected override placeMapLabels(): void {
    this.visit?.labels.place()
  }

  override mapTextureKeys(): string[] {
    return [worldMapTerrainKey, pavingKey, ...props.map(([key]) => key)]
  }

  /**
   * Replaces the search for a door when an actor enters. The district ids are the target names
   * that `buildMap` has set, and null leads to the spawn point.
   */
  override arrivalPointFrom(sceneKey: string): MapPoint | null {
    const { world } = this.deps
    const district = rootPlaceForScene(sceneKey, world.places, (id) => world.placeToScene(id))
    return district ? this.anchors.resolveTarget(district) : null
  }

  /**
   * Besides finding the point, this records the trip if the body is the viewer's. `update` reads
   * that record to place the marks. An unknown route throws before anything is recorded.
   */
  override resolveTravelingPosePoint(body: TravelingBody, actorId: string): TravelPoint {
    const { from_place_id: from, to_place_id: to, progress = 0 } = body
    const key = `${from}-${to}`
    const route = worldMapLayout.paths[key]
    const point = pointAlongPath(route, progress)
    if (!route || !point) throw new Error(`Unknown city route: ${from} -> ${to}`)
    const { visit } = this
    if (visit && actorId === this.deps.world.currentRoleId) {
      // The route and the highlight are redrawn when the trip changes. Progress alone doesn't
      // touch them.
      if (key !== visit.trip?.key) {
        visit.marks.showRoute(route.map(mapPercentToWorld))
        visit.labels.highlight(to)
      }
      visit.trip = { key, progress }
    }
    const { x, y, direction } = jitterPosition(point, actorId)
    return { x: this.snapToScreen(x), y: this.snapToScreen(y), direction }
  }

  private putUp(texture: string): void {
    const { width, height } = this.textures.get(texture).getSourceImage()
    // The size callback gives this texture's size for every prop name. That is harmless, because
    // entries with another texture are skipped. One picture may stand in several places.
    for (const { name, x, foot, w, h } of cityProps(() => ({ width, height })))
      if (worldMapTextureKey(name) === texture)
        this.add.image(x, foot, texture).setOrigin(0, 1).setDisplaySize(w, h).setDepth(foot)
    setSmoothing(this.textures, [texture], this.cameras.main.zoom)
  }

  private paintTerrain(): void {
    const canvas = Object.assign(document.createElement('canvas'), { width: worldMapWidth, height: worldMapHeight })
    const context = canvas.getContext('2d')
    const paving = this.textures.get(pavingKey).getSourceImage()
    if (!context) throw new Error('[WorldMapScene] 无法创建 2d canvas context')
    // The brush needs a canvas or an image element, but Phaser's source image can be of another
    // type.
    if (!('getContext' in paving || paving instanceof HTMLImageElement)) throw new Error('Missing city texture: paving')
    paintCityTerrain(canvasBrush(context, paving, resolveTokenColor))
    this.textures.addCanvas(worldMapTerrainKey, canvas)
  }
}
