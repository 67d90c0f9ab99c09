/** In the water: swimmers in the pool, who all wear caps, and the water of a bath round somebody's neck. */
import { sheetFrameHeight, sheetFrameWidth, soakTemplate } from '../../src/game/sprites/sheet-layout'
import { drawAccessory, type Accessory } from './accessories'
import { drawBody } from './body'
import { clothRamp, inks } from './colours'
import { drawEyes } from './eyes'
import type { Pixels } from './layer'
import { drawOutfit, type Outfit } from './outfits'
import { Picture } from './picture'
import { bodyColours, eyeColours } from './residents'
import { figure, type Figure, type Pose, type View } from './rig'

const SUNK = 12 // how much lower a swimmer is than somebody standing
const SURFACE = 55 // the row where the water begins

const CAP = '=16,15.6 10.6,16.2 6.6,19.2 4.8,24 4.6,31 5.6,35.6 8,35! 8.2,30 16,28.4'
const CAP_BEHIND = '=16,15.6 10.6,16.2 6.6,19.2 4.8,24 4.6,32 6.4,37.6 16,39.6'
const CAP_SIDE = '15,15.6 9.6,16.4 5.8,19.8 4.4,26 5,33 7.4,38 12.4,38.6 15.4,34 18,30.4 25.2,28.8! 25.4,23.4 22,18.4'

/** Trunks and a striped cap, or a swimsuit and a cap with goggles on it. */
const SUITS: { suit: Outfit; cap: Accessory }[] = [
  {
    suit: {
      colours: [],
      torso: '',
      legs: [
        ['', 1],
        ['a', 0.5, 1],
      ],
      shoes: '',
      marks: {},
      skirt: {
        front: [['a', '=16,53 9.4,53! 9,57! 16,57.4']],
        back: [['a', '=16,53 9.4,53! 9,57! 16,57.4']],
        side: [['a', '9.6,53! 21.4,53! 21.6,57! 9.4,57!']],
      },
    },
    cap: {
      on: 'head',
      colours: [],
      front: [{ shape: ['a', CAP] }, { shape: ['b', '=16,15.4 13.4,15.6 13,29 16,29'] }],
      back: [{ shape: ['a', CAP_BEHIND] }, { shape: ['b', '=16,15.4 13.4,15.6 13,39.8 16,40'] }],
      side: [{ shape: ['a', CAP_SIDE] }],
    },
  },
  {
    suit: {
      colours: [],
      torso: 'a',
      legs: [
        ['', 1],
        ['a', 0.2],
      ],
      shoes: '',
      dots: 'b',
      marks: {
        front: ['   SSSSSS   ', '   SSSSSS   ', '    SSSS    ', '     SS     '],
        back: ['   SSSSSS   ', '   SSSSSS   ', '   SSSSSS   ', '    SSSS    '],
      },
    },
    cap: {
      on: 'head',
      colours: [],
      front: [
        { shape: ['a', CAP] },
        { pixels: ['.cccc..cccc.', 'cCbbccccCbbc', 'cCbbcccCCbbc', '.cccc..cccc.'], at: [10, 22] },
        { pixels: ['ccccc..............ccccc'], at: [4, 24] },
      ],
      back: [{ shape: ['a', CAP_BEHIND] }, { pixels: ['cccccccccccccccccccccc'], at: [5, 25] }],
      side: [
        { shape: ['a', CAP_SIDE] },
        {
          pixels: ['...............cccc.', 'ccccccccccccccccCbbc', '...............cCbbc', '...............cccc.'],
          at: [5, 22],
        },
      ],
    },
  },
]
const DYES = ['red', 'blue', 'yellow', 'magenta', 'teal', 'orange', 'purple', 'leaf', 'navy']

/** One arm's way through the crawl, the other is half a stroke behind. */
const AHEAD = [
  [-9, 13],
  [-3, 22],
  [10, 19],
  [13, 11],
  [6, 0],
  [-3, 1],
] as const
const BESIDE = [8, 15, 17, 9, 0, 2]
const beside = (step: number) => [0, BESIDE[step]!, step < 3 ? -3 : 1] as const

function stroke(view: View, frame: number): Pose {
  const other = (frame + 3) % 6
  const bob = frame % 3 === 1 ? 1 : 0
  if (view === 'side')
    return {
      head: [3, bob],
      chest: [-1, bob],
      right: AHEAD[frame],
      left: AHEAD[other],
      rightFoot: [-6, 2],
      leftFoot: [-3, 3],
    }
  return { head: [0, bob], chest: [0, bob], right: beside(frame), left: beside(other) }
}

const basking: Pose = { eyes: 'shut', right: [0, 11, -2], left: [0, 11, -2], rightFoot: [0, 2], head: [0, -1] }

interface Swimmer {
  layers: Pixels[] // body, eyes, suit, cap
  afloat: boolean
  frame: number
}

function drawSwimmer(seen: Figure, style: number, frame: number, afloat: boolean): Swimmer {
  const { suit, cap } = SUITS[style]!
  return {
    layers: [drawBody(seen), drawEyes(seen), drawOutfit(seen, suit), drawAccessory(seen, cap)],
    afloat,
    frame,
  }
}

/** Swimming to the right, up, left and down, then lying in the sun. */
export function swimmers(style: number): Swimmer[] {
  const ways: [View, boolean][] = [
    ['side', false],
    ['back', false],
    ['side', true],
    ['front', false],
  ]
  return [
    ...ways.flatMap(([view, mirrored]) =>
      BESIDE.map((_, frame) => drawSwimmer(figure(view, stroke(view, frame), mirrored), style, frame, true)),
    ),
    drawSwimmer(figure('front', basking), style, 0, false),
  ]
}

const FOAM = [255, 255, 255, 200]
const RIPPLE = [212, 240, 244, 150]

export function poolSheet(all: Swimmer[], skin: number, eyes: number): Picture {
  const sheet = new Picture(all.length * sheetFrameWidth, sheetFrameHeight)
  const suit = inks([DYES[(skin + eyes) % DYES.length]!, 'white'].map(clothRamp))
  const cap = inks([DYES[(2 * skin + eyes + 3) % DYES.length]!, 'white', 'asphalt'].map(clothRamp))
  const colours = [bodyColours(skin), eyeColours(eyes), suit, cap]
  all.forEach(({ layers, afloat, frame }, i) => {
    const one = new Picture(sheetFrameWidth, sheetFrameHeight)
    layers.forEach((pixels, n) => one.lay(pixels, colours[n]!, 0, afloat ? SUNK : 0, sheetFrameWidth))
    for (let y = 0; y < sheetFrameHeight; y++)
      for (let x = 0; x < sheetFrameWidth; x++) {
        const colour = one.at(x, y)
        const wet = afloat && y >= SURFACE
        if (colour[3]) sheet.dot(i * sheetFrameWidth + x, y, wet ? [...colour.slice(0, 3), 70] : colour)
        // Foam where the body breaks the surface, and a ring that widens around it.
        if (afloat && y === SURFACE && colour[3]) sheet.dot(i * sheetFrameWidth + x, y, FOAM)
        const ring = Math.hypot((x - 15.5) / 2.2, y - SURFACE - 2) - 4.5 - (frame % 3)
        if (afloat && Math.abs(ring) < 0.5 && (x + frame) % 7 > 1 && y >= SURFACE)
          sheet.dot(i * sheetFrameWidth + x, y, RIPPLE)
      }
  })
  return sheet
}

/** The water of a bath: it hides where the shoulders end, laps at the neck and steams a little. */
export function bathWater(): Picture {
  const { frameWidth, frameHeight, frameCount, headHeight, headOffsetY } = soakTemplate
  const sheet = new Picture(frameWidth * frameCount, frameHeight)
  const water = clothRamp('water').map((colour) => [...Buffer.from(colour.slice(1), 'hex'), 255])
  const cut = headHeight + headOffsetY // the last row of skin is above it
  for (let frame = 0; frame < frameCount; frame++) {
    const dot = (x: number, y: number, colour: number[]) => sheet.dot(frame * frameWidth + x, y, colour)
    const lap = [0, 0, 1, 1, 1, 0][frame]!
    for (let y = 0; y < frameHeight; y++)
      for (let x = 0; x < frameWidth; x++) {
        const far = Math.hypot((x - 15.5) / 14.5, (y - cut - 1.5) / 5.5)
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
      for (let k = 0; k < 5; k++)
        dot(x + Math.round(Math.sin((k + age) * 1.3)), top + k, [255, 255, 255, 150 - age * 22])
    }
  }
  return sheet
}
