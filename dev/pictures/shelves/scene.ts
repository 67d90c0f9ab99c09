/** Pictures that the client loads for every scene. */
import { keysOf } from '@/app/labels/keys-of'
import { BADGE_KEYS, badgeFrame, badgeSize } from '@/game/core/playback/activity-badges'
import {
  bubbleBaseInFrames,
  bubbleBaseRestFrame,
  cartFrameRate,
  cartAnims,
  cartOverlayOffsets,
  emoteBubbleFrames,
} from '@/game/sprites/animations/bubbles-and-cart'
import { cityCharacterAnims, sheetDirections } from '@/game/sprites/animations/city-animations'
import { SCENE } from '../../../art/sheets'
import { alone, only, resident, stills, type Item, type Part, type Shelf } from '../part'
import { CITIZEN } from './citizen'

/**
 * Turns frame numbers into positions on a sheet with ten columns of 32 px: frame 23 is at column
 * 3, row 2, so x is 96 and y is 64.
 */
const bubblePart = (frames: number[], rate: number, top = 0): Part => ({
  files: ['ui/bubbles_32x32.png'],
  width: 32,
  height: 32,
  rate,
  top,
  frames: frames.map((frame) => ({ x: (frame % 10) * 32, y: Math.floor(frame / 10) * 32 })),
})

/**
 * The resting base is a still part that starts 32 px down, and the emote plays above it. The
 * height of 40 counts only the top 8 px of the base.
 */
const emotes = keysOf(emoteBubbleFrames).map((name): Item => ({
  label: name,
  width: 32,
  height: 40,
  parts: [bubblePart([bubbleBaseRestFrame], 1, 32), bubblePart(emoteBubbleFrames[name], 4)],
}))
// The rest frame comes last, so the opening ends on the base that the other emotes stand on.
emotes.push(alone('popping in', bubblePart([...bubbleBaseInFrames, bubbleBaseRestFrame], 10)))

const carts = sheetDirections.map((direction): Item => {
  const { x, y, inFront } = cartOverlayOffsets[direction]
  // With no offset the cart is centred: 32 px from the left and 64 wide, its middle is at 64, half
  // of the item's width. The offsets then move it for each direction.
  const cart: Part = {
    files: ['characters/push_cart_items.png'],
    width: 64,
    height: 64,
    rate: cartFrameRate,
    left: 32 + x,
    top: y,
    frames: cartAnims[direction].map((frame) => ({ x: frame * 64, y: 0 })),
  }
  // A resident is 32 px wide, so starting at 48 puts its middle at 64 too.
  const pushing = { ...resident(CITIZEN, 'push_cart', cityCharacterAnims.push_cart[direction]), left: 48 }
  // A later part covers an earlier one, so the cart comes last when it is in front of the
  // resident.
  return { label: direction, width: 128, height: 100, parts: inFront ? [pushing, cart] : [cart, pushing] }
})

/**
 * A sample of frames from a sheet with ten columns, read as in `bubblePart`: frame 139 is at x
 * 288, y 416.
 */
const carried = [2, 16, 84, 96, 112, 139].map((frame) =>
  alone(`item ${frame}`, {
    files: ['sprites/pickup_items.png'],
    width: 32,
    height: 32,
    frames: [{ x: (frame % 10) * 32, y: Math.floor(frame / 10) * 32 }],
  }),
)

/**
 * The badges lie in one row, so the frame number times the size gives x, and y stays 0.
 */
const badges = BADGE_KEYS.map((badge) =>
  alone(badge, {
    files: ['ui/badges.png'],
    width: badgeSize,
    height: badgeSize,
    frames: [{ x: badgeFrame(badge) * badgeSize, y: 0 }],
  }),
)

export const scene = (): Shelf[] => [
  { title: 'Emotes', ground: 'grass', items: emotes },
  { title: 'Badges', ground: 'pavement', items: badges },
  { title: 'Carried and given', ground: 'grass', items: carried },
  { title: 'Push cart', ground: 'pavement', items: carts },
  {
    title: 'Bubbles and street things',
    ground: 'pavement',
    items: stills(only(SCENE, /panel|dots|bar|stall|ball|plate/)),
  },
]
