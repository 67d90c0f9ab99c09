import type * as Phaser from 'phaser'
import type { MapPoint } from '../../map/map-data'
import { streetStallTexture } from '../common-pictures'

const footLine = 48 / 80 // where the seller stands, from the picture's top, as a fraction of its height

export function putUpStalls(scene: Phaser.Scene): (stalls?: readonly MapPoint[]) => void {
  const shown: Phaser.GameObjects.Image[] = []
  return (stalls = []) => {
    for (const stall of shown.splice(0)) stall.destroy()
    for (const { x, y } of stalls)
      shown.push(scene.add.image(x, y, streetStallTexture).setOrigin(0.5, footLine).setDepth(1))
  }
}
