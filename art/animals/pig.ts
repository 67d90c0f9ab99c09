/** Pigs and piglets. Only grown pigs have spots. */
import { BASE, DEEP, LINE, clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { outline, points } from '../residents/shape'
import { Animal, eyeInks, oval, pixelArt, plus, symmetric } from './animal'
import type { Inks, Marks, PixelArt, Pose, Shift } from './animal'
import type { AgeGroup, RanchView } from './gaits'

type Part = 'skin' | 'flank' | 'leg'
type Pig = Animal<Part>

/**
 * These numbers follow the order of the ramps in PIG_COLOURS, so the two lists must change
 * together.
 */
const [SKIN, SNOUT, TROTTER, SPOT, EYES] = [0, 1, 2, 3, 4]
export const PIG_COLOURS = inks([...['blossom', 'pink', 'roof', 'rose'].map(clothRamp), eyeRamp(1)])
const INKS: Inks = { ...eyeInks(EYES), p: [SNOUT], c: [SNOUT, BASE], n: [SNOUT, LINE], t: [SKIN, DEEP] }

const marks: Marks<Part> = (part, x, y, along) => {
  // The last 8% of a leg's length is trotter.
  if (part === 'leg') return along > 0.92 ? TROTTER : SKIN
  const spotted = oval(x, y, 5, 28, 4, 3.4) || oval(x, y, 13, 25, 2.6, 2) || oval(x, y, 10, 33, 1.8, 1.6)
  // Only a grown pig's trunk seen from the side or from behind is laid as 'flank', so spots never
  // reach the head, the legs, the front view or a piglet.
  return part === 'flank' && spotted ? SPOT : SKIN
}

interface Age {
  foot: number
  /**
   * The four hips go hind, fore, hind, fore, the order in which running() also lists its feet.
   */
  side: { barrel: string; hips: string; tail: Shift; head: Shift }
  end: { barrel: string; hips: string; tail: Shift } // from the front and behind
  leg: number // half its width
  head: string
  ear: PixelArt // both ears
  snout: PixelArt
  eyes: string
  cheeks: PixelArt
}

const AGES: Record<AgeGroup, Age> = {
  adult: {
    foot: 54,
    side: {
      barrel: '-3,33 -1.4,26 4.6,22 14,21 23,22 29,26 30.6,33 28,40 21,43.4 8,43.6 0,41',
      hips: '7.5,40 25.5,40 2.5,40 20.5,40',
      tail: [-7, 24],
      head: [11, -1],
    },
    end: { barrel: '=16,20 9,21 4.4,26 3.4,34 6,40.6 11,43.4 16,43.6', hips: '10.5,40 21.5,40', tail: [14, 29] },
    leg: 2.5,
    head: '=16,22.6 10,23.6 6.4,27.6 5.4,34 8,39 16,41',
    ear: symmetric(
      18,
      `.###..........
       .#####........
       .##p####......
       .#ppp####.....
       .#pppp####....
       .#ppp#####....
       ..#p#####.....
       ..######......`,
    ),
    snout: symmetric(32, '..ppp .pppp ppnpp ppnpp ppppp .pppp'),
    eyes: '10,29 20,29',
    cheeks: symmetric(33, 'cc...... cc......'),
  },
  young: {
    foot: 64,
    side: {
      barrel: '2.6,38 4,33.6 9,31.6 18,32 23,34 24,39 21.6,43.6 14,44.6 5,43.6',
      hips: '10,42 22,42 6,42 18,42',
      tail: [-2, 31],
      head: [7, -1],
    },
    end: { barrel: '=16,31 11,32 8.6,36 8.6,41 11,44.4 16,44.6', hips: '12,42 20,42', tail: [14, 35] },
    leg: 2,
    head: '=16,29.6 11,30.4 8.4,33.6 7.8,38 10,42 16,43.2',
    ear: symmetric(26, '.##....... .####..... .#p###.... .#pp###... .#p####... ..####....'),
    snout: symmetric(37, '.ppp pppp ppnp pppp .ppp'),
    eyes: '11,34 19,34',
    cheeks: symmetric(38, 'c......'),
  },
}

const CORKSCREW = [
  pixelArt(0, 0, '.ttt.. t...t. t.t.t. .ttt.. ..t... ...ttt'),
  pixelArt(0, 0, '...... .ttt.. t...t. t..tt. .tt... ..tttt'),
]
/**
 * The poses on the ranch sheets have tails 0, 1, 2, 2, 1, 0, which the shift turns into drawings
 * 0, 0, 1, 1, 0, 0. A negative tail, or one of 4 or more, has no drawing here.
 */
const tail = (pig: Pig, place: Shift) =>
  pig.drawFlat('skin', CORKSCREW[(pig.pose.tail ?? 0) >> 1]!, plus(pig.body, place))

function face(pig: Pig, age: Age, place: Shift, turn = 0): void {
  const { shut, beat = 0 } = pig.pose
  const by = plus(pig.head, place)
  pig.lay('skin', outline(age.head), by)
  // The ears dip by one pixel on one beat in six.
  pig.draw('skin', age.ear, plus(by, [0, beat === 2 ? 1 : 0]), { seamless: true, lit: 0, dim: 0 })
  // One head serves both the front and the side. With a turn of 3 the snout moves 3 pixels but the
  // eyes and cheeks only 1, as 3 >> 1 drops the half, and the head seems to look to the right.
  const turned = plus(by, [turn >> 1, 0])
  pig.drawFlat('skin', age.cheeks, turned)
  for (const [x, y] of points(age.eyes)) pig.drawFlat('skin', pixelArt(x, y, shut ? '.. .. kk' : 'ok kk kk'), turned)
  pig.draw('skin', age.snout, plus(by, [turn, beat % 3 === 1 ? -1 : 0]), { dim: 0 }) // it sniffs
}

const VIEWS: Record<RanchView, (pig: Pig, age: Age) => void> = {
  side(pig, age) {
    pig.legs('leg', points(age.side.hips), age.leg)
    pig.trunk(age === AGES.adult ? 'flank' : 'skin', outline(age.side.barrel))
    tail(pig, age.side.tail)
    face(pig, age, age.side.head, 3)
  },
  front(pig, age) {
    pig.legs('leg', points(age.end.hips), age.leg)
    pig.trunk('skin', outline(age.end.barrel))
    face(pig, age, [0, 0])
  },
  back(pig, age) {
    // From behind, the head is farthest away, so it is laid before the legs and trunk. Raising it
    // by 4 lets it show: a grown pig's head then starts at 18.6, above the trunk's 20.
    const raised = plus(pig.head, [0, -4])
    pig.lay('skin', outline(age.head), raised)
    // The inside of the ears cannot be seen from behind, so it takes the ink of the rest of the
    // ear. The change is made on a copy, because AGES is shared by all frames.
    pig.draw('skin', { ...age.ear, rows: age.ear.rows.map((row) => row.replaceAll('p', '#')) }, raised)
    pig.legs('leg', points(age.end.hips), age.leg)
    pig.lay(age === AGES.adult ? 'flank' : 'skin', outline(age.end.barrel), pig.body, { dim: 2 })
    tail(pig, age.end.tail)
  },
}

/**
 * Each frame gets its own Animal, so no paint carries over from one to the next. The views are
 * written for a pig that faces right; mirroring is left to Animal.
 */
export function drawPig(view: RanchView, pose: Pose, ageGroup: AgeGroup, mirrored = false): Pixels {
  const age = AGES[ageGroup]
  const pig = new Animal({ size: 64, foot: age.foot, marks, inks: INKS }, pose, mirrored)
  VIEWS[view](pig, age)
  return pig.finish()
}
