/** Animations of residents who make music, bathe or swim. The programs in `art/` read this file, too. */
import { bundleFramePosition, sheetFrameHeight, sheetFrameWidth } from '../sheets/sheet-layout'

interface Point {
  x: number
  y: number
}

export interface PerformerTemplate {
  frameWidth: number
  frameHeight: number
  frameCount: number
  frameRate: number
  headOffsets: Point[] // where the resident's head is, for each frame
  body: string
  foreground: string
  assetVersion: string
}

const bobbing = (x: number, ...heights: number[]) => heights.map((y) => ({ x, y }))

export const performerTemplates = {
  singing: {
    frameWidth: 32,
    frameHeight: 64,
    frameCount: 6,
    frameRate: 10,
    headOffsets: bobbing(0, 0, 0, -2, -2, 0, 0),
    body: 'singing-body.png',
    foreground: 'singing-foreground.png',
    assetVersion: '3547be24e0ce1481',
  },
  guitar: {
    frameWidth: 64,
    frameHeight: 64,
    frameCount: 12,
    frameRate: 10,
    headOffsets: bobbing(16, -2, -2, -4, -4, -2, -2, -2, -2, -4, -4, -2, -2),
    body: 'guitar-body.png',
    foreground: 'guitar-foreground.png',
    assetVersion: '2763d62aed3976f2',
  },
  percussion: {
    frameWidth: 32,
    frameHeight: 64,
    frameCount: 12,
    frameRate: 10,
    headOffsets: bobbing(0, -6, -6, -8, -8, -6, -6, -6, -6, -8, -8, -6, -6),
    body: 'percussion-body.png',
    foreground: 'percussion-foreground.png',
    assetVersion: '3fcda394118988d0',
  },
} satisfies Record<string, PerformerTemplate>

export const soakTemplate = {
  file: 'water.png',
  frameWidth: 32,
  frameHeight: 64,
  frameCount: 6,
  frameRate: 4,
  headStartFrame: 74, // on the source sheet: the first frame of the animation for standing and facing down
  headHeight: 50,
  headOffsetY: -4,
  assetVersion: 'a2bfde6392b87342',
}

/** Swimmers have ready-made sheets, chosen by skin and eyes only. */
export const poolSheetFile = ({ skin, eyes }: { skin: number; eyes: number }): string =>
  `character_pool/pool_${skin}_${eyes}_${(skin + eyes) % 2}.png`

export const poolFrameRate = 8
export const poolFrames = {
  right: [0, 1, 2, 3, 4, 5],
  up: [6, 7, 8, 9, 10, 11],
  left: [12, 13, 14, 15, 16, 17],
  down: [18, 19, 20, 21, 22, 23],
  lounge: [24],
}

/** Draws the resident's head, seen from the front, onto every frame of the musician's body. */
export function drawPerformerSheet(
  context: CanvasRenderingContext2D,
  [body, foreground, skin, ...head]: CanvasImageSource[],
  { frameWidth, headOffsets }: PerformerTemplate,
): void {
  if (!body || !foreground || !skin) throw new Error('performer sheet lacks a layer')
  const { x, y } = bundleFramePosition('base', soakTemplate.headStartFrame)
  const copy = (layer: CanvasImageSource, left: number, top: number, width: number, height: number, at: Point) =>
    context.drawImage(layer, x + left, y + top, width, height, at.x + left, at.y + top, width, height)

  context.drawImage(body, 0, 0)
  headOffsets.forEach((offset, frame) => {
    const at = { x: frame * frameWidth + offset.x, y: offset.y }
    copy(skin, 0, 0, sheetFrameWidth, 46, at)
    copy(skin, 8, 46, 16, 2, at) // the neck
    for (const layer of head) copy(layer, 0, 0, sheetFrameWidth, sheetFrameHeight, at)
  })
  context.drawImage(foreground, 0, 0)
}

export function drawSoakSheet(context: CanvasRenderingContext2D, [water, ...layers]: CanvasImageSource[]): void {
  if (!water) throw new Error('soak sheet has no water layer')
  const { frameCount, frameWidth, headStartFrame, headHeight, headOffsetY } = soakTemplate
  for (let frame = 0; frame < frameCount; frame++) {
    const { x, y } = bundleFramePosition('base', headStartFrame + frame)
    for (const layer of layers)
      context.drawImage(layer, x, y, frameWidth, headHeight, frame * frameWidth, headOffsetY, frameWidth, headHeight)
  }
  context.drawImage(water, 0, 0)
}
