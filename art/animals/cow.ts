/** Cows and calves. Except from behind, they turn their faces to the viewer. */
import { BASE, DEEP, clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { outline, points, type Lens, type Point } from '../residents/shape'
import { Animal, eyeInks, lens, oval, pixelArt, plus, symmetric } from './animal'
import type { Inks, Marks, PixelArt, Pose, Shift } from './animal'
import type { AgeGroup, RanchView } from './gaits'

/**
 * "hide" is the part for pieces drawn pixel by pixel: it gets no spots, because their letters
 * already say where the patches are.
 */
type Part = 'hide' | 'flank' | 'rump' | 'leg' | 'tail'
type Cow = Animal<Part>

const [HIDE, PATCH, PINK, HORN, HOOF, BELL, STRAP, EYES] = [0, 1, 2, 3, 4, 5, 6, 7]
/**
 * One ramp for each slot above, in the same order; a ramp added to one list needs its place in the
 * other.
 */
export const COW_COLOURS = inks([
  ...['cream', 'wood', 'blossom', 'woodPale', 'woodDark', 'yellow', 'teal'].map(clothRamp),
  eyeRamp(1),
])
const INKS: Inks = {
  ...eyeInks(EYES),
  b: [PATCH],
  p: [PINK],
  q: [PINK, BASE],
  n: [PINK, DEEP],
  h: [HORN],
  y: [BELL],
  r: [STRAP],
}

/** Patches are placed on an adult; the lens finds the same places on a calf. */
const marksThrough =
  ({ find }: Lens): Marks<Part> =>
  (part, px, py, along) => {
    // A calf's pixel is taken back to the adult's coordinates before it is tested. With the calf's
    // body lens, (11.84, 35.4) becomes (10, 28), the centre of the third flank spot.
    const [x, y] = find(px, py)
    // Legs and tails go by their length alone, so hooves and tuft keep their proportion at both
    // ages.
    if (part === 'leg') return along > 0.9 ? HOOF : HIDE
    if (part === 'tail') return along > 0.65 ? PATCH : HIDE
    const spots = { flank: FLANK_SPOTS, rump: RUMP_SPOTS, hide: [] }[part]
    return spots.some(([cx, cy, rx, ry]) => oval(x, y, cx, cy, rx, ry)) ? PATCH : HIDE
  }
/**
 * `wide` and `high` are measured from the centre: [-4, 18, 8, 7] reaches from x = -12 to 4 and
 * from y = 11 to 25. Negative x is fine, as the adult's origin adds 32.
 */
type Spot = [x: number, y: number, wide: number, high: number]
const FLANK_SPOTS: Spot[] = [
  [-4, 18, 8, 7],
  [-8, 24, 4, 5],
  [10, 28, 6, 4.6],
  [14, 31, 5, 4],
  [18, 15, 7, 5],
  [-2, 33, 2.6, 2.2],
]
const RUMP_SPOTS: Spot[] = [
  [6, 20, 7, 8],
  [28, 31, 6, 6],
]

/**
 * What differs between cow and calf. Outlines, hips and tails are written once for the adult and
 * go through a lens; heads, muzzles and eyes are drawn anew for each age.
 */
interface Age {
  size: number
  foot: number
  body: Lens
  end: Lens // the body from the front and behind
  leg: number // half its width
  head: PixelArt
  muzzle: PixelArt
  eyes: Point[]
  eye: { open: string; shut: string }
  headAside: Shift // where the head is when the body is seen from the side
  grown: boolean
}

/**
 * A lens scales places but not thickness, which is why `leg` is given separately. Feet need no
 * lens either: `legs` puts them on the ground, whatever the height of the hips.
 */
const AGES: Record<AgeGroup, Age> = {
  adult: {
    size: 96,
    foot: 74,
    body: lens(1),
    end: lens(1),
    leg: 3,
    head: symmetric(
      7,
      `.......hh.......
       ......hhhh......
       ......hhhh......
       ......hhhhh..###
       .......hhhbb####
       .......bbbbb####
       .bbbb.bbbbbb####
       bbbbbbbbbbbbb###
       bqqqbbbbbbbbb###
       bbqqqbbbbbbbb###
       .bbbbbbbbbbbb###
       ...bbbbbbbbbb###
       ......bbbbbb####
       ......bbbbbb####
       ......bbbbb#####
       ......bbbb######
       ......##########
       ......##########
       .......#########
       .......#########`,
    ),
    muzzle: symmetric(
      23,
      `...ppppppp
       .ppppppppp
       pppppppppp
       ppppnnpppp
       ppppnnpppp
       pppppppppp
       pppppppppp
       .ppppppppp
       ...ppppppp`,
    ),
    eyes: points('9,17 20,17'),
    eye: { open: 'okk kkk kkk .k.', shut: '... ... kkk' },
    headAside: [17, 0],
    grown: true,
  },
  young: {
    size: 64,
    foot: 64,
    body: lens(0.58, [12, 48], [13, 47]),
    end: lens(0.64, [16, 48], [16, 47]),
    leg: 2,
    head: symmetric(
      20,
      `..........##
       .......bb###
       .bbb.bbbb###
       bbbbbbbbbb##
       bqqbbbbbbb##
       bbqqbbbbbb##
       .bbbbbbbbb##
       ....bbbbb###
       ....bbbbb###
       ....bbbb####
       ....########
       ....########
       .....#######`,
    ),
    muzzle: symmetric(30, '..ppppp ppppppp pppnppp ppppppp .pppppp ..ppppp'),
    eyes: points('11,26 19,26'),
    eye: { open: 'ok kk kk', shut: '.. .. kk' },
    headAside: [9, 0],
    grown: false,
  },
}

/**
 * Each view adds its own shift: 13 in the back view puts columns -2 to 7 at 11 to 20, centred on x
 * = 16.
 */
const UDDER = pixelArt(-2, 37, 'pppppppppp pppppppppp pppppppppp pppppppppp .pppppppp. .ppp..ppp. .ppp..ppp.')
const COWBELL = symmetric(29, 'rrrrrrrr rrrrrrrr .rrrrrrr ..rrrrrr .....ryy .....yyy .....yyy ....yyyy ....yyyy')

/**
 * The bell comes before the head, which hides the top of its strap; muzzle and eyes lie on top.
 */
function face(cow: Cow, age: Age, place: Shift, turn = 0): void {
  const by = plus(cow.head, place)
  const { shut, beat = 0 } = cow.pose
  if (age.grown) cow.draw('hide', COWBELL, plus(by, [0, 1]))
  cow.draw('hide', age.head, by)
  cow.draw('hide', age.muzzle, plus(by, [turn, beat % 3 === 1 ? 1 : 0])) // it chews
  // Eyes move by one pixel where the muzzle moves by `turn`, so a turn of 2 shifts the muzzle
  // further than the eyes.
  for (const [x, y] of age.eyes)
    cow.drawFlat('hide', pixelArt(x + Math.sign(turn), y, shut ? age.eye.shut : age.eye.open), by)
}

/**
 * For bare points, such as hips and tails; `outline` takes the lens itself.
 */
const through = ({ see }: Lens, text: string): Point[] => points(text).map(([x, y]) => see(x, y))

function tail(cow: Cow, { body, grown }: Age, text: string): void {
  // The root stays and the tip moves the full distance: for a tail of 3 the four points move left
  // by 0, 1, 2 and 3.
  const path = through(body, text).map(([x, y], i): Point => [x - (i * (cow.pose.tail ?? 0)) / 3, y])
  cow.line('tail', path, grown ? 2 : 1.5)
}

const BARREL = '=16,14 8.6,14.8 3.6,19 2.2,28 4,36 10,40 16,41'

const VIEWS: Record<RanchView, (cow: Cow, age: Age) => void> = {
  side(cow, age) {
    // Painted from far to near. The udder comes before the trunk, so the belly covers its upper
    // edge.
    tail(cow, age, '-9,20 -13,23 -14,29 -14,35')
    cow.legs('leg', through(age.body, '-1,35 27,35 -7,35 20,35'), age.leg)
    if (age.grown) cow.draw('hide', UDDER, plus(cow.body, [4, 0]))
    const barrel = '-11.6,25 -10,18.6 -4,16 8,16.6 20,15.4 29,17 32,24 31,33 27,38.6 16,40.6 4,40 -6,39.4 -10.6,35'
    cow.trunk('flank', outline(barrel, age.body))
    face(cow, age, age.headAside, 2)
  },
  front(cow, age) {
    cow.legs('leg', through(age.end, '9.6,35 22.4,35'), age.leg)
    cow.trunk('rump', outline(BARREL, age.end))
    face(cow, age, [0, 2])
  },
  back(cow, age) {
    const { at, rows } = age.head
    // From behind, blaze and inner ears turn into patch colour while the horns keep theirs. The
    // rows are copied, so the shared head in AGES stays as it is.
    const nape = { at, rows: rows.map((row) => row.replace(/[q#]/g, 'b')) }
    cow.draw('hide', nape, plus(cow.head, [0, age.grown ? -5 : -3]))
    if (age.grown) cow.draw('hide', UDDER, plus(cow.body, [13, 1]))
    cow.legs('leg', through(age.end, '8.6,35 23.4,35'), age.leg)
    cow.lay('rump', outline(BARREL, age.end), cow.body, { dim: 2 })
    // `tail` reads the lens from `body`, so the one for the end views is passed under that name.
    tail(cow, { ...age, body: age.end }, '16,20 16,25 17,30 17,34')
  },
}

export function drawCow(view: RanchView, pose: Pose, ageGroup: AgeGroup, mirrored = false): Pixels {
  const age = AGES[ageGroup]
  // The spread supplies `size` and `foot`, which place the ground row at 73 for a cow and 63 for a
  // calf.
  const cow = new Animal({ ...age, marks: marksThrough(age.body), inks: INKS }, pose, mirrored)
  VIEWS[view](cow, age)
  return cow.finish()
}
