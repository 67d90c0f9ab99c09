/** Pigs: a barrel on short legs, a disc of a nose, a corkscrew at the other end. */
import { LINE, clothRamp, eyeRamp, inks, type Ramp } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { outline, strand, type Point } from '../residents/shape'
import { Animal, lens, type Pose, type RanchView, type Stage } from './animal'

type Part = 'skin' | 'snout' | 'ear' | 'leg' | 'tail' | 'flank'
const [SKIN, MUD, TROTTER, EYES, SNOUT] = [0, 1, 2, 3, 4]
/** A step lighter than pink cloth. */
const rosy = ([line = '', , shade = '', base = '', light = '', glint = '']: Ramp): Ramp => [
  line,
  shade,
  base,
  light,
  glint,
  glint,
]
export const PIG_COLOURS = inks([
  rosy(clothRamp('pink')),
  clothRamp('taupe'),
  clothRamp('woodDark'),
  eyeRamp(1),
  clothRamp('pink'),
])

const marks =
  (find: (x: number, y: number) => Point, muddy: boolean) =>
  (part: Part, px: number, py: number, along: number): number => {
    const [x, y] = find(px + 0.5, py + 0.5)
    if (part === 'snout') return SNOUT
    if (part === 'leg') return along > 0.8 ? TROTTER : SKIN
    // It has been lying in something nice.
    if (muddy && part === 'flank') return y > 39 - Math.sin(x / 2.4) * 1.4 ? MUD : SKIN
    return SKIN
  }

const EYE = ['00', '05', '00', '23']
const GROWN = { body: lens(1), side: lens(1), front: lens(1), leg: 2.5 }
const PIGLET = {
  body: lens(0.58),
  side: lens(0.72, [30, 30], [24, 37]),
  front: lens(0.72, [16, 30], [16, 35]),
  leg: 1.5,
}

export function drawPig(view: RanchView, pose: Pose, stage: Stage, mirrored = false): Pixels {
  const grown = stage === 'adult'
  const { body: small, side, front, leg: girth } = grown ? GROWN : PIGLET
  const pig = new Animal<Part>({ size: 64, foot: grown ? 54 : 64, mirrored }, pose, marks(small.find, grown))
  const { body, head } = pig
  const { tail = 0, beat = 0, shut } = pose
  const leg = (x: number, which: number, far = false) => {
    const [hip, up] = small.see(x, 38)
    pig.leg('leg', [hip, up], [hip, 48 - girth], which, girth, 0, { far })
  }
  const corkscrew = (text: string) =>
    pig.lay('tail', strand(text, small), body, { flat: true, paint: () => ({ slot: SKIN, tone: LINE }) })
  const eyes = (look: typeof side, ...at: Point[]) => {
    for (const [x, y] of at) {
      const [ex, ey] = look.see(x, y)
      pig.print(shut ? ['..', '00'] : EYE, [Math.round(ex), Math.round(ey)], EYES)
    }
  }
  const flap = beat === 2 ? 1 : 0

  if (view === 'side') {
    corkscrew(tail > 1 ? '-3,28 -6,28 -7,25 -4.6,23 -3,25 -4,26' : '-3,28 -6,28.4 -8,26 -6,24 -4,25 -4.6,27')
    leg(6, 0, true)
    leg(20, 1, true)
    const barrel = outline('-2.4,34 -1,27 5,22.6 14,21.4 23,22.4 29,26 30.6,33 28,39.4 21,42.6 9,42.8 1,41', small)
    pig.lay('flank', barrel, body, { dim: 3, lit: 2 })
    leg(2, 2)
    leg(24, 3)
    pig.lay('ear', outline('33,24 35,17.6! 39,23', side), head, { far: true })
    pig.lay('skin', outline('26,29 27.4,24 32,21.4 37,22.6 40,26.4 41,31 39,35 34,37.4 28.6,36', side), head, {
      dim: 2,
    })
    pig.lay('snout', outline('38.4,27 41.6,26.4 43.4,28 43.4,33 41.6,34.6 38.4,34', side), [
      head[0],
      head[1] + (beat % 3 === 1 ? 1 : 0),
    ])
    pig.lay('ear', outline('27.4,24 28,16.6! 33,21 35,25.6 31,28', side), [head[0], head[1] + flap])
    eyes(side, [35, 25.6])
    const [nx, ny] = side.see(41, 29)
    pig.print(['1', '.', '1'], [Math.round(nx), Math.round(ny) + (beat % 3 === 1 ? 1 : 0)], SKIN)
  }
  if (view === 'front') {
    leg(9, 0)
    leg(23, 1)
    pig.lay('flank', outline('=16,20 8,21 3.4,26 2.8,34 6,40 11,42.6 16,43', small), body, { dim: 3, lit: 2 })
    for (const [flip, ear] of [
      [0, '7,22.4 5,14.6! 12,17 14,21.4'],
      [1, '25,22.4 27,14.6! 20,17 18,21.4'],
    ] as const)
      pig.lay('ear', outline(ear, front), [head[0], head[1] + (flip ? flap : 0)])
    pig.lay('skin', outline('=16,19 9.6,20 6.6,24 6.4,30 9,35 16,36.6', front), head, { dim: 2 })
    pig.lay('snout', outline('=16,28.4 12.4,28.8 11.2,31 12.4,34 16,34.4', front), [
      head[0],
      head[1] + (beat % 3 === 1 ? 1 : 0),
    ])
    eyes(front, [9.6, 24], [20.6, 24])
    const [nx, ny] = front.see(14, 30)
    const nostrils = grown ? ['1..1', '1..1'] : ['1.1']
    pig.print(nostrils, [Math.round(nx), Math.round(ny) + (beat % 3 === 1 ? 1 : 0)], SNOUT)
  }
  if (view === 'back') {
    for (const ear of ['7,20.4 5,12.6! 12,15 14,19.4', '25,20.4 27,12.6! 20,15 18,19.4'])
      pig.lay('ear', outline(ear, front), head)
    pig.lay('skin', outline('=16,17 9.6,18 6.6,22 6.4,28 16,32', front), head)
    leg(9, 0)
    leg(23, 1)
    pig.lay('flank', outline('=16,20 8,21 3.4,26 2.8,34 6,40 11,42.6 16,43', small), body, { dim: 3, lit: 2 })
    corkscrew(tail > 1 ? '16,31 20,29 20,25 16,23 13,26 15,28' : '16,31 19,30 20,26 17,23.6 13,25 14,28 16,28')
  }
  return pig.finish()
}
