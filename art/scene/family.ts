/*
 * Gathers the drawing functions of the scene under the names of their files and offers them as one
 * family. Nothing is drawn while the table is built, because each entry is a function that runs
 * later.
 */
import { drawing, type Family } from '../family'
import type { Canvas } from '../tools/canvas'
import { bubbleSheet } from './bubble'
import { carriedSheet } from './carried'
import { cartSheet } from './cart'
import { PANELS, panel, progressBar, tail, thoughtDots } from './panels'
import { basketball, streetStall, weightPlates } from './props'

/**
 * A new entry in `PANELS` gets its picture here by itself, but a tail has to be added by hand.
 */
const PICTURES: Record<string, () => Canvas> = {
  'ui/bubbles_32x32': bubbleSheet,
  ...Object.fromEntries(Object.entries(PANELS).map(([name, paper]) => [`ui/${name}`, () => panel(paper)])),
  'ui/bubble_tail': () => tail(PANELS.bubble_panel!),
  'ui/bubble_tail_sms': () => tail(PANELS.bubble_panel_sms!),
  'ui/bubble_thought_dots': thoughtDots,
  'ui/badge_bar': progressBar,
  'characters/push_cart_items': cartSheet,
  'sprites/pickup_items': carriedSheet,
  'sprites/street_stall': streetStall,
  'sprites/gym_weight_plate_32x32': weightPlates,
  'sprites/basketball': basketball,
}

/** What every scene of the city loads before it can be shown. */
export const scene: Family = {
  name: 'scene',
  // `ui/badge_bar` becomes public/assets/ui/badge_bar.png.
  pictures: () => Object.entries(PICTURES).map(([name, draw]) => drawing(`public/assets/${name}.png`, draw)),
}
