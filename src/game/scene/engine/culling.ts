/** The engine draws all that a scene has, seen or not; a phone shows a quarter of a street, and everybody has a sheet to bind. */
import * as Phaser from 'phaser'

type Camera = Phaser.Cameras.Scene2D.Camera
type GameObject = Phaser.GameObjects.GameObject

const { Image, Sprite } = Phaser.GameObjects

function isOutOfSight(object: GameObject, { worldView: view }: Camera): boolean {
  if (!(object instanceof Image || object instanceof Sprite) || object.scrollFactorX !== 1) return false
  const reach = Math.abs(object.displayWidth) + Math.abs(object.displayHeight) // whatever its origin and its angle
  const { x, y } = object
  return x + reach < view.x || x - reach > view.right || y + reach < view.y || y - reach > view.bottom
}

/** Pictures beyond the camera's view are left out of a frame. They stay `visible`, and go on moving. */
export function drawOnlyWhatIsSeen({ cameras }: Phaser.Scene): void {
  cameras.getVisibleChildren = (children, camera) =>
    children.filter((child) => child.willRender(camera) && !isOutOfSight(child, camera))
}
