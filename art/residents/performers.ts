/**
 * Draws musicians on a stage as two pictures: the body, and a foreground with the instrument. The client puts any
 * resident's head between them. The skin colour is not known here, so costumes show no skin, and musicians wear gloves.
 */
import { performerTemplates, type PerformerTemplate } from '../../src/game/sprites/animations/musicians-and-bathers'
import { sheetFrameHeight } from '../../src/game/sprites/sheets/sheet-layout'
import { drawGloves } from './accessories'
import { clothRamp, inks } from './colours'
import { Layer, moved, type Piece } from './layer'
import { drawOutfit, type Outfit } from './outfits'
import { RgbaCanvas } from './rgba-canvas'
import { figure, type Pose } from './rig'
import { WIDTH, outline } from './shape'
import { slotOf, stamp, withMirror } from './stamp'

export type Performance = keyof typeof performerTemplates

interface Act {
  costume: Outfit
  ramps: string[] // of the instrument
  pose(frame: number): Pose
  held?: Piece[] // rises and sinks with the chest
  standing?: Piece[]
}

const shape = (letter: string, text: string, more: Partial<Piece> = {}): Piece => ({
  mask: outline(text),
  slot: slotOf(letter),
  ...more,
})

const singing: Act = {
  costume: {
    colours: [['magenta', 'gold', 'white']],
    torso: 'a',
    sleeves: [['a', 0.75]],
    legs: [['c', 1]],
    shoes: 'b',
    marks: {
      front: [
        '',
        '  bbccccbb  ',
        '   bccccb   ',
        '   bbccbb   ',
        '    bccb    ',
        '     bb     ',
        '     A   b  ',
        '     A      ',
        ' b   A      ',
      ],
    },
  },
  ramps: ['silver', 'black'],
  pose: (frame) => ({ right: [0, 6, 3], left: [0, [4, 6, 10, 11, 8, 5][frame]!, [-3, -4, -4, -4, -4, -3][frame]] }),
  held: [stamp(['...BBB.', '..B543B', '..B432B', '..B322B', '.BbBBB.', '.BbbB..', 'BbbB...', 'BbbB...'], [9, 41])],
  // The microphone's cable.
  standing: [stamp(['..B.', '..B.', '.B..', '.B..', 'B...', 'B...', 'B...', 'B...', '.B..', '..BB'], [5, 54])],
}

const guitar: Act = {
  costume: {
    colours: [['black', 'white', 'denim', 'red']],
    torso: 'a',
    sleeves: [['a', 0.75]],
    legs: [['c', 1]],
    shoes: 'd',
    marks: { front: ['', '   bbbbbdd  ', '   Abbbdd   ', '   Abbdd    ', '   Abdd     '] },
  },
  ramps: ['orange', 'woodDark', 'cream', 'wood'],
  pose: (frame) => ({
    right: [0, [4, 2, 0][frame % 3]!, 1],
    left: frame < 6 ? [0, 6, -3] : [0, 7, -5], // another chord
    leftFoot: [0, frame % 6 === 2 || frame % 6 === 3 ? 2 : 0],
  }),
  held: [
    shape('a', '4.4,56 6.4,51.6 10.6,50.4 14,51.6 17.6,49.4 21,50.6 22,54.4 20,57.4 16.6,58.4 14,62 9,63 5.4,60.6'),
    stamp(
      [
        '.........................c.c..',
        '.......................DDDDDD.',
        '.....................DDdddddD.',
        '..................BBBBddddDD..',
        '...............BBBbcbbDDDDc...',
        '............BBBbcbbBBB..c.....',
        '.........BBBbcbbBBB...........',
        '......BBBbcbbBBB..............',
        '.BB.BBbcbbBBB.................',
        'BBBBbbbBBB....................',
        'BBBBBBB.......................',
        '.BB...........................',
      ],
      [12, 45],
    ),
    stamp(['bb.', 'bb.', '.bb', '.bb'], [8, 56]),
  ],
}

const conga = (x: number): Piece[] =>
  [
    shape('a', '10,52! 22,52! 22.4,56 20.4,64! 11.6,64! 9.6,56', { dim: 2 }),
    stamp(withMirror(['cccccc', '..c...', '..c...', '..C...']), [10, 54]),
    stamp(withMirror(['ccccc']), [11, 61]),
    shape('b', '=16,48 12.6,48.6 9.6,51.4 12,54 16,55', { dim: 0 }),
  ].map((piece) => moved(piece, x - 16, 0))

const percussion: Act = {
  costume: {
    colours: [['teal', 'yellow', 'navy']],
    torso: 'a',
    sleeves: [['a', 0.75]],
    legs: [['c', 1]],
    shoes: 'c',
    dots: 'b',
    marks: { front: ['', '   bb  bb   ', '    bbbb    ', '     A      ', '     A      ', '     A      '] },
  },
  ramps: ['red', 'beige', 'gold'],
  // The head is highest in the third and fourth frame of six: a hand that strikes then has further to go.
  pose: (frame) => ({
    right: [0, [0, 4, 8, 7, 8, 4][frame % 6]!, [1, -1, -3, -3, -3, -1][frame % 6]],
    left: [0, [9, 5, -1, -2, 4, 8][frame % 6]!, [-3, -2, 1, 1, -1, -3][frame % 6]],
  }),
  standing: [...conga(9), ...conga(23)],
}

const ACTS: Record<Performance, Act> = { singing, guitar, percussion }

/** The client cuts out heads with two rows of bare shoulders, which begin here. The foreground covers them. */
const SHOULDERS = 46

/** Returns the body without its head, and what is drawn over the head. Each picture has all frames side by side. */
export function drawPerformance(name: Performance): { body: RgbaCanvas; foreground: RgbaCanvas } {
  const { frameWidth, frameCount, headOffsets }: PerformerTemplate = performerTemplates[name]
  const { costume, ramps, pose, held = [], standing = [] } = ACTS[name]
  const body = new RgbaCanvas(frameWidth * frameCount, sheetFrameHeight)
  const foreground = new RgbaCanvas(frameWidth * frameCount, sheetFrameHeight)
  const cloth = inks(costume.colours[0]!.map(clothRamp))
  headOffsets.forEach(({ x, y }, frame) => {
    const seen = figure('front', { ...pose(frame), head: [0, -y], chest: [0, -y] })
    const left = frame * frameWidth
    const instrument = new Layer({ width: frameWidth, height: sheetFrameHeight })
    for (const piece of standing) instrument.lay(moved(piece, x, 0))
    for (const piece of held) instrument.lay(moved(piece, x, y))
    const clothes = drawOutfit(seen, costume)
    body.lay(clothes, cloth, left + x, 0, WIDTH)
    foreground.lay(
      clothes.subarray((SHOULDERS + y) * WIDTH, (SHOULDERS + y + 2) * WIDTH),
      cloth,
      left + x,
      SHOULDERS + y,
      WIDTH,
    )
    foreground.lay(instrument.finish(), inks(ramps.map(clothRamp)), left, 0, frameWidth)
    foreground.lay(drawGloves(seen), inks([clothRamp('white')]), left + x, 0, WIDTH)
  })
  return { body, foreground }
}
