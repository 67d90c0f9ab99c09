/** One shot at the hoop, as a function of time: throw, score, fetch the ball, walk back. */
import type { MapPoint } from '../../map/map-data'
import { lerp } from '../movement-arithmetic'

const basketballCycleSeconds = 6.8
/** `ballAt` assumes a rim at this distance and height, in px; the loop scales the ball's path to the real rim. */
export const RIM = { x: 90, height: 84 }

interface Shooter {
  action: 'idle' | 'throw' | 'walk' | 'pick_up'
  frame: number
  offset: number // px towards the hoop
  facing: 1 | -1 // towards the hoop, or away from it
}

export interface Shot extends Shooter {
  ball: MapPoint
  angle: number // degrees
  isInNet: boolean
}

const HELD = { x: 12, y: -18 }
/** Where the hands are in each frame of the throw, until they let go of the ball. */
const HANDS_X = [12, 12, 14, 18, 18, 16, 14, 12, 12]
const HANDS_Y = [-18, -18, -17, -16, -19, -24, -28, -34, -34]

export function basketballShotAt(seconds: number): Shot {
  const t = seconds % basketballCycleSeconds
  const shooter = shooterAt(t)
  const ball = ballAt(t, shooter)
  return {
    ...shooter,
    ball,
    angle: t >= 1.5 && t < 3.44 ? Math.floor(t * 8) * 90 : 0,
    isInNet: t >= 1.5 && t < 2.74 && ball.x >= 78 && ball.y >= -95 && ball.y < -49,
  }
}

function shooterAt(t: number): Shooter {
  const frames = (since: number, rate: number) => Math.floor((t - since) * rate)
  if (t >= 0.6 && t < 2) return { action: 'throw', frame: Math.min(13, frames(0.6, 10)), offset: 0, facing: 1 }
  if (t >= 3.1 && t < 4)
    return { action: 'walk', frame: frames(3.1, 8) % 6, offset: lerp(0, 52, (t - 3.1) / 0.9), facing: 1 }
  if (t >= 4 && t < 5.2) return { action: 'pick_up', frame: Math.min(11, frames(4, 10)), offset: 52, facing: 1 }
  if (t >= 5.2 && t < 6.1)
    return { action: 'walk', frame: frames(5.2, 8) % 6, offset: lerp(52, 0, (t - 5.2) / 0.9), facing: -1 }
  return { action: 'idle', frame: frames(0, 4) % 6, offset: 0, facing: 1 }
}

function ballAt(t: number, { frame, offset }: Shooter): MapPoint {
  /** Returns the ball's place on its way from `from` to `to`. Half-way, it is `height` px above the straight line. */
  const arc = (start: number, end: number, from: [number, number], to: [number, number], height = 0) => {
    const u = Math.min(1, (t - start) / (end - start))
    return { x: lerp(from[0], to[0], u), y: lerp(from[1], to[1], u) - 4 * height * u * (1 - u) }
  }
  if (t < 0.6) return HELD
  if (t < 1.5) return { x: HANDS_X[Math.min(8, frame)]!, y: HANDS_Y[Math.min(8, frame)]! }
  if (t < 2.4) return arc(1.5, 2.4, [12, -34], [90, -84], 58)
  if (t < 2.74) return arc(2.4, 2.74, [90, -84], [90, -12]) // through the net
  if (t < 3.16) return arc(2.74, 3.16, [90, -12], [78, -12], 23)
  if (t < 4.5) return arc(3.16, 3.44, [78, -12], [70, -12], 7) // a last bounce, then it rests
  if (t < 5.2) return arc(4.5, 5, [70, -12], [64, -18]) // picked up
  return t < 6.1 ? { x: offset - 12, y: -18 } : HELD
}
