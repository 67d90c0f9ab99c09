/** The farm's dog: a small hound with pricked ears and a curled tail, chestnut and white, in a red collar. */
import { BASE, DEEP, LIGHT, LINE, clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { join, move, outline, points, rows } from '../residents/shape'
import { Animal, eyeInks, oval, pixelArt, plus, symmetric, type Pose, type Shift, type Species } from './animal'
import { allRound, resting, running, stooping, walking, type Shown } from './gaits'

type DogView = 'side' | 'front' | 'back' | 'happy' | 'curl'
type Part = 'fur' | 'flank' | 'chest' | 'leg'
type Dog = Animal<Part>

/**
 * Slots in the order of the ramps in DOG_COLOURS.
 */
const [FUR, WHITE, PINK, COLLAR, EYES] = [0, 1, 2, 3, 4]
export const DOG_COLOURS = inks([...['copper', 'cream', 'pink', 'red'].map(clothRamp), eyeRamp(1)])

const DOG: Species<Part> = {
  size: 64,
  foot: 64,
  // White lies on the lower legs, the middle of the chest, and the front and underside of the
  // flank; "fur" has none. A leg turns white beyond 0.7 of its length, so the sock follows the
  // foot when the leg bends.
  marks(part, x, y, along) {
    const white =
      (part === 'leg' && along > 0.7) ||
      (part === 'chest' && oval(x, y, 16, 36, 4, 8)) ||
      (part === 'flank' && (oval(x, y, 27, 35, 5, 7) || oval(x, y, 17, 43, 7, 3)))
    return white ? WHITE : FUR
  },
  inks: {
    ...eyeInks(EYES),
    w: [WHITE],
    v: [WHITE, DEEP],
    p: [PINK, LIGHT],
    t: [PINK, BASE],
    n: [PINK, LINE],
    r: [COLLAR],
  },
}

/**
 * Coat alone, without features, so that the view from behind can use it too; FACE adds the rest
 * from the front.
 */
const HEAD = symmetric(
  14,
  `.##.......
   .###......
   #####.....
   ######....
   #######...
   ##########
   ##########
   .#########
   .#########
   ##########
   ##########
   ##########
   ##########
   ##########
   .#########
   .#########
   ..########
   ...#######
   .....#####`,
)
/**
 * Drawn flat over HEAD, so it may not reach beyond it: what lies outside would have no outline.
 * The "+" pixels are lighter coat above the eyes.
 */
const FACE = symmetric(
  16,
  `.p.......
   .pp......
   .ppp.....
   .pp......
   .........
   ........w
   ....++..w
   ........w
   ........w
   .......ww
   ......www
   ....wwwkk
   ...wwwwwk
   ...wwvwwv
   ....wwvvw
   .....wwww`,
)
/**
 * Unlike the front view, this holds head and features in one picture, because the white muzzle
 * forms part of the silhouette and needs the outline.
 */
const PROFILE = pixelArt(
  17,
  13,
  `...##.....##.........
   ..####...####........
   ..#pp##..#--##.......
   .##ppp##.#---#.......
   .##ppp########.......
   .##pp##########......
   .###############.....
   ##########++####.....
   ###############ww....
   ###############ww....
   ##############wwwww..
   #############wwwwwwkk
   ############wwwwwwwkk
   #########wwwwwwwwwwww
   .#######wwwwvwwwwwww.
   .######wwwwwwvvvvww..
   ..#####wwwwwwwwww....
   ....###wwwwwww.......`,
)
/**
 * Fits under the muzzle of PROFILE and has to move with the head, as the side view does.
 */
const JAW = pixelArt(26, 27, '..kkkkkkk.. .wwkktttt.. .wwwwttttt. ..wwwwwttt. ....wwww...')
const CURL = pixelArt(
  1,
  23,
  `..#####..
   .#######.
   #########
   ###==ww##
   ###=wwww#
   ###=wwww.
   ####www..
   .####....
   ..####...`,
)

/**
 * All eyes use the same picture, not a mirrored one, so the glint is on the left in both.
 */
function eyes(dog: Dog, by: Shift, ...places: [x: number, y: number][]): void {
  for (const [x, y] of places) dog.drawFlat('fur', pixelArt(x, y, dog.pose.shut ? '.. .. kk' : 'ok kk kk'), by)
}

function face(dog: Dog, place: Shift = [0, 0]): void {
  const by = plus(dog.head, place)
  dog.draw('fur', HEAD, by)
  dog.drawFlat('fur', FACE, by)
  eyes(dog, by, [10, 23], [20, 23])
  // On odd beats the tongue has one more row and hangs a pixel below the chin, at row 33;
  // alternating beats make the dog pant.
  if (dog.pose.open)
    dog.drawFlat('fur', symmetric(29, (dog.pose.beat ?? 0) % 2 ? '.vw .nn .tt .tt ..t' : '.vw .nn .tt ..t'), by)
}

/**
 * The tail keeps its curl and swings as a whole, sideways by the pose's `tail`. `x` and `y` bring
 * it from its place at column 1, row 23 to where the view needs it.
 */
const wagging = (dog: Dog, [x, y]: Shift) => dog.draw('fur', CURL, plus(dog.body, [x + (dog.pose.tail ?? 0), y]))
const collar = (dog: Dog, y: number) =>
  dog.draw('fur', symmetric(y, 'rrrrrr rrrrrr rrrrrr .rrrrr'), dog.body, { dim: 0 })

/**
 * Shared by the standing front view and the sitting one. Both paint tail and body first, as these
 * parts lie in front of them.
 */
function forequarters(dog: Dog): void {
  dog.legs('leg', points('12.5,39 19.5,39'), 2.5)
  dog.trunk('chest', rows(33, '10-21 10-21 10-21 10-21 10-21 10-21 10-21 10-21 11-20'))
  collar(dog, 34)
  face(dog, [0, 3])
}

const VIEWS: Record<DogView, (dog: Dog) => void> = {
  side(dog) {
    wagging(dog, [-1, 1])
    dog.legs('leg', points('10,39 24,39 6,39 20,39'), 2)
    dog.trunk('flank', outline('2.8,36 4.4,32 9,30.6 16,31 21,28 26.6,29 27.4,36 24.6,41.6 18,42 12,41 8,42.6 4,41.4'))
    // The collar moves with the body and the profile with the head, so the profile is drawn later
    // and covers the joint when the head moves.
    dog.draw('fur', pixelArt(18, 29, 'rrrrr..... rrrrrrrrrr .rrrrrrrrr ...rrrrrrr ......rrrr'), dog.body, { dim: 0 })
    dog.draw('fur', PROFILE)
    if (dog.pose.open) dog.draw('fur', JAW, dog.head, { seamless: true })
    eyes(dog, dog.head, [27, 21])
  },
  front(dog) {
    wagging(dog, [20, 9])
    // The rest of the body, seen behind the chest.
    dog.lay('fur', outline('=16,25 11,26 8,31 7.6,40 10,44 16,44'), dog.body, { far: true })
    forequarters(dog)
  },
  back(dog) {
    // From behind the order is reversed: head first, then collar, legs and trunk, with the tail
    // nearest.
    dog.draw('fur', HEAD)
    collar(dog, 29)
    dog.legs('leg', points('11.5,40 20.5,40'), 2.5)
    dog.trunk('fur', rows(32, '11-20 10-21 10-21 9-22 9-22 9-22 9-22 9-22 9-22 9-22 9-22 10-21'))
    wagging(dog, [10, 9])
  },
  happy(dog) {
    wagging(dog, [21, 13])
    // The haunches rest on the ground at [0, 0], whatever the pose does with the body.
    dog.lay('fur', outline('=16,36 9,38 6.4,42.6 7,48! 16,48'), [0, 0], { dim: 2 })
    forequarters(dog)
  },
  curl(dog) {
    const hump = outline('5,47! 6,38 12,33.6 21,33 28.6,36 31.6,42 30,48! 7,48!')
    // The mask already contains the lifted hump, so it is laid without the body's shift; adding it
    // would raise the lower edge as well.
    dog.lay('fur', join(hump, move(hump, ...dog.body)), [0, 0], { dim: 2 }) // breathing lifts only the back
    dog.draw('fur', CURL, [23, 15])
    // Moves the head down by 15, so that its last row, 32, rests on the ground row 47.
    face(dog, [-6, 15])
    dog.draw('fur', pixelArt(16, 44, '.wwww. wwwwww wwwwww wwwwww'), [0, 0])
  },
}

/**
 * Foot 64 equals the frame's size, so the feet stand on its bottom row.
 */
export function drawDog(view: DogView, pose: Pose, mirrored = false): Pixels {
  const dog = new Animal(DOG, pose, mirrored)
  VIEWS[view](dog)
  return dog.finish()
}

/**
 * Crouch, bark, recover. In the second pose the head rises by 2 in all, 1 of its own and 1 with
 * the body, while the feet, not being given, stay on the ground. DOG_ROWS drops the sideways part
 * for the front view, where leaning forward would look like a step aside.
 */
const bark: Pose[] = [
  { head: [-1, 1] },
  { head: [1, -1], body: [0, -1], open: true, shut: true, tail: 2 },
  { open: true, tail: 1 },
]

/** The rows of a dog's sheet, in the order of `dogAnims` in the client. */
export const DOG_ROWS: Shown<DogView>[][] = [
  allRound(resting()),
  allRound(walking(4, 3)),
  allRound(running()),
  allRound(stooping([4, 15], [0, 11], [0, 5])),
  allRound({ side: bark, front: bark.map((pose) => ({ ...pose, head: [0, pose.head?.[1] ?? 0] })) }),
  [-1, 1, 2, 1, -1, -2].map((tail, i) => [
    'happy',
    { tail, head: [Math.sign(tail), i % 3 === 1 ? 1 : 0], open: true, beat: i },
  ]),
  [0, 0, 1, 1, 1, 1, 0, 0].map((breath) => ['curl', { body: [0, -breath], head: [0, breath], shut: true }]),
]
