/** The pictures that actors may need in any scene. */
import type * as Phaser from 'phaser'
import { badgeSize } from '@/game/core/playback/activity-badges'
import { assetAddress } from '@/game/sprites/asset-images'

export const streetStallTexture = 'street_stall'

/** By texture key, with files of the folder `assets`, as are the pictures below. */
export const commonSheets = new Map([
  ['bubbles', { file: 'ui/bubbles_32x32.png', frameWidth: 32, frameHeight: 32 }],
  ['pickup_items', { file: 'sprites/pickup_items.png', frameWidth: 32, frameHeight: 32 }],
  ['cart', { file: 'characters/push_cart_items.png', frameWidth: 64, frameHeight: 64 }],
  ['badges', { file: 'ui/badges.png', frameWidth: badgeSize, frameHeight: badgeSize }],
  ['badge_bar', { file: 'ui/badge_bar.png', frameWidth: 16, frameHeight: 2 }],
])

const bubbleParts = [
  'bubble_panel',
  'bubble_panel_sms',
  'bubble_panel_thought',
  'bubble_tail',
  'bubble_tail_sms',
  'bubble_thought_dots',
]

export const commonPictures: ReadonlyMap<string, string> = new Map([
  [streetStallTexture, 'sprites/street_stall.png'],
  ['gym_weight_plate', 'sprites/gym_weight_plate_32x32.png'],
  ...bubbleParts.map((key) => [key, `ui/${key}.png`] as const),
])

/** Queues those that aren't loaded yet. `files` maps texture keys to files of the folder `assets`. */
export function loadPictures(scene: Phaser.Scene, files: ReadonlyMap<string, string>): void {
  for (const [key, file] of files) if (!scene.textures.exists(key)) scene.load.image(key, assetAddress(file))
}

export function preloadCommonPictures(scene: Phaser.Scene): void {
  loadPictures(scene, commonPictures)
  for (const [key, { file, ...frame }] of commonSheets)
    if (!scene.textures.exists(key)) scene.load.spritesheet(key, assetAddress(file), frame)
}
