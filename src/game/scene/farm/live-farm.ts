/** Draws a farm's plots, pens and animals over its map. An error in one plot or pen doesn't affect the others. */
import type Phaser from 'phaser'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { reportError } from '@/app/telemetry/crash-reports'
import type { FarmPlot, FarmState, ScenePenState } from '@/game/core/world/records'
import { colorTokenToInt } from '@/ui-kit/tokens/read-tokens'
import { eachFrame } from '../actor/each-frame'
import type { MapObject, MapPoint, MapRect } from '../map/map-data'
import type { BaseScene } from '../scenes/base-scene'
import { plotTiles } from './field-pictures'
import { advancePen, updatePen, type Pen } from './pen'
import { farmPenObjectVisible } from './pen-rules'

/**
 * The sprite may be anything that can be shown or hidden; the fields of `obj` decide when that
 * happens.
 */
export interface PenObject {
  sprite: { setVisible(isVisible: boolean): unknown }
  obj: MapObject
}

export class FarmProjection {
  private readonly plots = new Map<string, Phaser.GameObjects.Image[]>() // by the name of their area
  private readonly pens = new Map<string, Pen>()
  /**
   * An entry exists only after a complete drawing. An area without one is drawn again at the next
   * `apply`, even if its state is the same.
   */
  private readonly signatures = new Map<string, string>() // the state that each area shows, as JSON
  private readonly ledAway = new Set<string>() // ids of animals that an actor leads; their pen doesn't show them

  constructor(
    private readonly scene: BaseScene,
    private readonly penObjects: readonly PenObject[],
  ) {
    // Until a state arrives, each pen looks unbuilt: objects for a built pen are hidden and the
    // others shown.
    for (const { sprite, obj } of penObjects) sprite.setVisible(!obj.farm_pen_built)
    eachFrame(scene, (_time, delta) => this.pens.forEach((pen) => advancePen(pen, delta)))
  }

  apply({ farm_place_id: farmId, plots, pens }: FarmState): void {
    const { mapKey } = this.scene
    // Returns before anything is drawn, so a state for another farm leaves the present picture as
    // it is.
    if (farmId !== mapKey) return report(new Error(`农场 scene 实例归属错误: scene=${mapKey}, farm=${farmId}`))

    const plotIds = sortedIds(plots.map((plot) => plot.plot_id))
    // A wrong set of plots leaves the old plots in place, and the pens are still updated. A
    // duplicate is caught too: the ids 2, 1, 1 give '1,1,2'.
    if (plotIds !== '1,2') report(new Error(`农场必须正好投影两块田: ${plotIds}`))
    else for (const plot of plots) this.show(`plot_${Number(plot.plot_id)}_area`, plot, this.showPlot)

    const penIds = sortedIds(pens.map((pen) => pen.pen_id))
    if (penIds !== '1,2,3') report(new Error(`农场必须正好投影三个畜栏: ${penIds}`))
    else for (const pen of pens) this.show(`pen_${Number(pen.pen_id)}_area`, pen, this.showPen)
    // Must come after the pens are updated: a new sprite starts out visible, even if its animal is
    // being led away.
    this.syncAnimalVisibility()
  }

  penPointOf(animalId: string): MapPoint | null {
    return [...this.pens.values()].find(({ animals }) => animals.has(animalId))?.animals.get(animalId)?.at ?? null
  }

  setLedAway(animalId: string, isLedAway: boolean): void {
    if (isLedAway) this.ledAway.add(animalId)
    else this.ledAway.delete(animalId)
    this.syncAnimalVisibility()
  }

  private syncAnimalVisibility(): void {
    for (const { animals } of this.pens.values())
      for (const [id, { sprite }] of animals) sprite.setVisible(!this.ledAway.has(id))
  }

  /** Draws an area whose state has changed. `draw` returns false if pictures are missing; the next call retries. */
  private show<State>(name: string, state: State, draw: (name: string, state: State, area: MapRect) => boolean): void {
    const signature = JSON.stringify(state)
    if (this.signatures.get(name) === signature) return
    // Forgets the old state before drawing. If `draw` throws halfway, the area matches neither
    // state, so even a return to the old one must draw again.
    this.signatures.delete(name)
    try {
      const area = this.scene.points.fieldAreas.get(name)
      if (!area) throw new Error(`农场地图缺少 field_area:${name}`)
      if (draw(name, state, area)) this.signatures.set(name, signature)
    } catch (error) {
      report(error)
    }
  }

  /**
   * An arrow function, because `show` calls it without an object and `this` would otherwise be
   * lost.
   */
  private readonly showPlot = (name: string, plot: FarmPlot, area: MapRect): boolean => {
    const { soil, plants, unknownCrops } = plotTiles(plot, area)
    const isThere = ({ texture }: { texture: string }) => this.scene.textures.exists(texture)
    for (const crop of unknownCrops) reportDisplayGap('farm.crop', crop)
    // The old images go only after `plotTiles` has succeeded, so an error there leaves the
    // previous picture standing.
    for (const image of this.plots.get(name) ?? []) image.destroy()
    const { add } = this.scene
    const withered = colorTokenToInt('--px-text-dim')
    this.plots.set(name, [
      ...soil.filter(isThere).map(({ x, y, texture, frame }) => add.image(x, y, texture, frame).setOrigin(0)),
      ...plants.filter(isThere).map(({ x, y, texture, frame, scale, isDead }) => {
        // The origin is at the plant's foot and the depth is its y, so plants further down cover
        // those behind them.
        const plant = add.image(x, y, texture, frame).setOrigin(0.5, 1).setScale(scale).setDepth(y)
        return isDead ? plant.setTint(withered).setAlpha(0.72) : plant
      }),
    ])
    return [...soil, ...plants].every(isThere)
  }

  private readonly showPen = (name: string, state: ScenePenState, area: MapRect): boolean => {
    // Comes before `updatePen`, so the pen's objects show the new state even if that call throws.
    // Both ids go through `Number`, so '2' matches 2.
    for (const { sprite, obj } of this.penObjects)
      if (Number(obj.farm_pen_id) === Number(state.pen_id)) sprite.setVisible(farmPenObjectVisible(obj, state))
    // Keeps the same pen across updates, since its map holds where the animals stand and walk.
    const pen = this.pens.get(name) ?? { scene: this.scene, area, animals: new Map() }
    this.pens.set(name, pen)
    return updatePen(pen, state)
  }
}

/**
 * Sorts by value: as text, 10 would come before 2.
 */
const sortedIds = (ids: (string | number)[]): string =>
  ids
    .map(Number)
    .sort((a, b) => a - b)
    .join()

const report = (error: unknown): void => reportError(error, { stage: 'farm_projection', errorClass: 'bug' })
