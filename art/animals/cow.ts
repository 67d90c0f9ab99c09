/** Cows: a broad back, a deep belly, a patient face; calves are the same with a larger head and no horns. */
import { BASE, clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { outline, strand, type Point } from '../residents/shape'
import { Animal, lens, type Pose, type RanchView, type Stage } from './animal'

type Part =
  'face' | 'blaze' | 'cheek' | 'muzzle' | 'ear' | 'horn' | 'flank' | 'chest' | 'rump' | 'udder' | 'leg' | 'tail'
const [HIDE, PATCH, PINK, HORN, HOOF, EYES, BELLS] = [0, 1, 2, 3, 4, 5, 6]
const BELL = ['.bb.', 'AaaA', 'AaaA', 'AAAA']
export const COW_COLOURS = inks([
  ...['cream', 'woodDark', 'pink', 'woodPale', 'black'].map(clothRamp),
  eyeRamp(1),
  clothRamp('yellow'),
  clothRamp('red'),
])

const oval = (x: number, y: number, cx: number, cy: number, rx: number, ry: number) =>
  ((x + 0.5 - cx) / rx) ** 2 + ((y + 0.5 - cy) / ry) ** 2 < 1

/** Patches lie on the adult's measures; a calf's are found through its lens. */
const marks =
  (find: (x: number, y: number) => Point) =>
  (part: Part, px: number, py: number, along: number): number => {
    const [x, y] = find(px + 0.5, py + 0.5)
    if (part === 'muzzle' || part === 'udder') return PINK
    if (part === 'horn') return HORN
    if (part === 'ear') return PATCH
    if (part === 'leg') return along > 0.84 ? HOOF : HIDE
    if (part === 'tail') return along > 0.7 ? PATCH : HIDE
    const patched =
      (part === 'flank' &&
        (oval(x, y, -6, 18, 10, 8) ||
          oval(x, y, -10, 25, 4, 6) ||
          oval(x, y, 11, 26, 8, 5) ||
          oval(x, y, 16, 30, 6, 5) ||
          oval(x, y, 26, 15, 8, 7) ||
          oval(x, y, 23, 20, 5, 6))) ||
      (part === 'face' && (x < 13 || x > 19) && y < 24) ||
      part === 'cheek' ||
      (part === 'rump' && (oval(x, y, 7, 20, 8, 9) || oval(x, y, 26, 31, 6, 7))) ||
      (part === 'chest' && oval(x, y, 26, 26, 6, 9))
    return patched ? PATCH : HIDE
  }

const GROWN = { body: lens(1), side: lens(1), front: lens(1), leg: 3, eye: ['000', '005', '023', '233'] }
const CALF = {
  body: lens(0.6),
  side: lens(0.74, [32, 20], [25.6, 31]),
  front: lens(0.74, [16, 24], [16, 31]),
  leg: 2,
  eye: ['000', '005', '002', '233'],
}

export function drawCow(view: RanchView, pose: Pose, stage: Stage, mirrored = false): Pixels {
  const grown = stage === 'adult'
  const size = grown ? { size: 96, foot: 74 } : { size: 64, foot: 64 }
  const { body: small, side, front, leg: girth, eye } = grown ? GROWN : CALF
  const cow = new Animal<Part>({ ...size, mirrored }, pose, marks(small.find))
  const { body, head } = cow
  const { tail = 0, beat = 0, shut } = pose
  const at = (x: number, y: number) => small.see(x, y)
  const leg = (hip: Point, foot: Point, which: number, far = false) => {
    const [x] = at(...foot)
    cow.leg('leg', at(...hip), [x, 48 - girth], which, girth, 0, { far })
  }
  const swish = (...path: Point[]) => {
    const line = path.map(([x, y]): Point => {
      const [px, py] = at(x, y)
      return [px + body[0], py + body[1]]
    })
    cow.line('tail', line, grown ? 1.5 : 1)
    cow.line('tail', [line.at(-2)!, line.at(-1)!, line.at(-1)!], grown ? 2.5 : 1.5)
  }
  const chewing = beat % 3 === 1 ? 1 : 0

  if (view === 'side') {
    swish([-12, 19], [-15, 23], [-16 - tail / 2, 29], [-15.5 - tail, 35])
    leg([-3, 34], [-3, 46], 0, true)
    leg([21, 34], [21, 46], 1, true)
    if (grown) cow.lay('udder', outline('-5,36 5,36 5.6,40 3,43 -2,43 -5,40'), body)
    const trunk = outline(
      '-13,23 -11,17.4 -4,15.6 8,17 20,15 29,17 32.6,23 31,31 27,37 18,39.6 5,39.6 -6,37 -12,31',
      small,
    )
    cow.lay('flank', trunk, body, { dim: 3, lit: 2, seam: 'cast' })
    leg([-9, 32], [-9.5, 46], 2)
    leg([26.5, 33], [27, 46], 3)
    cow.lay('flank', outline('22,17 28,13 35,12 37,19 34,27 30,34 24,36', small), body, { seam: 'cast' })
    if (grown) {
      const collar = strand('28,15 30.4,20 33,26')
      cow.lay('flank', collar, body, { printed: true, flat: true, paint: () => ({ slot: BELLS + 1, tone: BASE }) })
      cow.print(BELL, [32, 26], BELLS, body)
      cow.lay('horn', outline('35,11! 36.4,3.6! 40.4,9.6!'), head)
    }
    cow.lay('blaze', outline('31.4,14 34,9.6 39,8.8 43.4,11.4 47.6,16 47,22 43,25 36,24.6 32.4,20', side), head)
    cow.lay('cheek', outline('31.4,14 34,10.6 38,10.6 42.6,15.4 42,22 37,24.6 32.4,20', side), head, { seam: 'cast' })
    const muzzle = outline('44.4,16.6 48.4,16.4 50.6,19 50.6,22.6 47.6,25.4 43,25.4 42.6,21.6', side)
    cow.lay('muzzle', muzzle, [head[0], head[1] + chewing])
    cow.lay('ear', outline('35,12.6 31,10 25.6,11! 27,15 32,17.6 35,16', side), [
      head[0],
      head[1] + (beat === 2 ? 1 : 0),
    ])
    const [ex, ey] = side.see(38.4, 12)
    cow.print(shut ? ['...', '...', '000'] : eye, [Math.round(ex), Math.round(ey)], EYES)
    const [mx, my] = side.see(48, 19)
    cow.print(['1', '1'], [Math.round(mx), Math.round(my) + chewing], PINK)
  }
  if (view === 'front') {
    leg([8, 33], [8, 46], 0)
    leg([24, 33], [24, 46], 1)
    cow.lay('chest', outline('=16,14 8,14.6 2.6,19 1.4,28 4,36 10,40 16,41', small), body, { dim: 3, lit: 2 })
    const down = head[1] > 6 ? -2 : 0
    for (const [flip, text] of [
      [0, '10,17 5,13.6 -0.4,15! 2,19.6 9,20.6'],
      [1, '22,17 27,13.6 32.4,15! 30,19.6 23,20.6'],
    ] as const)
      cow.lay('ear', outline(text, front), [head[0], head[1] + (beat === 2 + flip ? 1 : 0)])
    if (grown)
      for (const text of ['9,14! 6.6,6! 12.6,12!', '23,14! 25.4,6! 19.4,12!']) cow.lay('horn', outline(text), head)
    cow.lay('face', outline('=16,11 10.4,11.6 8.4,16 9,22 10,28 16,30', front), head, { dim: 2 })
    cow.lay('muzzle', outline('=16,25 10.6,25.4 8.4,29 10,33 16,34.4', front), [head[0], head[1] + chewing + down])
    if (grown) cow.print(BELL, [14, 35], BELLS)
    const lid = ['...', '...', '000']
    for (const x of [10, 19]) {
      const [ex, ey] = front.see(x, 17)
      cow.print(shut ? lid : eye, [Math.round(ex) + (x > 16 && !grown ? 1 : 0), Math.round(ey)], EYES)
    }
    const [mx, my] = front.see(12.5, 28)
    cow.print(grown ? ['11..11'] : ['1..1'], [Math.round(mx) + (grown ? 1 : 0), Math.round(my) + chewing + down], PINK)
  }
  if (view === 'back') {
    for (const text of ['10,13 5,9.6 -0.4,11! 2,15.6 9,16.6', '22,13 27,9.6 32.4,11! 30,15.6 23,16.6'])
      cow.lay('ear', outline(text, front), head)
    if (grown)
      for (const text of ['9,10! 6.6,2! 12.6,8!', '23,10! 25.4,2! 19.4,8!']) cow.lay('horn', outline(text), head)
    cow.lay('face', outline('=16,7 10.4,7.6 8.4,12 9,20 16,24', front), head, { dim: 2 })
    leg([8, 33], [7.6, 46], 0)
    leg([24, 33], [24.4, 46], 1)
    if (grown) cow.lay('udder', outline('=16,36 11,36 11,41 13,43 16,43'), body)
    cow.lay('rump', outline('=16,13.6 8,14.4 2.4,19 1.4,28 3,36 9,40 16,40.4', small), body, { dim: 3, lit: 2 })
    swish([16, 17], [15.6, 24], [16 + tail / 2, 31], [15.6 + tail, 37])
  }
  return cow.finish()
}
