/** The pictures that actors may need in any scene. */
import type * as Phaser from 'phaser'
import { BADGE_KEYS, badgeTextureKey } from '@/game/core/playback/activity-badges'
import { specialEmotes } from '@/game/sprites/animations'
import { assetAddress } from '@/game/sprites/asset-images'

export const streetStallTexture = 'street_stall'

const sheets: [key: string, file: string, frameWidth: number, frameHeight: number][] = [
  ['bubbles', 'ui/bubbles_32x32.png', 32, 32],
  ['pickup_items', 'sprites/pickup_items.png', 32, 32],
  ['cart', 'characters/push_cart_items.png', 64, 64],
  ['badge_bar', 'ui/badges/badge_bar.png', 16, 2],
]

const badges = [...BADGE_KEYS, ...Object.values(specialEmotes)]
const bubbleParts = ['bubble_panel', 'bubble_panel_sms', 'bubble_panel_thought', 'bubble_tail', 'bubble_thought_dots']

const pictures = new Map<string, string>([
  [streetStallTexture, 'sprites/street_stall.png'],
  ['gym_weight_plate', 'sprites/gym_weight_plate_32x32.png'],
  ...bubbleParts.map((key) => [key, `ui/${key}.png`] as const),
  ...badges.map((badge) => [badgeTextureKey(badge), `ui/badges/${badge}.png`] as const),
])

/** Queues those that aren't loaded yet. `files` maps texture keys to files of the folder `assets`. */
export function loadPictures(scene: Phaser.Scene, files: ReadonlyMap<string, string>): void {
  for (const [key, file] of files) if (!scene.textures.exists(key)) scene.load.image(key, assetAddress(file))
}

export function preloadCommonPictures(scene: Phaser.Scene): void {
  loadPictures(scene, pictures)
  for (const [key, file, frameWidth, frameHeight] of sheets)
    if (!scene.textures.exists(key)) scene.load.spritesheet(key, assetAddress(file), { frameWidth, frameHeight })
}
