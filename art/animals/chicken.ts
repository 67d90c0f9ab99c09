/** Hens and chicks: small enough to be drawn pixel by pixel. */
import { BASE, DEEP, LIGHT, SHADE, clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { Animal, eyeInks, pixelArt, plus, symmetric, type PixelArt, type Pose, type Species } from './animal'
import type { AgeGroup, RanchView } from './gaits'

/**
 * Slots in the order of the two colour lists below. Hen and chick differ in the first ramp alone,
 * so one set of inks and marks serves both.
 */
const [PLUMAGE, RED, BEAK, EYES] = [0, 1, 2, 3]
export const HEN_COLOURS = inks([...['cream', 'red', 'orange'].map(clothRamp), eyeRamp(1)])
export const CHICK_COLOURS = inks([...['down', 'red', 'orange'].map(clothRamp), eyeRamp(1)])

/**
 * Foot 30 moves every shape up by 18 rows, so the ground row 47 becomes row 29 of the frame.
 */
const BIRD: Species<'feather'> = {
  size: 32,
  foot: 30,
  // Plumage has one ramp, whatever the part or place; wings and feathers come from the tone
  // letters in the art.
  marks: () => PLUMAGE,
  inks: { ...eyeInks(EYES), r: [RED, BASE], R: [RED, DEEP], b: [BEAK, LIGHT], B: [BEAK, SHADE] },
}

/**
 * Pieces share one set of coordinates and must fit together at rest; drawChicken then moves them
 * separately. `legs` holds the middle column of each foot, which is three pixels wide.
 */
interface Bird {
  body: PixelArt
  head?: PixelArt // missing for a chick, whose head is part of the body
  face?: PixelArt // the letter "k" marks its eyes
  tail?: PixelArt // only where it lies in front of the body
  legs: [left: number, right: number]
}

/**
 * Serves for both front and back, which differ in the flat face drawn over it. It covers rows 33
 * to 45 and so overlaps the tops of the legs, which start at row 44.
 */
const CHICK_BALL = symmetric(
  33,
  `.....##
   ...####
   ..#####
   ..#####
   ..#####
   ..#####
   .######
   #######
   ##-####
   .#-####
   ..#####
   ..#####
   ....###`,
)

/**
 * A hen's comb and wattles are in `face`, not in `head`: they are drawn flat, without outline, and
 * follow the head. From behind, `face` is the comb alone.
 */
const BIRDS: Record<AgeGroup, Record<RanchView, Bird>> = {
  young: {
    side: {
      body: pixelArt(
        9,
        33,
        `.......####..
         .....#######.
         ....#########
         ....#########
         ....#########
         ##..#########
         #############
         #############
         ###-###-#####
         .###---#####.
         .###########.
         ..#########..
         ....#####....`,
      ),
      face: pixelArt(18, 36, 'k..... k..bbb ...BB.'),
      legs: [14, 17],
    },
    front: { body: CHICK_BALL, face: symmetric(36, 'k.. k.. ..b ..B'), legs: [13, 18] },
    back: { body: CHICK_BALL, face: symmetric(41, '-. .-'), legs: [13, 18] },
  },
  adult: {
    side: {
      body: pixelArt(
        4,
        29,
        `.###.................
         #####................
         ######...............
         ##-####.....#######..
         .##-####...#########.
         ####-################
         ##-##################
         .####################
         .####-#######-#######
         ..###=#######-#######
         ..####=#-#-##=#######
         ...####=#-##=#######.
         ...#####====########.
         ....###############..
         ......###########....
         ........#######......`,
      ),
      head: pixelArt(16, 26, '..#####.. .#######. ######### ######### ######### ######### ######### #########'),
      face: pixelArt(
        17,
        22,
        `..RR.RR....
         .RrrRrrR...
         RrrrrrrR...
         RrrrrrR....
         .RRrrR.....
         ...........
         ...........
         ....k..BB..
         ....k..bbbB
         .......BB..
         ......rrR..
         ......rrR..
         ......RR...`,
      ),
      legs: [13, 17],
    },
    front: {
      body: symmetric(
        32,
        `....#####
         ..#######
         .########
         ###-#####
         ###=#####
         ###=#####
         ###=#####
         ###=##-##
         .#=####-#
         ..#######
         ..#######
         ...######
         .....####`,
      ),
      head: symmetric(26, '..### .#### ##### ##### ##### ##### ##### #####'),
      face: symmetric(22, '..R .Rr .Rr .Rr ..r ... ... k.. k.b ..B ..r ..r ..R'),
      legs: [13, 18],
    },
    back: {
      body: symmetric(
        32,
        `....#####
         ..#######
         .########
         ###-#####
         ###=#####
         ###=#####
         ###=#####
         ###=#####
         .#=######
         ..#######
         ..#######
         ...######
         .....####`,
      ),
      head: symmetric(25, '..### .#### ##### ##### ##### ##### ##### #####'),
      face: symmetric(21, '..R .Rr .Rr .Rr ..r ..r ..R'),
      tail: symmetric(33, '...## .##+# ##-+# ##-## .#-## .##-# ..### ..### ...##'),
      legs: [13, 18],
    },
  },
}

/** A blink hides the upper of an eye's two pixels. */
function blinking({ at, rows }: PixelArt): PixelArt {
  // The first row with a "k" loses all of them, which closes both eyes of a mirrored face at once.
  // In the hen's side view that is index 7, and the "k" of index 8 remains as the shut eye.
  // Without a "k" the index is -1 and the art comes back unchanged.
  const lid = rows.findIndex((row) => row.includes('k'))
  return { at, rows: rows.map((row, i) => (i === lid ? row.replaceAll('k', '.') : row)) }
}

/**
 * Legs are painted first so that the body hides their tops, then body, head, tail and face.
 */
export function drawChicken(view: RanchView, pose: Pose, ageGroup: AgeGroup, mirrored = false): Pixels {
  const bird = new Animal(BIRD, pose, mirrored)
  const { body, head, face, tail, legs } = BIRDS[ageGroup][view]
  legs.forEach((x, i) => {
    // From the side, a pose has four feet, the far ones first. A chicken's two feet move like the near ones.
    const [dx, dy] = pose.feet?.[view === 'side' ? i + 2 : i] ?? [0, 0]
    // Seen from the side, the toe points forward; otherwise the foot spreads evenly.
    const foot = view === 'side' ? '.B. .B. .B. .BB' : '.B. .B. .B. BBB'
    // Poses are made for longer legs, so steps are halved and lifts lose a pixel: [4, -3] becomes
    // [2, -2]. The cap at 0 keeps a foot at rest from sinking to row 48. The body's shift is left
    // out, so the feet stay put while it bobs.
    bird.drawFlat('feather', pixelArt(x - 1, 44, foot), [Math.round(dx / 2), Math.min(0, dy + 1)])
  })
  // A hen's head jerks forward with every step; a chick bobs as a whole.
  const jerk = head && pose.feet && view === 'side' ? (pose.beat ?? 0) % 3 : 0
  // In a side view with feet, beats 0 to 5 move the head by 0, 1, 0, 0, 1, 0. Poses without feet
  // leave it still.
  const by = plus(bird.head, [jerk === 1 ? 1 : 0, 0])
  // A chick's body has to use the head's shift, or its face would slide off when it stoops.
  bird.draw('feather', body, head ? bird.body : by)
  if (head) bird.draw('feather', head, by, { seamless: true, dim: 0 })
  // After the body and head, since the tail is nearest to the viewer from behind.
  if (tail) bird.draw('feather', tail, bird.body)
  if (face) bird.drawFlat('feather', pose.shut ? blinking(face) : face, by)
  return bird.finish()
}
