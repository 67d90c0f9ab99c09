import * as Phaser from 'phaser'
import { appearanceSheetKey, type ActorLook } from '@/game/sprites/looks/actor-look'
import { catOriginY } from '@/game/sprites/pets/pet-catalogue'
import { releaseAllSheets } from '@/game/sprites/sheets/sheet-compositor'

declare global {
  interface Window {
    stage?: StageScene // the scene that is shown, for the console and the browser test
  }
}

export class StageScene extends Phaser.Scene {
  closed = false
  readonly isActive = (): boolean => !this.closed // loaders call it, and load nothing more for a closed scene

  protected addActor(look: ActorLook, x: number, foot: number): Phaser.GameObjects.Sprite {
    const originY = 'kind' in look && look.kind === 'cat' ? catOriginY : 1
    return this.add.sprite(x, foot, appearanceSheetKey(look)).setOrigin(0.5, originY).setData({ look })
  }
}

/** Runs a scene of the real engine in an element. Returns the function that closes it. */
export function openStage(parent: HTMLElement, scene: StageScene, height: number): () => void {
  const game = new Phaser.Game({
    type: Phaser.AUTO,
    parent,
    width: parent.clientWidth,
    height,
    pixelArt: true,
    transparent: true,
    banner: false,
    audio: { noAudio: true },
    scene,
  })
  window.stage = scene
  return () => {
    scene.closed = true
    game.destroy(true)
    releaseAllSheets()
  }
}
