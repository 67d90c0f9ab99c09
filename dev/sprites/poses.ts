/** One actor in everything it can do, each animation under its name. */
import * as Phaser from 'phaser'
import { appearanceSheetKey, type ActorLook } from '@/game/sprites/actor-look'
import { ensureActionSheet, ensurePoolSheet, registerActorTexture } from '@/game/sprites/actor-textures'
import { farmToolActions } from '@/game/sprites/farm-catalogue'
import { farmToolAnimKey, farmToolOverlayOffset, loadFarmToolTexture } from '@/game/sprites/farm-tools'
import { keysOf } from '@/game/sprites/keys-of'
import { catOriginY } from '@/game/sprites/pet-catalogue'
import { animationBundles, directions, performerTemplates } from '@/game/sprites/sheet-layout'

const SCALE = 1.5

export class PosesScene extends Phaser.Scene {
  constructor(private readonly look: ActorLook) {
    super('poses')
  }

  async create(): Promise<void> {
    const { look } = this
    await registerActorTexture(this, look)
    if (!('kind' in look) && look.wardrobe !== 'farm') {
      const names = [...keysOf(animationBundles), ...keysOf(performerTemplates), 'soak' as const]
      await Promise.all(names.map((name) => ensureActionSheet(this, look, name)))
      await ensurePoolSheet(this, look)
    }
    const isFarmHand = !('kind' in look) && look.wardrobe === 'farm'
    const cell = isFarmHand ? { width: 200, height: 190 } : { width: 100, height: 116 } // rods are long
    const stem = `${appearanceSheetKey(look)}_`
    const textures = this.textures.getTextureKeys()
    const animations = textures
      .flatMap((texture) => this.anims.getAnimsFromTexture(texture))
      .filter((key) => key.startsWith(stem))
    const columns = Math.floor(this.scale.width / cell.width)
    this.scale.resize(this.scale.width, Math.ceil(animations.length / columns) * cell.height)
    animations.forEach((key, i) => {
      const x = ((i % columns) + 0.5) * cell.width
      const foot = (Math.floor(i / columns) + 1) * cell.height - (isFarmHand ? 60 : 18)
      const originY = 'kind' in look && look.kind === 'cat' ? catOriginY : 1
      this.add.sprite(x, foot, '').setOrigin(0.5, originY).setScale(SCALE).play({ key, repeat: -1 })
      void this.addTool(key.slice(stem.length), x, foot)
      this.add.text(x, foot + 2, key.slice(stem.length), { fontSize: '10px', resolution: 2 }).setOrigin(0.5, 0)
    })
  }
  /** What a farm hand works with, over the body and in step with it. */
  private async addTool(suffix: string, x: number, foot: number): Promise<void> {
    const action = keysOf(farmToolActions).find((name) => suffix.startsWith(name))
    const direction = directions.find((name) => suffix.endsWith(name))
    const tool = action && farmToolActions[action]
    if (!direction || !tool) return
    await loadFarmToolTexture(this, tool.texture)
    this.add
      .sprite(x, foot + farmToolOverlayOffset(tool.frameSize) * SCALE, '')
      .setOrigin(0.5, 1)
      .setScale(SCALE)
      .setDepth(direction === 'up' ? -1 : 1)
      .play({ key: farmToolAnimKey(this, action, direction), repeat: -1 })
  }
}
