/** Lights the bar's stage: two lamps sweep it while a resident stands there. */
import type Phaser from 'phaser'
import type { SceneActor } from '../../actor/scene-actor'
import { depths } from '../../engine/depths'
import type { MapObject, MapPoint } from '../../map/map-data'
import { objectsKey } from '../map-pictures'

const REDRAW_MS = 100
/**
 * One full swing, there and back.
 */
const SWEEP_MS = 6400

/**
 * lensX: where the lens is in the lamp's picture. beamX: the pixel of that picture that gives the beam its colour.
 * aim: the point of the stage that the lamp lights, from 0 (left) to 1 (right).
 */
const LAMPS = [
  { name: 'upper_light_left', lensX: 22, beamX: 22, aim: 0.62, phase: 0 },
  { name: 'upper_light_right', lensX: 8, beamX: 4, aim: 0.42, phase: Math.PI },
]
const LENS_Y = 12

interface Lamp extends MapPoint {
  colour: number
  beamColour: number
  aimX: number
  phase: number
}

/**
 * The constructor works out all fixed geometry and colours once; after that, `syncActor` alone
 * decides whether the lamps burn, and the timer only redraws them.
 */
export class StageLighting {
  private readonly stage: MapObject
  private readonly lamps: Lamp[]
  private readonly graphics: Phaser.GameObjects.Graphics
  /**
   * A set, because an actor is synced again with each move and must still count once.
   */
  private readonly onStage = new Set<string>() // actor ids
  /**
   * Set while the lamps are lit, so it also tells `syncActor` and `darken` whether there is
   * anything to switch.
   */
  private timer: Phaser.Time.TimerEvent | null = null

  constructor(
    private readonly scene: Phaser.Scene,
    mapObjects: readonly MapObject[],
    assetKey: string,
  ) {
    function named(name: string): MapObject {
      const object = mapObjects.find((candidate) => candidate.name === name)
      if (!object) throw new Error(`[StageLighting] missing map object: ${name}`)
      return object
    }
    this.stage = named('stage_deck')
    this.lamps = LAMPS.map(({ name, lensX, beamX, aim, phase }) => {
      const lamp = named(name)
      function colourAt(x: number): number {
        const pixel = scene.textures.getPixel(x, LENS_Y, objectsKey(assetKey), lamp.file)
        if (!pixel) throw new Error(`[StageLighting] missing lamp palette: ${name}`)
        return pixel.color
      }
      // A map object's `y` is its bottom edge, so the height is subtracted first: with y 300 and
      // height 50, the lens is at 263.
      const lens = { x: lamp.x + lensX, y: lamp.y - lamp.height + LENS_Y + 1 }
      const aimX = this.stage.x + this.stage.width * aim
      return { ...lens, colour: colourAt(lensX), beamColour: colourAt(beamX), aimX, phase }
    })
    this.graphics = scene.add.graphics().setDepth(depths.stageLights).setVisible(false)
  }

  /** Called for every actor that comes, moves or leaves. */
  syncActor({ actorId, actorKind, scene, sprite }: SceneActor, isPresent = true): void {
    // A destroyed graphics object is inactive. An actor that leaves after `destroy` must not start
    // a new timer or draw.
    if (!this.graphics.active) return
    const performs = isPresent && actorKind === 'role' && scene === this.scene && sprite?.visible && this.holds(sprite)
    if (performs) this.onStage.add(actorId)
    else this.onStage.delete(actorId)
    if (this.onStage.size === 0) this.darken()
    else if (!this.timer) this.lightUp()
  }

  destroy(): void {
    this.timer?.remove()
    this.graphics.destroy()
  }

  /**
   * `stage.y` is the bottom edge, and all edges count as on the stage: for y 300 and height 50, y
   * may be 250 to 300.
   */
  private holds({ x, y }: MapPoint): boolean {
    const { stage } = this
    return x >= stage.x && x <= stage.x + stage.width && y >= stage.y - stage.height && y <= stage.y
  }

  private lightUp(): void {
    const { time } = this.scene
    const startedAt = time.now
    this.graphics.setVisible(true)
    // Drawn at once, because the timer first fires only after `REDRAW_MS`.
    this.draw(0)
    this.timer = time.addEvent({ delay: REDRAW_MS, loop: true, callback: () => this.draw(time.now - startedAt) })
  }

  private darken(): void {
    // Reached on every sync while the stage is empty, so usually there is nothing to do.
    if (!this.timer) return
    this.timer.remove()
    this.timer = null
    this.graphics.clear().setVisible(false)
  }

  private draw(elapsedMs: number): void {
    const { graphics } = this
    const floor = this.stage.y - 20
    graphics.clear()
    for (const { x, y, colour, beamColour, aimX, phase } of this.lamps) {
      // From -1 to 1. The phases differ by half a turn, so the lamps swing in opposite directions:
      // at 1600 ms one is at 1, the other at -1.
      const swing = Math.sin((elapsedMs / SWEEP_MS) * 2 * Math.PI + phase)
      const aim = Math.round(aimX + swing * 18)
      // The beam is brightest at one end of its swing: alpha runs from 0.075 to 0.099.
      const alpha = 0.075 + (swing + 1) * 0.012
      graphics.fillStyle(beamColour, alpha).fillTriangle(x, y, aim - 42, floor, aim + 42, floor)
      // A narrower triangle over the first makes the middle of the beam brighter than its edges.
      graphics.fillStyle(beamColour, alpha * 0.6).fillTriangle(x, y, aim - 26, floor, aim + 26, floor)
      graphics.fillStyle(colour, 0.11 + (swing + 1) * 0.015).fillEllipse(aim, floor, 88, 22)
      graphics.fillStyle(colour, 0.45).fillRect(x - 2, y - 2, 4, 4)
    }
  }
}
