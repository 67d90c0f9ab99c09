/** Fills a place's poses with people who do what each pose is for. */
import type { MapObject, MapPose } from '@/game/scene/map/map-data'
import { CAST, type Resident } from '../residents/cast'
import { chance } from './materials'
import type { Person } from './show'

const cast = Object.keys(CAST).filter((name): name is Resident => name in CAST)

export function crowd(poses: MapPose[], most = Infinity, stage: MapObject['fitout_stage'] = 'finished'): Person[] {
  return poses
    .filter(({ capabilities = [] }) => capabilities.includes('renovate') === (stage === 'renovating'))
    .sort((a, b) => chance(a.x, a.y) - chance(b.x, b.y))
    .slice(0, most)
    .map((pose, i) => {
      const { x, y, delta, direction } = pose
      return { who: cast[i % cast.length]!, x, y, delta, does: doing(pose), face: direction, frame: i, pose }
    })
}

/**
 * Returns the animation that the game shows at a pose. Washing and bathing have none of their own, and people are drawn
 * sitting only from the side.
 */
function doing({ capabilities = [], direction, sit_variant }: MapPose): string {
  if (capabilities.includes('sleep')) return 'sleep'
  if (capabilities.includes('renovate')) return 'renovation'
  if (capabilities.includes('wash')) return 'punch'
  if (capabilities.includes('bathe')) return 'push_cart'
  if (sit_variant) return direction === 'left' || direction === 'right' ? sit_variant : 'idle'
  return capabilities.includes('read') ? 'read' : 'idle'
}
