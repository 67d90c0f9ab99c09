/** Skips pictures outside the view. The engine would draw them all, although a phone shows only part of a street. */
import * as Phaser from 'phaser'

type Camera = Phaser.Cameras.Scene2D.Camera
type GameObject = Phaser.GameObjects.GameObject

const { Image, Sprite } = Phaser.GameObjects

function isOutOfSight(object: GameObject, { worldView: view }: Camera): boolean {
  if (!(object instanceof Image || object instanceof Sprite) || object.scrollFactorX !== 1) return false
  const reach = Math.abs(object.displayWidth) + Math.abs(object.displayHeight) // enough for any origin and angle
  const { x, y } = object
  return x + reach < view.x || x - reach > view.right || y + reach < view.y || y - reach > view.bottom
}

/** Pictures that aren't drawn stay `visible`, and go on moving. */
export function drawOnlyWhatIsSeen({ cameras }: Phaser.Scene): void {
  cameras.getVisibleChildren = (children, camera) =>
    children.filter((child) => child.willRender(camera) && !isOutOfSight(child, camera))
}
