/** A scene that shows all animations of one actor, each with its name. */
import { keysOf } from '@/app/labels/keys-of'
import { sheetDirections } from '@/game/sprites/animations/city-animations'
import { performerTemplates } from '@/game/sprites/animations/musicians-and-bathers'
import { farmToolActions, farmToolSheets } from '@/game/sprites/farm/farm-catalogue'
import { farmToolAnimKey, farmToolOverlayOffset, loadFarmToolTexture } from '@/game/sprites/farm/farm-tools'
import { appearanceSheetKey, type ActorLook } from '@/game/sprites/looks/actor-look'
import { ensureActionSheet, ensurePoolSheet, registerActorTexture } from '@/game/sprites/actor-textures'
import { animationBundles } from '@/game/sprites/sheets/sheet-layout'
import { tokenTextStyle } from '@/ui-kit/tokens/read-tokens'
import { StageScene } from './stage'

const SCALE = 2
/**
 * In the first row the cell ends at y = 160, so the feet are at 134 and the name ends at 154.
 */
const CELL = { width: 140, height: 160, below: 26 } // `below`: room under the feet
const FARM_CELL = { width: 280, height: 250, below: 80 } // larger, because fishing rods are long

/**
 * Pets have a `kind` and no wardrobe, so they must be ruled out first.
 */
const isFarmHand = (look: ActorLook): boolean => !('kind' in look) && look.wardrobe === 'farm'

export class PosesScene extends StageScene {
  constructor(private readonly look: ActorLook) {
    super('poses')
  }

  async create(): Promise<void> {
    // Must come first: the list of animations below is read from the textures that are registered
    // by then.
    await this.loadEverySheet()
    if (!this.isActive()) return
    const cell = isFarmHand(this.look) ? FARM_CELL : CELL
    const stem = `${appearanceSheetKey(this.look)}_`
    // Asks the engine instead of keeping a list here, so a new animation on a loaded sheet shows
    // up by itself.
    const animations = this.textures.getTextureKeys().flatMap((texture) => this.anims.getAnimsFromTexture(texture))
    // At least one column, or a narrow page would divide by zero. A width of 900 holds 6 cells of
    // 140; 20 animations then need 4 rows, so the canvas becomes 640 high.
    const columns = Math.max(1, Math.floor(this.scale.width / cell.width))
    this.scale.resize(this.scale.width, Math.ceil(animations.length / columns) * cell.height)
    animations.forEach((key, i) => {
      // Cells fill row by row. With 6 columns, number 7 is in the second column of the second row:
      // x = 210, bottom = 320.
      const x = ((i % columns) + 0.5) * cell.width
      const bottom = (Math.floor(i / columns) + 1) * cell.height
      const suffix = key.slice(stem.length)
      this.addActor(this.look, x, bottom - cell.below)
        .setScale(SCALE)
        .play({ key, repeat: -1 })
      this.addTool(suffix, x, bottom - cell.below)
      this.add.text(x, bottom - 6, suffix, tokenTextStyle({ colorToken: '--px-text-dim' })).setOrigin(0.5, 1)
    })
  }

  /**
   * The first registration is all that a pet needs. Farm hands also need their tools, and other
   * residents every action sheet and the pool sheet.
   */
  private async loadEverySheet(): Promise<void> {
    const { look, isActive } = this
    await registerActorTexture(this, look, { isActive })
    if ('kind' in look) return
    if (isFarmHand(look)) {
      await Promise.all(keysOf(farmToolSheets).map((tool) => loadFarmToolTexture(this, tool, { isActive })))
      return
    }
    // These load one after another, unlike the tools above, which load together.
    for (const name of [...keysOf(animationBundles), ...keysOf(performerTemplates), 'soak' as const])
      await ensureActionSheet(this, look, name, { isActive })
    await ensurePoolSheet(this, look, { isActive })
  }

  /** Adds the farm hand's tool to the body, with an animation that runs in step. */
  private addTool(suffix: string, x: number, foot: number): void {
    // The first action that begins the suffix wins, so a name that begins another one must come
    // after it in the catalogue. Animations without a tool or a direction end here and show the
    // body alone.
    const action = keysOf(farmToolActions).find((name) => suffix.startsWith(name))
    const direction = sheetDirections.find((name) => suffix.endsWith(name))
    const tool = action && farmToolActions[action]
    if (!direction || !tool) return
    // The offset is in pixels of the unscaled frame, so it grows with SCALE as the sprites do. An
    // actor who faces up hides the tool with the body, hence the lower depth.
    this.add
      .sprite(x, foot + farmToolOverlayOffset(tool.frameSize) * SCALE, '')
      .setOrigin(0.5, 1)
      .setScale(SCALE)
      .setDepth(direction === 'up' ? -1 : 1)
      .play({ key: farmToolAnimKey(this, action, direction), repeat: -1 })
  }
}
