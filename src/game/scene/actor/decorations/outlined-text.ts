/** Outlined pixel text that keeps its size on the screen at any zoom. */
import type Phaser from 'phaser'
import { readTokenNumber, resolveTokenColor, tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import { fixTextSize, pixelTextMetrics } from '../../engine/pixel-text'
import { inverseCameraZoom, pixelFontSize, uiPixels } from '../../engine/ui-pixels'
import type { BaseScene } from '../../scenes/base-scene'

type Text = Phaser.GameObjects.Text

// Cached, because reading a CSS colour makes the browser recalculate styles: too slow for a hundred labels.
const colours = new Map<string, string>()

export function tokenColour(token: string): string {
  const colour = colours.get(token) ?? resolveTokenColor(token)
  colours.set(token, colour)
  return colour
}

const labelFontPixels = (scene: BaseScene) =>
  pixelFontSize(scene, readTokenNumber('--px-ui-text-meta', '--px-text-12', 12))

function actorLabelStyle(scene: BaseScene, colourToken: string): Phaser.Types.GameObjects.Text.TextStyle {
  const fontFamily = tokenFontFamily()
  const size = labelFontPixels(scene)
  const margin = uiPixels(scene, readTokenNumber('--px-size-2', '--px-size-2', 2))
  return {
    fontFamily,
    fontSize: `${size}px`,
    color: tokenColour(colourToken),
    stroke: tokenColour('--px-border'),
    // Doubled, because half of a stroke lies under the letter.
    strokeThickness: 2 * uiPixels(scene, readTokenNumber('--px-line-1', '--px-line-1', 1)),
    padding: { x: margin, y: margin },
    metrics: pixelTextMetrics(fontFamily, size),
  }
}

export function addLabel(scene: BaseScene, text: string, colourToken: string): Text {
  const label = fixTextSize(scene.add.text(0, 0, text, actorLabelStyle(scene, colourToken)))
  return centreOnPixels(label).setScale(inverseCameraZoom(scene))
}

/** Redraws a label only if its font size has changed or its font has loaded, because redrawing is slow. */
export function restyleLabel(scene: BaseScene, label: Text, colourToken: string): void {
  const style = actorLabelStyle(scene, colourToken)
  const { ascent, descent } = label.getTextMetrics()
  if (
    label.style.fontSize !== style.fontSize ||
    ascent !== style.metrics?.ascent ||
    descent !== style.metrics.descent
  ) {
    label.setFixedSize(0, 0).setStyle(style)
    if (style.padding) label.setPadding(style.padding)
  }
  centreOnPixels(fixTextSize(label))
}

/** Added to a text's position: at exactly half a pixel, it could be rounded up or down, and letters would quiver. */
export const OFF_THE_HALF = 0.25

export function centreOnPixels(label: Text): Text {
  const middle = (length: number) => Math.floor(length / 2) + OFF_THE_HALF
  return label.setVertexRoundMode('full').setDisplayOrigin(middle(label.width), middle(label.height))
}
