/**
 * What grows on the farm's plots. The farm shows two stages of every plant, enlarged: half grown and ripe. Plants are
 * centred in their frame, close to its lower edge.
 */
import { Canvas } from '../tools/canvas'
import { ramps, type RampName } from '../tools/palette'
import { pixels, rows } from '../tools/pixels'

/**
 * Size of one cell of the sheet, in pixels. Ripe rice is 16 characters wide and fills it
 * completely, so no plant can be drawn wider.
 */
const WIDTH = 16
/**
 * Less `LIFT`, this leaves 28 rows for a plant. The tallest, ripe sugarcane, takes 23.
 */
const HEIGHT = 32
const LIFT = 4 // pixels between plants and the lower edge of their cell, where the furrow is
/**
 * The columns of the two stages in the sheet, counted from 0. `ripe` has to stay the larger, since
 * the width of the sheet is derived from it.
 */
const FRAMES = { growing: 3, ripe: 6 }

interface Crop {
  growing: string
  ripe: string
  /**
   * Digits in the drawings are tones of the first colour, the letters c to f tones of the second,
   * and r to u tones of the third. A drawing with a stake or stems in r, s and t thus needs three
   * names here.
   */
  colours: RampName[] // leaves first
  /**
   * Only wheat sets it: its young leaves are `hedge`, its ripe ones yellow.
   */
  young?: RampName // the leaves' colour before they ripen, if it differs
}

/** Young plants that several crops share. */
const ROSETTE = `
.....455....
....45543...
.44.45443.3.
4554145313443
4545314134343
.344433334432
..2333322322.
`
/**
 * Made of digits alone, so it takes on the leaf colour of whichever crop uses it: chili, cotton or
 * soybean.
 */
const SEEDLING = `
......55....
.....4554...
.....4543...
.455..43....
45543.3..44.
.4433.3.4543
...33334433.
......333...
......3.....
.....32.....
`
/**
 * The stake is in r, s and t, so a crop that grows from this needs a third colour, as the tomato
 * has.
 */
const STAKED = `
.......t....
.......s....
..455..s....
.45543.s.44.
..4433.s4543
.....33s433.
.....3.s....
.455.3.s....
454433.s....
.33..3.r....
.....2.r....
`
/**
 * The heap at the foot is in c, d and e, the crop's second colour, which is `woodPale` for the
 * potato.
 */
const MOUND = `
....455.....
...45543.44.
.44.44314543
4554131.4432
45443145513.
.33214554321
....1344321.
..eeed32dddc
.edddddddccc
`
const LEEKS = `
.....4.....
.....4..3..
..4..43.3..
4..4.43.3.3
.4.4.43.33.
..4444333..
...44433...
....443....
....332....
`
/**
 * Rice and wheat share it, and differ only by the leaf colour that `cropSheet` passes in.
 */
const GRASS = `
......4....3.
..4...4...3..
4..4..43..3.3
.4.4..43.3.3.
.4..4.43.3.3.
..4.4433333..
..444433332..
...4443332...
....44332....
....23321....
`

/**
 * The keys become file names: `family.ts` writes one picture per entry, named after its key.
 * Renaming a key therefore renames the picture.
 */
export const CROPS: Record<string, Crop> = {
  vegetable: {
    colours: ['green', 'hedge'],
    growing: ROSETTE,
    ripe: `
.....deed.....
...deffffed...
..deffefffed..
44dffeffeeed33
453ffefeeed343
4543eeeeed3442
.4543ddddc3432
..4443ccc3332.
.4543143313432
45443145431332
.3332144332.2.
.....2332.....
`,
  },
  potato: {
    colours: ['hedge', 'woodPale', 'white'],
    growing: MOUND,
    ripe: `
......t.......
.....tet...t..
..t...t44.tet.
.tet.45543.t..
..t4414431443.
.4554311145432
.4544314514432
..3321455431..
....21344321..
.eff.1.32.1...
effed..3.efed.
eeced1efffeedc
.ddc1efeceddc.
.....cdddcc...
`,
  },
  tomato: {
    colours: ['hedge', 'red', 'woodPale'],
    growing: STAKED,
    ripe: `
.......t......
...455.s......
..45543s.44...
...4433s45432.
......3s4332..
..343.3s......
.ef4ed3s.455..
.ffedd3s45443.
.eeddc3s.332..
..dcc.3s.343..
.455..3sef4ed.
45543.3sffedd.
.443333seeddc.
..343.3s.dcc..
.ef4ed3s......
.ffedd3s.44...
.eeddc3s45432.
..dcc.3r4332..
......2r......
`,
  },
  chili: {
    colours: ['hedge', 'red'],
    growing: SEEDLING,
    ripe: `
......55......
.....4554.....
.455.4543.44..
45543.43.45432
.44333333443..
..3...3...3...
.fe...3..fed..
.fed..3..fed..
.fed.33..edc..
.edc.fe..edc..
..dc.fed.dc...
..d..edc.c....
.45..edc...44.
4554..dc.45432
.44333c33433..
......32......
`,
  },
  garlic: {
    colours: ['green', 'white'],
    growing: LEEKS,
    ripe: `
.....4....
.4...4..3.
.44..43..3
4.4..43.3.
.4.4.433..
..4.433.3.
..443433..
...4343...
...3432...
...defd...
..defdec..
.deecedcc.
.fedcedcc.
.edecddcc.
.ddecddcc.
..cdcccc..
`,
  },
  onion: {
    colours: ['leaf', 'purple'],
    growing: LEEKS,
    ripe: `
....4.....
....44..3.
.4..43..3.
.44.43.33.
..4.43.3..
..43433...
...34432..
....343...
...deed...
..deffed..
.deffeedc.
.deffeddc.
.ddeeddcc.
..cddccc..
`,
  },
  green_onion: {
    colours: ['green', 'white'],
    growing: LEEKS,
    ripe: `
......5...
......54..
.5....54..
.54...54.4
..54.454.4
..54.45443
..354454.3
...35454.3
...35444.3
....444433
....34443.
....34443.
....deedc.
....deedc.
...deeeddc
....d.d.c.
`,
  },
  cotton: {
    colours: ['hedge', 'white', 'wood'],
    growing: SEEDLING,
    ripe: `
.....deed.....
....deeeed....
....eeeedc....
....deddcc....
.....rccr.....
.dee..rr..ded.
deeed.s..deeed
eeedc.s..eeedc
dedcc.s..dedcc
.rcrr.s.rrccr.
....rrsrr.....
.455..s...44..
45543.s..45432
.4433.s334432.
....33s.......
......r.......
`,
  },
  indigo: {
    colours: ['hedge', 'blue', 'purple'],
    growing: ROSETTE,
    ripe: `
......u.......
.....fut......
.u...ffe...u..
fut..fed..fut.
ffe..eed..ffe.
fed..edc..fed.
edc...3...edc.
.3....3....3..
..3.4553..3...
.45545443344..
4554314315543.
45443111454432
.332145513332.
...14554321...
....34432.....
......2.......
`,
  },
  rice: {
    colours: ['green', 'yellow'],
    growing: GRASS,
    ripe: `
....eee...eee...
...fedde.eddfe..
..fed..4.4..dfe.
..ed...4.4...de.
.fe...44.43..dfe
.ed.e.4..43.e.de
.e.fe4..4.3.ef.e
...ed4..4..3.de.
...e.4.44.33.d..
...4..444333.3..
....4.443332.3..
....4444333233..
.....44433322...
......433321....
......233221....
`,
  },
  wheat: {
    colours: ['yellow', 'hedge'],
    young: 'hedge',
    growing: GRASS,
    ripe: `
.......5......
..5....5...4..
..5...45...4..
..5...453.44..
.454..543.453.
.543.4532.542.
.4534.543.4532
.543..4532543.
.4532.543.4532
.543..4532543.
..32...32..32.
..3....3...2..
..3d...3..d2..
..3.d..3.d.2..
..3.dd.3.d.2..
..3..d.3d..2..
..2..dd2c..2..
`,
  },
  soybean: {
    colours: ['green', 'yellow'],
    growing: SEEDLING,
    ripe: `
.....455......
..44.4543.44..
.4554143145432
.45431331443..
..33..3..332..
...3333333....
..fe..3..fe...
.ffe..3..ffe..
.edd..3..edd..
.ffe..3...ffe.
.edd.455..edd.
ffe.45543.ffe.
ed...4432..ed.
......3.......
......2.......
`,
  },
  sugarcane: {
    colours: ['hedge', 'green'],
    growing: `
.....e.....
.ee..e..d..
e..e.e.d.d.
...eeedd..d
.e..eed..d.
e.ee.4.dd.d
...e543d...
....543....
....111....
....543....
....543....
....543....
....111....
....543....
....543....
`,
    ripe: `
.......e......
.e..e..ed..d..
e.e.ee.ed.d.d.
e..e.e.d.d..d.
.ee.eeeddd.d..
e..ee.ed.dd.d.
e.e..543..d..d
..e..543.d543.
.543.111..543.
.543.543..111.
.111.543..543.
.543.543..543.
.543.543..543.
.543.111..543.
.543.543..111.
.111.543..543.
.543.543..543.
.543.543..543.
.543.111..543.
.543.543..111.
.111.543..543.
.543.543..543.
.432.432..432.
`,
  },
}

/**
 * Draws each stage in a cell of its own, then copies that cell to its column. Without `young`,
 * both stages have the first colour for their leaves.
 */
export function cropSheet({ growing, ripe, colours, young = colours[0]! }: Crop): Canvas {
  // Seven columns, 112 pixels wide. Only columns 3 and 6 are drawn on; the others stay empty.
  const sheet = new Canvas((FRAMES.ripe + 1) * WIDTH, HEIGHT)
  for (const [text, frame, leaves] of [
    [growing, FRAMES.growing, young],
    [ripe, FRAMES.ripe, colours[0]!],
  ] as const) {
    // Swaps the first colour only, so that the others keep their positions and their letters.
    // Young wheat gets hedge and hedge, ripe wheat yellow and hedge.
    const plant = pixels(rows(text), ...[leaves, ...colours.slice(1)].map((name) => ramps[name]))
    const cell = new Canvas(WIDTH, HEIGHT)
    // Ripe sugarcane, 14 by 23, lands at x = 1 and y = 5. With an odd remainder the spare column
    // falls on the right: leeks are 11 wide and start at 2, with 3 columns after them.
    cell.draw(plant, (WIDTH - plant.w) >> 1, HEIGHT - LIFT - plant.h)
    // Comes after the plant, whose shape it follows, and before the copy to the sheet: within its
    // own cell an outline cannot spill into the neighbouring column.
    cell.outline()
    // Growing plants start at x = 48, ripe ones at 96.
    sheet.draw(cell, frame * WIDTH, 0)
  }
  return sheet
}
