/** A short walk that shows an appearance from every side: out of the door, to a window, a glance inside, and back. */
import type { Appearance } from '@/game/core/world/records'
import { cityCharacterAnims, type AnimationSpec } from '@/game/sprites/animations/city-animations'
import { bundleLayerUrls } from '@/game/sprites/sheets/character-sheets'
import { withLayers } from '@/game/sprites/sheets/layer-pictures'
import { bundleFramePosition, bundleSheetLayout, sourceFramesOf } from '@/game/sprites/sheets/sheet-layout'

interface Leg {
  animation: AnimationSpec
  seconds: number
  from: number // pixels from the left edge of the street's picture
  to: number
}

interface Pose {
  x: number // pixels from the left edge of the street's picture
  frame: { x: number; y: number } // on the resident's sheet
}

const DOOR = 216
const WINDOW = 330
const PACE = 38 // pixels a second

const { idle, walk } = cityCharacterAnims
const stand = (animation: AnimationSpec, at: number, seconds: number): Leg => ({ animation, seconds, from: at, to: at })
const go = (from: number, to: number): Leg => ({
  animation: to > from ? walk.right : walk.left,
  seconds: Math.abs(to - from) / PACE,
  from,
  to,
})

const HOME = stand(idle.down, DOOR, 2.5)
const LEGS = [go(DOOR, WINDOW), stand(idle.up, WINDOW, 1.5), stand(idle.down, WINDOW, 2), go(WINDOW, DOOR), HOME]
const ROUND = LEGS.reduce((sum, { seconds }) => sum + seconds, 0)

function poseOn({ animation, seconds, from, to }: Leg, since: number): Pose {
  const frames = sourceFramesOf(animation)
  return {
    x: Math.round(from + ((to - from) * since) / seconds),
    frame: bundleFramePosition('base', frames[Math.floor(since * animation.rate) % frames.length]!),
  }
}

export function strollPose(seconds: number): Pose {
  let left = seconds % ROUND
  for (const leg of LEGS) {
    if (left < leg.seconds) return poseOn(leg, left)
    left -= leg.seconds
  }
  return poseOn(HOME, 0)
}

/** The pose in which the resident stops in the street and faces the player. */
export const showingOff = ({ x }: Pose, seconds: number): Pose => poseOn(stand(idle.down, x, 1), seconds)

export const renderStrollSheet = (look: Appearance): Promise<HTMLCanvasElement> =>
  withLayers(bundleLayerUrls(look, 'base'), (layers) => {
    const { width, height } = bundleSheetLayout('base')
    const sheet = Object.assign(document.createElement('canvas'), { width, height })
    for (const layer of layers) sheet.getContext('2d')?.drawImage(layer, 0, 0)
    return sheet
  })
