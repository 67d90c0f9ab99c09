/**
 * What grows on the farm's plots. The farm shows two moments of every plant, enlarged: half grown and ripe. Plants stand
 * on the lower edge of their frame, in its middle.
 */
import { Canvas } from '../tools/canvas'
import { ramps, type RampName } from '../tools/palette'
import { pixels, rows } from '../tools/pixels'

const WIDTH = 16
const HEIGHT = 32
const FRAMES = { growing: 3, ripe: 6 }

interface Crop {
  growing: string
  ripe: string
  colours: RampName[] // leaves first
  young?: RampName // leaves that are of another colour before they ripen
}

/** Young plants look alike until they bear. */
const ROSETTE = `
....34....
.44.55.33.
3454444333
.344554332
..2344332.
...23321..
`
const BUSH = `
.....44.....
...345433...
.34.3443.33.
3453.33.3443
.34432234432
..233443321.
.3443443433.
.2332.222322
..2...1..2..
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

export const CROPS: Record<string, Crop> = {
  vegetable: {
    colours: ['green'],
    growing: ROSETTE,
    ripe: `
.....3443.....
...34555433...
..3455445433..
..3554454443..
44345444543.33
45434454433343
.454344543334.
.345433433332.
..3454333432..
...23333221...
`,
  },
  potato: {
    colours: ['leaf', 'woodPale', 'white'],
    growing: BUSH,
    ripe: `
......tu......
....44st33....
..tu544443tu..
..st45.334st..
.3443344.3443.
345432345433.3
.33.3454332.2.
.2344543433321
..33433.23322.
.def.32.2.dee.
deeed.2.deeedc
.dddc...cdddc.
`,
  },
  tomato: {
    colours: ['green', 'red'],
    growing: BUSH,
    ripe: `
......44......
....344543....
..34.3443.43..
.3443.33.3443.
..33def433.2..
.3.defed3def..
.43deddcdefed.
3443dcc3deddc.
.33.2343.dcc3.
..def343432343
.defed33def.3.
.deddc2defed..
..dcc.3deddc..
...2..2.dcc...
`,
  },
  chili: {
    colours: ['leaf', 'red'],
    growing: BUSH,
    ripe: `
......44......
....345433....
..34.3443.33..
.345433433443.
3443e343e3.332
.33.e43.ed3.3.
.4e3d34.ed.e3.
34ed.343dc3ed3
.3ed4333d.3ed2
..dc.343.3.dc.
..d.34343..d..
....2.32......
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
    colours: ['leaf', 'white', 'wood'],
    growing: BUSH,
    ripe: `
......ee......
.....efee.....
.....eeed.....
..ee..dd..ee..
.efee34.3efee.
.eeed344.eeed.
..dd.34333dd..
.3443.333443..
..ee.343.3.ee.
.efee34334efee
.eeed3433.eeed
..dd.343443dd.
..344343.33...
...3..r.......
......r.......
`,
  },
  indigo: {
    colours: ['hedge', 'blue', 'purple'],
    growing: BUSH,
    ripe: `
......ef......
.....deet.....
.ef..defd..ef.
.dee.teed.dee.
.det.defd.ted.
.eed.dteddeed.
..dd3.ed.3dd..
.34.3.33.3.43.
34433.34.33443
.334323434332.
.33.3433433.3.
3443.3433.3443
.322.3333.232.
...2..32..2...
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
    colours: ['leaf', 'yellow'],
    growing: BUSH,
    ripe: `
......44......
....344533....
..34.3443.43..
.3443.33.3443.
..33.ef43.ef3.
.3.3efe3.efe3.
.433ed.3.ed.3.
3443.e34.e3343
.32.ef34..ef2.
...efe.34efe..
.4.ed.343ed.3.
.34e.34343e33.
..2...32...2..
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

export function cropSheet({ growing, ripe, colours, young = colours[0]! }: Crop): Canvas {
  const sheet = new Canvas((FRAMES.ripe + 1) * WIDTH, HEIGHT)
  for (const [text, frame, leaves] of [
    [growing, FRAMES.growing, young],
    [ripe, FRAMES.ripe, colours[0]!],
  ] as const) {
    const plant = pixels(rows(text), ...[leaves, ...colours.slice(1)].map((name) => ramps[name]))
    const cell = new Canvas(WIDTH, HEIGHT)
    cell.draw(plant, (WIDTH - plant.w) >> 1, HEIGHT - plant.h)
    cell.outline()
    sheet.draw(cell, frame * WIDTH, 0)
  }
  return sheet
}
