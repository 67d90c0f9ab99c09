/** A scene's camera. It shows the whole map, or follows the player's resident until the player moves the view. */
import type { SceneCamera } from '@/game/core/world/scene-registry'
import type { MapPoint } from '../map/map-data'
import { PanZoomGestures } from './pan-zoom-gestures'
import { clampAxisCenter, clampZoomTo, zoomAboutPoint, zoomRange, type Size, type View, type ZoomRange } from './zoom'

/** What the game screen needs for its camera buttons. */
export interface CameraFollowState {
  available: boolean // the camera can be moved away from the resident, or has been
  following: boolean
  overview?: boolean // only for scenes that allow an overview
  canZoomIn?: boolean // canZoomIn and canZoomOut: only where zooming is allowed
  canZoomOut?: boolean
}

interface CameraHost {
  readonly config: SceneCamera
  readonly zoomEnabled: boolean
  viewSize(): Size // of the canvas, in canvas pixels
  mapSize(): Size
  pixelRatio(): number
  isWideLayout(): boolean
  viewerPoint(): MapPoint | null
  show(view: View): void
  onStateChange(state: CameraFollowState): void
}

const zoomSlack = 0.0001
const panSlack = 0.5 // canvas px
const fastestGait = 0.25 // map px per ms; a faster move was a jump, such as onto a chair
const longestGlide = 160 // map px; after a longer jump the camera jumps, too, instead of gliding
const glideMs = 120 // after this time a third of the way is left

export class SceneCameraDirector {
  readonly gestures: PanZoomGestures
  zoom = 1 // canvas pixels per map pixel
  private mode: SceneCamera['mode']
  // Whether the player wants to see the whole map. Null until the player has chosen: until then, only the wide layout
  // shows the whole map.
  private overviewRequested: boolean | null = null
  private following = true
  private zoomRatio = 1 // the player's zoom as a multiple of the default zoom, so that it survives a resize
  private center: MapPoint | null = null
  private followed: MapPoint | null = null // where the player's resident was in the previous frame
  private lag = { x: 0, y: 0 } // how far the camera is still behind `followed`, in map px

  constructor(private readonly host: CameraHost) {
    this.mode = host.config.mode
    this.gestures = new PanZoomGestures({
      zoomEnabled: () => host.zoomEnabled,
      panAvailable: () => this.isPanAvailable(),
      pixelRatio: () => host.pixelRatio(),
      view: () => this.view,
      panTo: ({ x, y }) => this.panTo(x, y),
      zoomAt: (zoom, anchor, newAnchor) => this.zoomAt(zoom, anchor, newAnchor),
    })
  }

  get view(): View {
    const { width, height } = this.host.mapSize()
    return { center: this.center ?? { x: width / 2, y: height / 2 }, zoom: this.zoom }
  }

  /** Sets zoom and position for the canvas size. Call it at the start and after every resize. */
  fitCameraToMap(): void {
    if (this.host.config.allowOverview)
      this.mode = (this.overviewRequested ?? this.host.isWideLayout()) ? 'fit' : 'follow'
    const range = this.zoomLimits()
    this.zoom = this.mode === 'fit' ? range.min : clampZoomTo(range.defaultZoom * this.zoomRatio, range)
    this.settle()
  }

  /** Follows the player's resident while it is on the scene. Call it every frame, after all actors have moved. */
  updateFollowCamera(ms: number): void {
    const [before, viewer] = [this.followed, this.isFollowing ? this.host.viewerPoint() : null]
    this.followed = viewer && { x: viewer.x, y: viewer.y }
    if (!viewer) return
    const jump = before ? Math.hypot(viewer.x - before.x, viewer.y - before.y) : Infinity
    if (!before || jump > longestGlide) this.lag = { x: 0, y: 0 }
    else if (jump > 2 + ms * fastestGait)
      this.lag = { x: this.lag.x + before.x - viewer.x, y: this.lag.y + before.y - viewer.y }
    const left = Math.hypot(this.lag.x, this.lag.y) < 0.1 ? 0 : Math.exp(-ms / glideMs)
    this.lag = { x: this.lag.x * left, y: this.lag.y * left }
    this.lookAt(viewer.x + this.lag.x, viewer.y + this.lag.y)
  }

  /** Forgets the player's zoom, pan and overview. Call `fitCameraToMap` next. */
  resetFollowCamera(): void {
    this.overviewRequested = null
    this.following = true
    this.zoomRatio = 1
    this.center = this.followed = null
    this.gestures.cancel()
  }

  resumeFollowCamera(): void {
    if (this.mode !== 'follow') return
    this.following = true
    this.gestures.cancel()
    this.settle()
  }

  setOverview(overview: boolean): void {
    if (!this.host.config.allowOverview) return
    if (overview || this.mode !== 'follow') this.resetFollowCamera()
    this.overviewRequested = overview
    this.following = true
    this.gestures.cancel()
    this.fitCameraToMap()
  }

  /** For the zoom buttons. Unlike after `zoomAt`, the camera goes on following the player's resident. */
  changeZoom(factor: number): void {
    if (!this.host.zoomEnabled) return
    this.following = this.isFollowing
    this.setZoom(this.zoom * factor)
    this.settle()
  }

  /** Zooms around a point of the canvas, for wheel and pinch. The camera stops following the player's resident. */
  zoomAt(zoom: number, anchor: MapPoint, newAnchor = anchor): void {
    const before = this.view
    this.following = false
    this.setZoom(zoom)
    this.center = zoomAboutPoint(before, this.host.viewSize(), this.zoom, anchor, newAnchor)
    this.settle()
  }

  actorPointerDown(tap: () => void): void {
    this.gestures.queueTap(tap)
  }

  cameraFollowState(): CameraFollowState {
    const { config, zoomEnabled } = this.host
    const follows = this.mode === 'follow'
    const available = this.isPanAvailable() || (follows && !this.following)
    const { min, max } = this.zoomLimits()
    return {
      available,
      following: (available || (follows && config.allowOverview === true)) && this.following,
      ...(config.allowOverview && { overview: !follows }),
      ...(zoomEnabled && { canZoomIn: this.zoom < max - zoomSlack, canZoomOut: this.zoom > min + zoomSlack }),
    }
  }

  /** Converts a map point to canvas pixels. The map's corner is on a whole pixel, so a moving map doesn't shimmer. */
  worldToScreen(x: number, y: number): MapPoint {
    const [{ center, zoom }, { width, height }] = [this.view, this.host.viewSize()]
    return {
      x: x * zoom + Math.floor(width / 2) - Math.round(center.x * zoom),
      y: y * zoom + Math.floor(height / 2) - Math.round(center.y * zoom),
    }
  }

  snapToScreen(coordinate: number): number {
    return Math.round(coordinate * this.zoom) / this.zoom
  }

  private get isFollowing(): boolean {
    return this.mode === 'follow' && this.following
  }

  private zoomLimits(): ZoomRange {
    return zoomRange(this.host.viewSize(), this.host.mapSize())
  }

  private isPanAvailable(): boolean {
    const [map, view] = [this.host.mapSize(), this.host.viewSize()]
    const overflows = (side: keyof Size) => map[side] * this.zoom > view[side] + panSlack
    return this.mode === 'follow' && (overflows('width') || (this.host.zoomEnabled && overflows('height')))
  }

  private setZoom(zoom: number): void {
    const range = this.zoomLimits()
    this.mode = 'follow'
    this.overviewRequested = false
    this.zoom = clampZoomTo(zoom, range)
    this.zoomRatio = this.zoom / range.defaultZoom
  }

  private panTo(x: number, y: number): void {
    const wasFollowing = this.following
    this.following = false
    this.lookAt(x, y)
    if (wasFollowing) this.host.onStateChange(this.cameraFollowState())
  }

  private settle(): void {
    this.followed = null
    const { x, y } = (this.isFollowing && this.host.viewerPoint()) || this.view.center
    this.lookAt(x, y)
    this.host.onStateChange(this.cameraFollowState())
  }

  private lookAt(x: number, y: number): void {
    const [map, view] = [this.host.mapSize(), this.host.viewSize()]
    this.center = {
      x: clampAxisCenter(x, map.width, view.width / this.zoom),
      y: clampAxisCenter(y, map.height, view.height / this.zoom),
    }
    this.host.show(this.view)
  }
}
