/**
 * Musicians on a stage. The client puts a resident's own head between a body and a foreground, so a costume shows no skin:
 * whoever plays wears gloves.
 */
import { performerTemplates, sheetFrameHeight, type PerformerTemplate } from '../../src/game/sprites/sheet-layout'
import { drawGloves } from './accessories'
import { clothRamp, inks } from './colours'
import { Layer } from './layer'
import { drawOutfit, type Outfit } from './outfits'
import { Picture } from './picture'
import { figure, type Pose } from './rig'
import { WIDTH, outline } from './shape'
import { slotOf, stamp } from './stamp'

export type Performance = keyof typeof performerTemplates

interface Act {
  costume: Outfit
  gloves: string
  instrument: string[] // its ramps
  pose(frame: number): Pose
  /** What is nearer than the head. */
  play(layer: Layer, frame: number, rise: number, hands: [right: Spot, left: Spot]): void
}
interface Spot {
  x: number
  y: number
}

const shape = (layer: Layer, letter: string, text: string, more = {}) =>
  layer.lay({ mask: outline(text), slot: slotOf(letter), dim: 2, ...more })

const ACTS: Record<Performance, Act> = {
  singing: {
    costume: {
      colours: [['magenta', 'gold', 'white']],
      torso: 'a',
      sleeves: [
        ['b', 0.85, 1],
        ['a', 0.72, 1],
      ],
      legs: [['c', 1, 1]],
      shoes: 'b',
      dots: 'b',
      collar: {
        front: [
          ['b', '9.6,44! 12.6,45! 15.6,51.4! 12.4,52! 8.8,48!'],
          ['b', '22.4,44! 19.4,45! 16.4,51.4! 19.6,52! 23.2,48!'],
        ],
      },
      marks: { front: ['', '', '', '', '', '', '     A      ', '     A      ', ' bbbbbbbbbb ', ' cccccccccc '] },
    },
    gloves: 'white',
    instrument: ['asphalt', 'steel'],
    pose: (frame) => ({
      right: [0, 10, 4],
      left: [0, [9, 11, 13, 14, 12, 10][frame]!, [-3, -4, -5, -5, -4, -3][frame]],
    }),
    play: (layer, _, __, [hand]) => layer.lay(stamp(['.bb.', 'bBbb', 'bbbb', '.aa.', '.aa.'], [hand.x, hand.y - 5])),
  },

  guitar: {
    costume: {
      colours: [['black', 'red', 'denim', 'steel']],
      torso: 'a',
      sleeves: [
        ['d', 0.86],
        ['a', 0.74, 1],
      ],
      legs: [['c', 1]],
      shoes: 'a',
      collar: {
        front: [
          ['a', '10,44! 13.6,45! 14.6,51! 9.4,48.4!'],
          ['a', '22,44! 18.4,45! 17.4,51! 22.6,48.4!'],
        ],
      },
      marks: {
        front: [
          '',
          '',
          '    bbbb    ',
          '    bbbb    ',
          '    bbbb    ',
          '    bbbb    ',
          '    bbbb    ',
          '    bbbb    ',
          ' ddddddddddd',
          ' cccccccccc ',
        ],
      },
    },
    gloves: 'asphalt',
    instrument: ['copper', 'cream', 'woodDark', 'steel'],
    pose: (frame) => ({
      right: [0, [1, 0, -1, -1, 0, 1][frame % 6]!, 4],
      left: [0, [5, 5, 6, 6, 5, 5][frame % 6]!, -5],
    }),
    play(layer, _, rise) {
      const dy = 2 - rise
      const at = (text: string) =>
        text.replace(/([\d.]+),([\d.]+)/g, (_, x, y) => `${Number(x) + 16},${Number(y) + dy}`)
      shape(layer, 'c', at('17,52.4! 36,44.4! 37,46.8! 18,55.4!'))
      shape(layer, 'c', at('35,43! 41,40! 42.4,43! 36.4,46.8!'))
      shape(
        layer,
        'a',
        at('4,55 7,50.4 11.4,50.6 13.6,51.4 16.4,48.6 20.4,49.4 21.4,53 19,56.4 16.6,58 14.4,62 8.6,63 4.4,60'),
      )
      shape(layer, 'b', at('9,54 13.6,53.6 17.4,52 19,53.4 15,57 10.4,58'))
      layer.lay(stamp(['dddd', 'dddd'], [26, 57 + dy]))
    },
  },

  percussion: {
    costume: {
      colours: [['teal', 'yellow', 'navy', 'white']],
      torso: 'a',
      sleeves: [['d', 0.7, 1]],
      legs: [['c', 1]],
      shoes: 'c',
      collar: {
        front: [
          ['b', '10,44.4! 13.4,45! 14.6,50! 10,48.4!'],
          ['b', '22,44.4! 18.6,45! 17.4,50! 22,48.4!'],
        ],
      },
      marks: {
        front: [
          '',
          '',
          '',
          '',
          '    dAAd    ',
          '    dAAd    ',
          '     AA     ',
          '     AA     ',
          '     AA     ',
          ' cccccccccc ',
        ],
      },
    },
    gloves: 'cream',
    instrument: ['red', 'cream', 'gold', 'steel', 'woodPale'],
    pose(frame) {
      const beat = frame % 4
      return {
        right: [0, [6, 2, -1, 2][beat]!, 1],
        left: [0, [-1, 2, 6, 2][beat]!, 1],
      }
    },
    play(layer, frame, _, [right, left]) {
      shape(layer, 'a', '=16,52 5.4,52 5.4,63.4! 16,64')
      shape(layer, 'b', '=16,49.4 8,49.6 4.4,51.4 8,53.6 16,54')
      layer.lay(stamp(['cccccccccccccccccccccc'], [5, 54]))
      layer.lay(stamp(['c..c..c..c..c..c..c..c', 'c..c..c..c..c..c..c..c'], [5, 57]))
      shape(layer, 'c', '0.4,44.4! 6.4,43! 8.6,44.4! 3,46.4!', { casts: true })
      shape(layer, 'c', '31.6,44.4! 25.6,43! 23.4,44.4! 29,46.4!', { casts: true })
      layer.lay(stamp(['d', 'd', 'd', 'd', 'd', 'd', 'd', 'd'], [3, 47]))
      layer.lay(stamp(['d', 'd', 'd', 'd', 'd', 'd', 'd', 'd'], [28, 47]))
      const down = frame % 4
      layer.lay(
        stamp(down === 0 ? ['....ee', '..ee..', 'ee....'] : ['ee....', '..ee..', '....ee'], [right.x, right.y - 1]),
      )
      layer.lay(
        stamp(down === 2 ? ['ee....', '..ee..', '....ee'] : ['....ee', '..ee..', 'ee....'], [left.x - 5, left.y - 1]),
      )
    },
  },
}

/** The body without its head, and what is nearer than the head, frame by frame. */
export function drawPerformance(name: Performance): { body: Picture; foreground: Picture } {
  const { frameWidth, frameCount, headOffsets }: PerformerTemplate = performerTemplates[name]
  const { costume, gloves, instrument, pose, play } = ACTS[name]
  const body = new Picture(frameWidth * frameCount, sheetFrameHeight)
  const foreground = new Picture(frameWidth * frameCount, sheetFrameHeight)
  const cloth = inks(costume.colours[0]!.map(clothRamp))
  const skinless = inks([clothRamp(gloves)])
  for (let frame = 0; frame < frameCount; frame++) {
    const rise = -headOffsets[frame]!.y
    const seen = figure('front', { ...pose(frame), head: [0, rise], chest: [0, rise] })
    const left = frame * frameWidth + headOffsets[frame]!.x
    body.lay(drawOutfit(seen, costume), cloth, left, 0, WIDTH)
    body.lay(drawGloves(seen), skinless, left, 0, WIDTH)
    const near = new Layer({ width: frameWidth, height: sheetFrameHeight })
    const [right, other] = seen.arms.map(({ path }) => ({
      x: Math.round(path.at(-1)![0]),
      y: Math.round(path.at(-1)![1]),
    }))
    play(near, frame, rise, [right!, other!])
    foreground.lay(near.finish(), inks(instrument.map(clothRamp)), frame * frameWidth, 0, frameWidth)
    foreground.lay(drawGloves(seen), skinless, left, 0, WIDTH)
  }
  return { body, foreground }
}
