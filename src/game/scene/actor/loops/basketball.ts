/** Throws a ball at a hoop again and again. Sets the animation's frames itself to keep hands and ball together. */
import { colorTokenToInt } from '@/ui-kit/tokens/read-tokens'
import { comeToRest } from '../animation-keys'
import type { BodyOf } from '../body-types'
import { eachFrame, type Stop } from '../each-frame'
import type { SceneActor } from '../scene-actor'
import { basketballShotAt, RIM, type Shot } from './basketball-shot'

const basketballTextureKey = 'park_basketball'

export function startBasketballLoop(actor: SceneActor, body: BodyOf<'basketball'>): Stop {
  const { scene, sprite } = actor
  const spot = scene?.anchors.resolveAnchorStaticPoint(body.at, actor.actorId)
  if (!scene || !sprite || !spot) throw new Error('basketball requires a mounted actor and shooting pose')
  if (!scene.textures.exists(basketballTextureKey)) throw new Error('basketball texture not prepared')
  // Multiplies offsets towards the hoop to get screen directions. Any direction other than right,
  // including none, counts as left.
  const side = body.direction === 'right' ? 1 : -1

  const showShooter = ({ action, frame, offset, facing }: Shot) => {
    actor.glideTo({ x: spot.x + side * offset, y: spot.y })
    // With the hoop on the left, `side` is -1: facing 1 gives -1 and so left, and facing -1 on the
    // way back gives right.
    actor.keepAnim(actor.animKey(action, side * facing === 1 ? 'right' : 'left'))
    sprite.anims.pause(sprite.anims.currentAnim?.frames[frame])
  }
  showShooter(basketballShotAt(0)) // fails if an animation is missing, so it runs before the ball is created

  const ball = scene.add.image(spot.x, spot.y, basketballTextureKey)
  const shadow = scene.add.ellipse(spot.x, spot.y - 4, 12, 4, colorTokenToInt('--px-ink'), 0.25).setDepth(spot.y - 1)
  const showBall = (shot: Shot) => {
    // Scales the path to the real rim: with the feet at 300 and the rim at 180, a ball at x 90
    // lands at 300 - 120 * 90 / 90 = 180.
    const x = spot.x + ((body.rim.x - spot.x) * shot.ball.x) / RIM.x
    // Both differences are negative above the feet, so the height is positive: a rim 168 px up and
    // a ball at y -84 give 168.
    const height = ((body.rim.y - spot.y) * shot.ball.y) / RIM.height
    ball.setPosition(x, spot.y - height).setAngle(side * shot.angle)
    // In the net the ball is sorted just above the hoop's depth, otherwise by the shooting spot.
    ball.setDepth(shot.isInNet ? body.hoop_depth + 0.5 : spot.y + 1)
    // The shadow has its full size up to a height of 12 px and shrinks to 0.45 at 111 px.
    shadow.setX(x).setScale(Math.max(0.45, 1 - Math.max(0, height - 12) / 180))
  }
  showBall(basketballShotAt(0))

  let seconds = 0
  function step(_time: number, delta: number): void {
    seconds += delta / 1000
    const shot = basketballShotAt(seconds)
    showShooter(shot)
    showBall(shot)
  }
  // Also runs when the sprite is destroyed, so the actor may have none left. `showShooter` leaves
  // the animation paused, hence the resume.
  function onStop(): void {
    ball.destroy()
    shadow.destroy()
    actor.sprite?.anims.resume()
    comeToRest(actor)
  }
  return eachFrame(scene, step, { sprite, onStop })
}
