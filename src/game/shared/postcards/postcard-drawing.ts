/*
 * Draws a postcard on a new canvas and returns that canvas. `drawPostcard` reads fonts and colours
 * from the design tokens, has the text wrapped to learn the height, and only then sizes the canvas
 * and paints from back to front: paper, photo, stamp, texts, tape. Positions are in card units,
 * and one scale set after the sizing doubles them. The helpers share one pen and leave their
 * colours set on it, so whatever is drawn next has to set its own.
 */
import { readToken, tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import { MOOD_SIZE, type Postcard } from './postcard'
import { CARD_WIDTH, fitWithEllipsis, PHOTO, postcardLayout, SCENE_TOP, TEXT, TEXT_TOP } from './postcard-layout'

type Pen = CanvasRenderingContext2D
type PostcardColors = ReturnType<typeof readColors>

const SCALE = 2

export function postcardFonts(): { label: string; body: string } {
  const family = tokenFontFamily()
  // The pixel font is sharp only at multiples of 12 pixels.
  return { label: `12px ${family}`, body: `12px ${family}` }
}

function readColors() {
  // The token holds bare numbers, so each use can choose its opacity: `26, 29, 46` with 0.5
  // becomes `rgba(26, 29, 46, 0.5)`.
  const tinted = (token: string, otherwise: string) => (alpha: number) =>
    `rgba(${readToken(token, token, otherwise)}, ${alpha})`
  return {
    paper: readToken('--px-paper'),
    cream: readToken('--px-cream'),
    red: readToken('--px-red'),
    photoGround: readToken('--px-bg-deep'),
    label: readToken('--px-dialogue-label-text'),
    body: readToken('--px-dialogue-body-text'),
    ink: tinted('--px-ink-rgb', '26, 29, 46'),
    yellow: tinted('--px-yellow-rgb', '212, 165, 58'),
    white: tinted('--px-white-rgb', '255, 255, 255'),
  }
}

function newPen(): Pen {
  const pen = document.createElement('canvas').getContext('2d')
  if (!pen) throw new Error('Canvas has no 2D context')
  return pen
}

function fill(pen: Pen, color: string, x: number, y: number, width: number, height: number): void {
  pen.fillStyle = color
  pen.fillRect(x, y, width, height)
}

function frame(pen: Pen, color: string, x: number, y: number, width: number, height: number): void {
  pen.strokeStyle = color
  // A stroke lies half on each side of its path. Moved in by half a unit, it stays inside and
  // sharp: for x 0 and width 10 the path runs from 0.5 to 9.5 and the line covers 0 to 10.
  pen.strokeRect(x + 0.5, y + 0.5, width - 1, height - 1)
}

/**
 * `draw` works with (x, y) as its origin, turned clockwise. Restoring afterwards keeps the turn
 * from affecting later drawing.
 */
function turned(pen: Pen, x: number, y: number, degrees: number, draw: () => void): void {
  pen.save()
  pen.translate(x, y)
  pen.rotate((degrees * Math.PI) / 180)
  draw()
  pen.restore()
}

function octagon(pen: Pen, size: number, color: string): void {
  const half = size / 2
  // Makes the sides nearly equal: size 46 gives a cut of 9.66, so straight sides measure 19.32 and
  // slanted ones about 18.87.
  const cut = half - 0.29 * size
  const xs = [-cut, cut, half, half, cut, -cut, -half, -half]
  pen.beginPath()
  // The y values are the same list, two corners behind. `at(-2)` wraps round, so the first corner
  // is (-cut, -half) and the third is (half, -cut).
  xs.forEach((x, corner) => pen.lineTo(x, xs.at(corner - 2) ?? 0))
  pen.fillStyle = color
  pen.fill()
}

function drawStamp(pen: Pen, colors: PostcardColors, sheet: CanvasImageSource, { x, y }: Postcard['stamp']): void {
  turned(pen, 188, 188, 8, () => {
    // Each octagon covers the middle of the one before, which leaves a dark rim of 1 and a white
    // one of 3.
    octagon(pen, 46, colors.ink(0.5))
    octagon(pen, 44, colors.white(0.92))
    octagon(pen, 38, colors.cream)
    pen.drawImage(sheet, x, y, MOOD_SIZE, MOOD_SIZE, -MOOD_SIZE / 2, -MOOD_SIZE / 2, MOOD_SIZE, MOOD_SIZE)
  })
}

function drawTape(pen: Pen, colors: PostcardColors, x: number, degrees: number): void {
  turned(pen, x, 0, degrees, () => {
    fill(pen, colors.yellow(0.62), -29, -8, 58, 16)
    fill(pen, colors.white(0.25), -29, -8, 58, 1)
    fill(pen, colors.white(0.25), -29, 7, 58, 1)
  })
}

export function drawPostcard(card: Postcard, photo: CanvasImageSource, sheet: CanvasImageSource): HTMLCanvasElement {
  const [pen, colors, fonts] = [newPen(), readColors(), postcardFonts()]
  const measure = (text: string) => pen.measureText(text).width
  // Has to come before the layout, which measures the lines with whatever font the pen has.
  pen.font = fonts.body
  const { lines, signatureTop, height } = postcardLayout(card.text, measure)

  // Setting its size resets a canvas, so scale, smoothing and fonts are set after this.
  Object.assign(pen.canvas, { width: CARD_WIDTH * SCALE, height: height * SCALE })
  pen.scale(SCALE, SCALE)
  pen.imageSmoothingEnabled = false

  fill(pen, colors.paper, 0, 0, CARD_WIDTH, height)
  frame(pen, colors.ink(0.4), 0, 0, CARD_WIDTH, height)
  fill(pen, colors.photoGround, PHOTO.at, PHOTO.at, PHOTO.size, PHOTO.size)
  pen.drawImage(photo, PHOTO.at, PHOTO.at, PHOTO.size, PHOTO.size)
  frame(pen, colors.ink(0.5), PHOTO.at, PHOTO.at, PHOTO.size, PHOTO.size)
  drawStamp(pen, colors, sheet, card.stamp)

  fill(pen, colors.red, TEXT.left, SCENE_TOP + 4, 6, 6)
  pen.font = fonts.label
  pen.fillStyle = colors.label
  pen.fillText(fitWithEllipsis(card.sceneLabel, TEXT.width - 12, measure), TEXT.left + 12, SCENE_TOP + 10.5)
  const signature = fitWithEllipsis(card.signature, TEXT.width, measure)
  pen.fillText(signature, Math.round(TEXT.left + TEXT.width - measure(signature)), signatureTop + 10.5)
  pen.font = fonts.body
  pen.fillStyle = colors.body
  lines.forEach((line, index) => pen.fillText(line, TEXT.left, TEXT_TOP + index * TEXT.lineHeight + 13))

  drawTape(pen, colors, 15, -38)
  drawTape(pen, colors, CARD_WIDTH - 15, 38)
  return pen.canvas
}
