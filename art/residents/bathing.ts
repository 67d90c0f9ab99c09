/** Swimmers in the pool, who all wear caps, and the water of a bath around a resident's neck. */
import { soakTemplate } from '../../src/game/sprites/animations/musicians-and-bathers'
import { sheetFrameHeight, sheetFrameWidth } from '../../src/game/sprites/sheets/sheet-layout'
import { hypot, sin } from '../tools/maths'
import { drawAccessory, type Accessory } from './accessories'
import { drawBody } from './body'
import { clothRamp } from './colours'
import { drawEyes } from './eyes'
import type { Pixels } from './layer'
import { drawOutfit, type Outfit } from './outfits'
import { channels, RgbaCanvas } from './rgba-canvas'
import { bodyColours, clothColours, eyeColours } from './residents'
import { figure, type Figure, type Pose, type View } from './rig'
import { has, points, type Mask } from './shape'
import { lay, type Strip } from './sheets'
import { maskOf, withMirror } from './stamp'

const SUNK = 7 // how much lower a swimmer is than somebody standing
const SURFACE = 57 // the row where the water begins

const CAP = '=16,17.6 11,18.2 7.4,21 6,26 6,32! 9,30.2 16,29'
const CAP_BEHIND = '=16,17.6 11,18.2 7.4,21 6,26 6,33! 9.6,37 16,38.6'
const CAP_SIDE = '15,17.6 10,18.4 6.4,21.6 5,27 5.4,34 8,38! 10.4,33 14,31.6 19,29.6 25.4,29! 24.4,23.6 21.4,19.2'
const SHINE = ['9,24 10,22 13,20']

const [WAVE, WAVE_BELOW] = ['.bbbb..bbbb..bbbb.', 'bb..bbbb..bbbb..bb']

/** Two swimsuits with caps. Only skin and eye colour decide who wears which, so both must suit anybody. */
const SUITS: { suit: Outfit; cap: Accessory }[] = [
  {
    suit: {
      colours: [],
      torso: 'a',
      sleeves: [['a', 0.35]],
      legs: [['a', 0.5]],
      shoes: '',
      marks: { front: ['', '', '', '', ' bb  bb  bb ', 'b  bb  bb  b'] },
    },
    cap: {
      on: 'head',
      asleep: true,
      colours: [],
      front: [
        { shape: ['a', CAP], shine: SHINE },
        { pixels: [WAVE, WAVE_BELOW], at: [7, 25] },
      ],
      back: [
        { shape: ['a', CAP_BEHIND], shine: SHINE },
        { pixels: [WAVE, WAVE_BELOW], at: [7, 28] },
      ],
      side: [
        { shape: ['a', CAP_SIDE], shine: SHINE },
        { pixels: [WAVE, WAVE_BELOW], at: [6, 25] },
      ],
    },
  },
  {
    suit: {
      colours: [],
      torso: 'a',
      legs: [['a', 0.5]],
      shoes: '',
      stripes: 'aba',
    },
    cap: {
      on: 'head',
      asleep: true,
      colours: [],
      front: [
        { shape: ['a', CAP], shine: SHINE },
        { pixels: withMirror(['....CCCC..', '...CbbddC.', 'CCCCbdddCC', '...CddddC.', '....CCCC..']), at: [6, 24] },
      ],
      back: [
        { shape: ['a', CAP_BEHIND], shine: SHINE },
        { pixels: withMirror(['CCCCCCCCcc']), at: [6, 29] },
      ],
      side: [
        { shape: ['a', CAP_SIDE], shine: SHINE },
        {
          pixels: [
            '................CCCC.',
            '...............CbbddC',
            '.......CCCCCCCCCbdddC',
            'CCCCCCC........CddddC',
            '................CCCC.',
          ],
          at: [5, 24],
        },
      ],
    },
  },
]
const DYES = ['red', 'blue', 'yellow', 'magenta', 'teal', 'orange', 'purple', 'leaf', 'navy']

/** One arm's path in the crawl: out of the water, over it, in again and down. The other is half a stroke behind. */
const AHEAD = points('-11,9 -6,13 12,14 15,8 8,1 -5,2')
const BESIDE = [
  [0, 9, -4],
  [0, 15, -5],
  [0, 19, -4],
  [0, 9, 0],
  [0, 1, 2],
  [0, 2, -2],
] as const
const ENTRY = 3 // the step at which a hand meets the water

function stroke(view: View, frame: number): Pose {
  const other = (frame + 3) % 6
  const bob = frame % 3 === 1 ? 1 : 0
  const breath: Pose = frame === 1 || frame === 2 ? { mouth: 'open' } : {}
  if (view !== 'side')
    return { ...breath, head: [0, bob - 1], chest: [0, bob], right: BESIDE[frame], left: BESIDE[other] }
  const kick: Pose = { rightFoot: [-8, 4], leftFoot: [-6, 4] }
  return { ...breath, ...kick, head: [-1, bob - 1], chest: [-2, bob], right: AHEAD[frame], left: AHEAD[other] }
}

const basking: Pose = { eyes: 'glad', right: [0, 0, -1], left: [0, 0, -1], lying: true, head: [0, -1] }

const WAYS: [View, mirrored: boolean][] = [
  ['side', false],
  ['back', false],
  ['side', true],
  ['front', false],
]

const coloursOf = (skin: number, eyes: number): string[][] => [
  bodyColours(skin),
  eyeColours(eyes),
  clothColours([DYES[(skin + eyes) % DYES.length]!, 'white']), // the suit
  clothColours([DYES[(2 * skin + eyes + 3) % DYES.length]!, 'white', 'black', 'sky']), // the cap
]
/** Where each layer's colours begin in the palette. From WET on, all colours follow again, as seen under water. */
const START: number[] = []
let WET = 0
for (const { length } of coloursOf(1, 1)) {
  START.push(WET)
  WET += length
}
const FOAM = 2 * WET
const RIPPLE = FOAM + 1

export function poolColours(skin: number, eyes: number): string[] {
  const dry = coloursOf(skin, eyes).flat()
  return [...dry, ...dry.map((colour) => colour.slice(0, 7) + '46'), '#ffffffe6', '#d4f0f496']
}

/** All layers in one picture. Each pixel is an index into the `poolColours`. */
function drawSwimmer(seen: Figure, { suit, cap }: (typeof SUITS)[0]): Pixels {
  const all = new Uint8Array(sheetFrameWidth * sheetFrameHeight)
  const layers = [drawBody(seen), drawEyes(seen), drawOutfit(seen, suit), drawAccessory(seen, cap)]
  layers.forEach((layer, n) =>
    layer.forEach((ink, i) => {
      if (ink > 1) all[i] = START[n]! + ink
      else if (ink === 1 && all[i]) all[i]! -= 1 // a shadow: the next darker tone
    }),
  )
  return all
}

const SPLASH = ['...#...', '#......', '......#', '.#..#..', '.#..#..', '..#..#.', '.#####.', '#######', '#######']

/** Sinks a swimmer into the water, with foam where the body breaks the surface and a ring that widens around it. */
function afloat(swimmer: Pixels, frame: number, splashes: Mask): Pixels {
  return swimmer.map((_, i) => {
    const [x, y] = [i % sheetFrameWidth, Math.floor(i / sheetFrameWidth)]
    const ink = swimmer[i - SUNK * sheetFrameWidth] ?? 0
    const surface = SURFACE - (((x + frame) >> 2) % 2)
    if (!ink && has(splashes, x, y)) return FOAM
    if (y < surface) return ink
    if (y <= SURFACE && ink) return FOAM
    const ring = hypot((x - 15.5) / 2.8, y - SURFACE - 1) - 3.6 - 0.7 * (frame % 3)
    if (y >= SURFACE && Math.abs(ring) < 0.5 && (x + frame) % 8 > 1) return RIPPLE
    return ink && y < SURFACE + 5 ? WET + ink : 0
  })
}

function swimming(view: View, frame: number, mirrored: boolean, suit: (typeof SUITS)[0]): Pixels {
  const seen = figure(view, stroke(view, frame), mirrored)
  const entering = frame % ENTRY === 0 ? seen.arms[(frame === ENTRY) === (view === 'front') ? 0 : 1] : undefined
  const x = Math.min(28, Math.round(entering?.path.at(-1)?.[0] ?? 0))
  const splash = maskOf(entering ? SPLASH : [], [(mirrored ? 31 - x : x) - 3, SURFACE - 9])
  return afloat(drawSwimmer(seen, suit), frame, splash)
}

/** Swimming to the right, up, left and down, then lying in the sun. */
export function poolStrip(style: number): Strip {
  const suit = SUITS[style]!
  const frames = WAYS.flatMap(([view, mirrored]) => BESIDE.map((_, frame) => swimming(view, frame, mirrored, suit)))
  frames.push(drawSwimmer(figure('front', basking), suit))
  return lay(
    frames.length * sheetFrameWidth,
    sheetFrameHeight,
    frames.map((pixels, i) => ({ x: i * sheetFrameWidth, y: 0, pixels })),
  )
}

/** The water of a bath. The client lays it over a picture of a head and shoulders, and it hides their lower edge. */
export function bathWater(): RgbaCanvas {
  const { frameWidth, frameHeight, frameCount, headHeight, headOffsetY } = soakTemplate
  const sheet = new RgbaCanvas(frameWidth * frameCount, frameHeight)
  const water = clothRamp('water').map(channels)
  const cut = headHeight + headOffsetY // the first row below the skin
  for (let frame = 0; frame < frameCount; frame++) {
    const dot = (x: number, y: number, colour: number[]) => sheet.dot(frame * frameWidth + x, y, colour)
    const lap = [0, 0, 1, 1, 1, 0][frame]!
    for (let y = 0; y < frameHeight; y++)
      for (let x = 0; x < frameWidth; x++) {
        const far = hypot((x - 15.5) / 14.5, (y - cut - 1.5) / 5.5)
        const surface = cut - 3 + lap + Math.round(((x - 15.5) / 9) ** 2 * -1.2 + 1.2)
        if (y < surface || far > 1) continue
        const rim = y === surface || y === surface + 1
        const wave = (x + 2 * y + 3 * frame) % 11 < 3 && y % 3 === 0
        const tone = water[rim ? 5 : wave ? 4 : 3]!
        dot(x, y, far > 0.86 ? [...tone.slice(0, 3), (x + y) % 2 ? 90 : 160] : tone)
      }
    // Two wisps of steam rise and thin out.
    for (const [x, start] of [
      [5, 0],
      [25, 3],
    ] as const) {
      const age = (frame + start) % frameCount
      const top = cut - 8 - age * 3
      for (let k = 0; k < 5; k++) dot(x + Math.round(sin((k + age) * 1.3)), top + k, [255, 255, 255, 150 - age * 22])
    }
  }
  return sheet
}
