/** The card that hides the city while the player's resident changes place. It names the new place and the time. */
import type * as Phaser from 'phaser'
import { translate } from '@/app/messages/catalogue'
import { sceneDisplayName } from '@/game/core/world/scene-registry'
import { colorTokenToInt, tokenTextStyle } from '@/ui-kit/tokens/read-tokens'
import type { SceneCanvasSource } from '../runtime/scene-deps'
import { fixTextSize, pixelTextMetrics } from './pixel-text'
import { pixelFontSize } from './ui-pixels'

export interface CardTexts {
  to: string
  time: string // such as 08:00, or ''
  character: string // the resident's name, or ''
}

export interface TransitionCard {
  root: Phaser.GameObjects.Container
  /** Animates three dots while the place is still loading. `ms` is the time waited so far; null hides the dots. */
  showWaiting(ms: number | null): void
}

const BACKDROP_ALPHA = 0.92
const DOT_TURN_MS = 250

type CardSource = Pick<SceneCanvasSource, 'places' | 'sceneToPlaceIds' | 'gameTime' | 'viewerName'>

/** Returns the scene's main place, not one of the others that lie in the same scene. */
function placeOf(source: CardSource, sceneKey: string): string {
  try {
    return source.sceneToPlaceIds(sceneKey)[0] ?? sceneKey
  } catch {
    return sceneKey // an error here would stop the change of place
  }
}

export function cardTexts(source: CardSource, sceneKey: string): CardTexts {
  const { places, gameTime, viewerName } = source
  // The place's own name, as in the rest of the game. The name of the scene's map can differ.
  const place = places[sceneKey] ?? places[placeOf(source, sceneKey)]
  return {
    to: place?.name || sceneDisplayName(sceneKey),
    time: gameTime?.modern_time ?? '',
    character: viewerName,
  }
}

/** Draws the card in whole canvas pixels, so that its lines and dots are sharp. */
export function buildTransitionCard(scene: Phaser.Scene, { to, time, character }: CardTexts): TransitionCard {
  const { width, height } = scene.scale
  const small = pixelFontSize(scene, 12)
  const pixel = Math.round(small / 12)
  const middle = { x: Math.round(width / 2), y: Math.round(height / 2) }
  const cream = colorTokenToInt('--px-cream')

  function write(text: string, colorToken: string, size = small) {
    const style = tokenTextStyle({ colorToken, align: 'center', lineSpacing: 2 * pixel })
    const metrics = pixelTextMetrics(style.fontFamily, size)
    const wordWrap = { width: Math.max(140 * pixel, 0.86 * width), useAdvancedWrap: true }
    const label = fixTextSize(scene.add.text(0, 0, text, { ...style, fontSize: `${size}px`, metrics, wordWrap }))
    return label.setX(middle.x - Math.round(label.width / 2))
  }

  const isRoomy = width >= 640 * pixel
  const destination = write(to, '--px-text', 12 * pixel * (isRoomy ? 3 : 2))
  destination
    .setShadow(0, 2 * pixel, 'rgb(0 0 0 / 45%)')
    .setY(middle.y - Math.round(destination.height / 2) - 14 * pixel)
  const eyebrow = write(translate('chrome.transition.location'), '--px-red')
  eyebrow.setY(destination.y - 12 * pixel - eyebrow.height)
  const seamY = destination.y + destination.height + 12 * pixel
  const clock = write(time, '--px-cream').setY(seamY + 13 * pixel)
  const arrival = write(
    character
      ? translate('chrome.transition.character_arrived', { name: character })
      : translate('chrome.transition.arrived'),
    '--px-text-dim',
  ).setY(clock.y + (time ? clock.height + 6 * pixel : 0))

  // A dashed line, like the stitched seams of the interface, that fades out on both sides of a small diamond.
  const seam = scene.add.graphics({ x: middle.x, y: seamY })
  const stitch = (x: number, y: number, across: number, alpha: number) =>
    seam.fillStyle(cream, alpha).fillRect(x * pixel, y * pixel, across * pixel, pixel)
  for (let y = -2; y <= 2; y++) stitch(Math.abs(y) - 3, y, 6 - 2 * Math.abs(y), 1)
  for (let n = 0; n < 11; n++) for (const x of [8 + 7 * n, -12 - 7 * n]) stitch(x, 0, 4, 0.6 - 0.05 * n)

  const dotsY = arrival.y + arrival.height + 18 * pixel
  const dots = [-9, -1, 7].map((x) =>
    scene.add
      .rectangle(middle.x + x * pixel, dotsY, 2 * pixel, 2 * pixel, cream)
      .setOrigin(0)
      .setAlpha(0),
  )
  const backdrop = scene.add
    .rectangle(0, 0, width, height, colorTokenToInt('--px-bg-deep'), BACKDROP_ALPHA)
    .setOrigin(0)

  return {
    root: scene.add.container(0, 0, [backdrop, eyebrow, destination, seam, clock, arrival, ...dots]),
    showWaiting(ms) {
      const lit = ms === null ? null : Math.floor(ms / DOT_TURN_MS) % dots.length
      for (const [index, dot] of dots.entries()) dot.setAlpha(lit === null ? 0 : index === lit ? 1 : 0.3)
    },
  }
}
