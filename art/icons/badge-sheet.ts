import { BADGE_KEYS, badgeFrame, badgeSize } from '@/game/core/playback/activity-badges'
import { Canvas } from '../tools/canvas'
import { BADGES } from './drawings/badges'
import { sketch } from './sketch'

const RIM = 0.9 // a strong pale edge, so that badges stand out from the scene

export function badgeSheet(): Canvas {
  const sheet = new Canvas(BADGE_KEYS.length * badgeSize, badgeSize)
  for (const [badge, text] of Object.entries(BADGES))
    sheet.draw(sketch(text, badgeSize, badgeSize, RIM), badgeFrame(badge) * badgeSize, 0)
  return sheet
}
