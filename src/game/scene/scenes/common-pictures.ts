/** Loads a scene's pictures. The scene waits for its map (`loadPictures`), but not for decorations (`decorate`). */
import type * as Phaser from 'phaser'
import { badgeSize } from '@/game/core/playback/activity-badges'
import { assetAddress, loadMeanwhile } from '@/game/sprites/asset-images'
import { ensureFileTexture, type FrameSize } from '@/game/sprites/engine-textures'

export interface Decoration {
  file: string // path below the folder `assets`
  frame?: FrameSize // only for sheets of frames
}

export const streetStallTexture = 'street_stall'

const square = (size: number): FrameSize => ({ frameWidth: size, frameHeight: size })

/** Every scene loads these pictures, for its actors and street stalls. */
export const commonDecorations: readonly [key: string, Decoration][] = [
  ['bubbles', { file: 'ui/bubbles_32x32.png', frame: square(32) }],
  ['pickup_items', { file: 'sprites/pickup_items.png', frame: square(32) }],
  ['cart', { file: 'characters/push_cart_items.png', frame: square(64) }],
  ['badges', { file: 'ui/badges.png', frame: square(badgeSize) }],
  ['badge_bar', { file: 'ui/badge_bar.png', frame: { frameWidth: 16, frameHeight: 2 } }],
  [streetStallTexture, { file: 'sprites/street_stall.png' }],
  ['gym_weight_plate', { file: 'sprites/gym_weight_plate_32x32.png' }],
  ...[
    'bubble_panel',
    'bubble_panel_sms',
    'bubble_panel_thought',
    'bubble_tail',
    'bubble_tail_sms',
    'bubble_thought_dots',
  ].map((key): [string, Decoration] => [key, { file: `ui/${key}.png` }]),
]

/** Loads decorations while the scene runs. `onLate` must renew sprites that were made without their picture. */
export function decorate(
  scene: Phaser.Scene & { isShuttingDown: boolean },
  decorations: Iterable<[string, Decoration]>,
  onLate: (key: string) => void = () => {},
): void {
  const isActive = () => !scene.isShuttingDown
  for (const [key, { file, frame }] of decorations)
    if (!scene.textures.exists(key))
      void loadMeanwhile(isActive, async () => {
        if (await ensureFileTexture(scene, key, file, { isActive }, frame)) onLate(key)
      })
}

export function loadPictures(scene: Phaser.Scene, files: ReadonlyMap<string, string>): void {
  for (const [key, file] of files) if (!scene.textures.exists(key)) scene.load.image(key, assetAddress(file))
}
