/** Animations with a body of their own, on which the resident's head is put. The drawing program reads this, too. */

/** A resident's head on a musician's body; `headOffsets` says where the head is in each frame. */
export interface PerformerTemplate {
  frameWidth: number
  frameHeight: number
  frameCount: number
  frameRate: number
  headOffsets: { x: number; y: number }[]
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

/** A resident's head in the water of a bath. */
export const soakTemplate = {
  file: 'water.png',
  frameWidth: 32,
  frameHeight: 64,
  frameCount: 6,
  frameRate: 4,
  headStartFrame: 74, // the first frame of standing and facing down
  headHeight: 50,
  headOffsetY: -4,
  assetVersion: 'a2bfde6392b87342',
}
