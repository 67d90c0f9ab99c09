/** In the water: swimmers in the pool, who all wear caps, and the water of a bath round somebody's neck. */
import { sheetFrameHeight, sheetFrameWidth, soakTemplate } from '../../src/game/sprites/sheet-layout'
import { drawAccessory, type Accessory } from './accessories'
import { drawBody } from './body'
import { clothRamp } from './colours'
import { drawEyes } from './eyes'
import type { Pixels } from './layer'
import { drawOutfit, type Outfit } from './outfits'
import { Picture } from './picture'
import { bodyColours, clothColours, eyeColours } from './residents'
import { figure, type Figure, type Pose, type View } from './rig'
import { lay, type Strip } from './sheets'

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
  clothColours([DYES[(2 * skin + eyes + 3) % DYES.length]!, 'white', 'asphalt']), // the cap
]
/** Where the numbers of each layer's colours begin; after all of them they come once more, as the water shows them. */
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
  return [...dry, ...dry.map((colour) => colour.slice(0, 7) + '46'), '#ffffffc8', '#d4f0f496']
}

/** All layers in one, each pixel with its number in the pool's colours. */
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

/** Sinks a swimmer into the water, with foam where the body breaks the surface and a ring that widens around it. */
function afloat(swimmer: Pixels, frame: number): Pixels {
  return swimmer.map((_, i) => {
    const [x, y] = [i % sheetFrameWidth, Math.floor(i / sheetFrameWidth)]
    const ink = swimmer[i - SUNK * sheetFrameWidth] ?? 0
    if (y < SURFACE) return ink
    if (y === SURFACE && ink) return FOAM
    const ring = Math.hypot((x - 15.5) / 2.2, y - SURFACE - 2) - 4.5 - (frame % 3)
    if (Math.abs(ring) < 0.5 && (x + frame) % 7 > 1) return RIPPLE
    return ink && WET + ink
  })
}

/** Swimming to the right, up, left and down, then lying in the sun. */
export function poolStrip(style: number): Strip {
  const suit = SUITS[style]!
  const frames = WAYS.flatMap(([view, mirrored]) =>
    BESIDE.map((_, frame) => afloat(drawSwimmer(figure(view, stroke(view, frame), mirrored), suit), frame)),
  )
  frames.push(drawSwimmer(figure('front', basking), suit))
  return lay(
    frames.length * sheetFrameWidth,
    sheetFrameHeight,
    frames.map((pixels, i) => ({ x: i * sheetFrameWidth, y: 0, pixels })),
  )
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
