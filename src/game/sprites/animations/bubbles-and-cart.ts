/**
 * The frames of the emotes over actors' heads, on `ui/bubbles_32x32.png`, and of the cart, on
 * `characters/push_cart_items.png`.
 */
import type { Direction } from './city-animations'

/** The emotes over actors' heads, by the names that the backend sends, each with its two frames. */
export const emoteBubbleFrames = {
  unknown1: [4, 5],
  heart: [24, 25],
  exclaim_yellow: [40, 41],
  money: [42, 43],
  hammer: [44, 45],
  blank: [46, 47],
  badge: [48, 49],
  exclaim_red: [50, 51],
  question_blue: [52, 53],
  heartbreak: [54, 55],
  zzz: [56, 57],
  box: [58, 59],
  coin: [60, 61],
  question_yellow: [62, 63],
  gem: [64, 65],
  note: [66, 67],
  envelope: [68, 69],
  blade1: [72, 73],
  blade2: [74, 75],
  note2: [76, 77],
  unknown2: [80, 81],
  boom: [82, 83],
  night1: [84, 85],
  night2: [86, 87],
  angry: [90, 91],
  ellipsis: [92, 93],
  shy: [94, 95],
  droplet: [96, 97],
} satisfies Record<string, [number, number]>

export type BubbleEmote = keyof typeof emoteBubbleFrames

export const bubbleBaseInFrames = [10, 11, 12, 13] // the bubble pops up
export const bubbleBaseRestFrame = 14

/** The cart's frames are 64 × 64 pixels. */
export const cartAnims: Record<Direction, number[]> = {
  right: [0, 1, 2],
  up: [3, 4, 5],
  left: [6, 7, 8],
  down: [9, 10, 11],
}
export const cartFrameRate = 4

/** The cart's position relative to the resident who pushes it. */
export const cartOverlayOffsets: Record<Direction, { x: number; y: number; inFront: boolean }> = {
  right: { x: 32, y: 4, inFront: false },
  up: { x: -2, y: 0, inFront: false },
  left: { x: -32, y: 4, inFront: false },
  down: { x: -2, y: 32, inFront: true },
}
