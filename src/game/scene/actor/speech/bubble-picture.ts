/** Paints a bubble's panel and words on one canvas, so that the engine has fewer images to draw. */
import { readTokenNumber, tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import { pixelTextMetrics } from '../../engine/pixel-text'
import { pixelFontSize, uiPixels } from '../../engine/ui-pixels'
import type { BaseScene } from '../../scenes/base-scene'
import { tokenColour } from '../decorations/outlined-text'
import { wrapLines } from './wrap-lines'

/**
 * The picture that leads from a bubble to its speaker. `below`: how many px it reaches under the panel. `tip`: where in
 * the picture its tip is, from 0 (left) to 1 (right).
 */
const tail = { picture: 'bubble_tail', below: 6, tip: 0.5 }
const smsTail = { ...tail, picture: 'bubble_tail_sms' }
const dots = { picture: 'bubble_thought_dots', below: 8, tip: 1 }

/** `corner`: size of the panel's corners. `side`, `top`, `bottom`: space around the text. All in UI pixels. */
export const speechBubbleTones = {
  speech: { panel: 'bubble_panel', tail, corner: 8, side: 8, top: 9, bottom: 7 },
  sms: { panel: 'bubble_panel_sms', tail: smsTail, corner: 7, side: 7, top: 8, bottom: 6 },
  thought: { panel: 'bubble_panel_thought', tail: dots, corner: 7, side: 7, top: 8, bottom: 6 },
}

export type SpeechTone = keyof typeof speechBubbleTones

const WRAP_WIDTH = 156
const ABOVE = 8 // room above the panel for the speaker's name, and a text message's envelope
const ENVELOPE = [258, 194, 28, 30] as const // x, y, width and height on the sheet of emotes

export function paintBubble(scene: BaseScene, text: string, toneName: SpeechTone): HTMLCanvasElement {
  const tone = speechBubbleTones[toneName]
  const px = (size: number) => uiPixels(scene, size)
  const canvas = document.createElement('canvas')
  // `willReadFrequently` keeps the canvas in main memory, from where it is copied into the engine's texture faster.
  const context = canvas.getContext('2d', { willReadFrequently: true })
  if (!context) throw new Error('[SpeechBubble] 无法创建 2d canvas context')

  const family = tokenFontFamily()
  const size = pixelFontSize(scene, readTokenNumber('--px-ui-text-body', '--px-text-13', 13))
  const font = `${size}px ${family}`
  const { ascent, fontSize: lineHeight } = pixelTextMetrics(family, size)
  const spacing = px(readTokenNumber('--px-space-2', '--px-space-2', 2))
  context.font = font
  const widthOf = (line: string) => context.measureText(line).width
  const wrapWidth = px(WRAP_WIDTH)
  const lines = wrapLines(text, (line) => widthOf(line) <= wrapWidth)

  const textWidth = Math.ceil(Math.max(...lines.map(widthOf)))
  const width = Math.max(textWidth + 2 * px(tone.side), 4 * px(tone.corner))
  const height = lines.length * (lineHeight + spacing) - spacing + px(tone.top) + px(tone.bottom)
  const top = px(ABOVE)
  canvas.width = width
  canvas.height = top + height
  context.imageSmoothingEnabled = false

  const panel = pictureOf(scene, tone.panel)
  const slices = (source: number, length: number) => nineSliceSpans(source, tone.corner, length, px(tone.corner))
  if (panel)
    for (const [sy, sh, y, h] of slices(panel.height, height))
      for (const [sx, sw, x, w] of slices(panel.width, width))
        context.drawImage(panel, sx, sy, sw, sh, x, top + y, w, h)
  else {
    context.fillStyle = tokenColour('--px-cream')
    context.fillRect(0, top, width, height)
  }
  const emotes = toneName === 'sms' && pictureOf(scene, 'bubbles')
  if (emotes) context.drawImage(emotes, ...ENVELOPE, width - px(14), 0, px(14), px(15))

  context.font = font // resizing the canvas has reset it
  context.fillStyle = tokenColour('--px-speech-bubble-text')
  const left = Math.floor((width - textWidth) / 2)
  lines.forEach((line, i) => context.fillText(line, left, top + px(tone.top) + i * (lineHeight + spacing) + ascent))
  return canvas
}

/** One axis of a nine-slice picture: three rows of [source start, source length, target start, target length]. */
const nineSliceSpans = (source: number, corner: number, target: number, targetCorner: number) =>
  [
    [0, corner, 0, targetCorner],
    [corner, source - 2 * corner, targetCorner, target - 2 * targetCorner],
    [source - corner, corner, target - targetCorner, targetCorner],
  ] as const

/** Returns null if the picture isn't loaded yet. The bubble is then painted without it. */
function pictureOf({ textures }: BaseScene, key: string): HTMLImageElement | HTMLCanvasElement | null {
  const picture = textures.exists(key) ? textures.get(key).getSourceImage() : null
  return picture instanceof HTMLImageElement || picture instanceof HTMLCanvasElement ? picture : null
}
