// The front of a hairdresser's: where customers wait, choose and pay.
import type { Canvas } from '../../tools/canvas'
import { hairs, ramps, skins, type Ramp } from '../../tools/palette'
import type { Piece } from '../place'
import { block, board, cushion, mirrored } from './parts'
import { arch, counterSpots, till, turned } from './shop-parts'

const { red, white, steel, black, yellow, woodDark, woodPale, teal, pink, blue, cream, glass } = ramps

type Cut = 'beehive' | 'bob' | 'crest' | 'curls'

/** A head with its hair done, 22 x 28 px. */
function head(c: Canvas, cut: Cut, hair: Ramp, skin: Ramp): void {
  if (cut === 'beehive') c.oval(4, 0, 14, 18, (_, y) => hair(y % 4 ? 3 : 1.5))
  if (cut === 'bob') c.round(1, 6, 20, 19, 7, hair(2))
  if (cut === 'curls') c.oval(0, 3, 22, 20, (x, y) => hair((x + y * 2) % 5 < 2 ? 1.5 : 3))
  c.rect(9, 24, 4, 4, skin(2))
  c.oval(5, 11, 12, 14, skin(3))
  if (cut === 'crest')
    for (const x of [6, 9, 12]) c.slant(x === 9 ? 1 : 4, x === 9 ? 13 : 10, [x * 2 - 8, x * 2 - 7], [x, x + 4], hair(2))
  else c.round(4, 9, 14, 6, 2, hair(3))
  c.art(6, 17, ['.oo....oo', '.oo....oo', 'p........p', '...r..r', '....rr'], { o: black(2), p: pink(4), r: red(3) })
}

const CUTS: [Cut, hair: string][] = [
  ['beehive', 'pink'],
  ['curls', 'chestnut'],
  ['crest', 'green'],
  ['bob', 'sky blue'],
]

export const haircutPoster = (n: number): Piece => ({
  name: 'haircut-poster',
  w: 30,
  h: 38,
  layer: 'wall',
  draw(c) {
    const [cut, hair] = CUTS[n]!
    c.lit(1, 1, 28, 36, black, 3.5)
    c.rect(3, 3, 24, 32, cream(4))
    c.stamp(4, 6, 22, 28, (b) => head(b, cut, hairs[hair]!, skins[[3, 1, 6][n % 3]!]!))
  },
})

export const wigTable = (): Piece => ({
  name: 'wig-table',
  w: 116,
  h: 64,
  footprint: [2, 112, 18],
  spots: [{ does: 'use', x: 58, up: -14, face: 'up', can: ['shop'] }],
  draw(c) {
    block(c, 2, 24, 112, 14, 25, teal, 3.5)
    for (const x of [5, 41, 77]) board(c, x, 42, 34, 18, teal, 3)
    block(c, 1, 22, 114, 14, 3, white, 3.5)
    for (const [i, [cut, hair]] of CUTS.entries())
      c.stamp(6 + i * 27, 3, 22, 28, (b) => head(b, cut, hairs[hair]!, white))
  },
})

export const barberPole = (): Piece => ({
  name: 'barber-pole',
  w: 24,
  h: 82,
  footprint: [3, 18, 10],
  shadow: 'round',
  frames: 4,
  loop: 170,
  draw(c, frame) {
    c.slant(62, 19, [8, 16], [3, 21], turned(steel, 4, 16, 3.5))
    c.rect(5, 16, 14, 44, (x, y) =>
      turned([red, white, blue, white][Math.floor((y + x + frame * 5) / 5) % 4]!, 5, 14)(x, y),
    )
    for (const y of [12, 59]) c.round(3, y, 18, 5, 2, turned(yellow, 3, 18))
    c.oval(6, 1, 12, 12, cream(5))
  },
})

/** The reception desk, with the book of appointments and lollipops. */
export const salonDesk = (): Piece => ({
  name: 'salon-desk',
  w: 124,
  h: 66,
  footprint: [1, 122, 28],
  spots: counterSpots(62, 51, ['checkout', 'work']),
  draw(c) {
    c.rect(3, 34, 118, 31, (x, y) => red((x + y) % 12 && (x - y + 120) % 12 ? 3 : 1.5))
    c.lit(3, 60, 118, 5, steel, 4)
    block(c, 1, 15, 122, 18, 4, white, 3.5)
    till(c, 92, 4, steel)
    c.stamp(30, 20, 20, 10, (b) =>
      b.rect(0, 0, 20, 10, (x, y) => (x === 10 ? red(4) : cream(y % 2 && x % 10 > 1 ? 2 : 5))),
    )
    for (const [i, r] of [red, yellow, ramps.green].entries())
      c.stamp(7 + i * 6, 5 + (i % 2) * 3, 5, 5, (b) => b.round(0, 0, 5, 5, 2, r(4.5)))
    c.stamp(9, 15, 13, 13, (b) => b.round(0, 0, 13, 13, 2, (x, y) => (x % 4 === 2 && y < 11 ? white(5) : glass(3.5))))
  },
})

/** A budgie that hops about in its cage. */
export const budgie = (): Piece => ({
  name: 'budgie',
  w: 34,
  h: 80,
  footprint: [7, 20, 8],
  shadow: 'round',
  frames: 4,
  loop: 480,
  draw(c, frame) {
    c.oval(7, 73, 20, 6, yellow(3))
    c.lit(16, 42, 3, 33, yellow, 3)
    arch(c, 2, 4, 30, 37, (x) => (x % 5 === 2 || x === 31 ? yellow(4) : glass(5)))
    c.lit(1, 39, 32, 5, yellow, 3.5)
    c.oval(14, 1, 6, 5, yellow(5))
    c.rect(5, 32, 24, 1, woodPale(5))
    mirrored(c, frame > 1, (d) =>
      d.art(
        10,
        19 - (frame % 2) * 2,
        [
          '....yyy.',
          '...yyyyy',
          '...yykyoo',
          '...yyyyo',
          '..gggggg',
          '.bbgggg',
          '.bbbggg',
          'bbbbggg',
          'bbbggg',
          'bb.gg',
          'b..o.o',
          'b..o.o',
        ],
        {
          y: yellow(3.5),
          g: ramps.green(3),
          b: blue(3),
          k: black(1),
          o: ramps.orange(4),
        },
      ),
    )
  },
})

/** A sofa of buttoned leather, for two customers who wait. */
export const waitingSofa = (): Piece => ({
  name: 'sofa/buttoned',
  w: 116,
  h: 58,
  footprint: [1, 114, 24],
  sort: 18,
  spots: [
    { does: 'sit', x: 30, up: 14, face: 'right', can: ['rest', 'read', 'queue'] },
    { does: 'sit', x: 86, up: 14, face: 'left', can: ['rest', 'read', 'queue'] },
  ],
  draw(c) {
    for (const x of [6, 105]) c.lit(x, 51, 5, 6, woodDark, 4)
    c.round(5, 1, 106, 36, 8, (x, y) => red(y < 5 ? 4.5 : (x + y) % 12 && (x - y + 120) % 12 ? 3 : 1.5))
    c.round(6, 40, 104, 13, 2, red(2))
    for (const x of [14, 58]) cushion(c, x, 28, 44, 17, red, 4)
    for (const x of [1, 101])
      c.stamp(x, 17, 14, 34, (b) => {
        b.round(0, 0, 14, 34, 5, red(4))
        b.round(0, 17, 14, 17, 4, red(2.5))
        b.oval(4, 20, 6, 6, yellow(4))
      })
    c.stamp(52, 29, 12, 12, (b) => {
      b.lit(0, 0, 12, 12, teal, 4)
      b.oval(3, 4, 6, 6, yellow(5))
    })
  },
})

/** A table in the shape of a comb, with magazines on it. */
export const combTable = (): Piece => ({
  name: 'comb-table',
  w: 84,
  h: 40,
  footprint: [2, 80, 20],
  draw(c) {
    for (let x = 3; x < 80; x += 6) c.lit(x, 24, 3, 15, woodDark, 4)
    block(c, 1, 2, 82, 20, 5, ramps.wood)
    for (const [i, r] of [pink, blue, yellow].entries())
      c.stamp(7 + i * 14, 4 + (i % 2) * 3, 12, 14, (b) => {
        b.lit(0, 0, 12, 14, r, 4)
        b.rect(2, 2, 8, 1, white(5))
        b.oval(2, 4, 8, 8, woodDark(3))
        b.oval(4, 7, 4, 5, skins[3]!(3))
      })
    c.stamp(60, 7, 14, 9, (b) => {
      b.oval(0, 3, 14, 6, white(3))
      b.lit(3, 0, 8, 7, white, 4)
      b.rect(4, 1, 6, 2, woodDark(4))
    })
  },
})

export const moustacheRug = (): Piece => ({
  name: 'moustache-rug',
  w: 212,
  h: 128,
  layer: 'floor',
  draw(c) {
    c.round(1, 1, 210, 126, 22, (x, y) => [red, cream, blue, cream][Math.floor((x + y) / 9) % 4]!(3.5))
    c.round(8, 7, 196, 114, 17, (x, y) => teal((x + y * 2) % 4 ? 2.5 : 2))
    for (const flip of [false, true])
      mirrored(c, flip, (d) => {
        for (const [i, size] of [22, 21, 18, 14, 11, 8, 6, 5].entries())
          d.oval(86 - i * 5, 98 + [0, 2, 5, 8, 9, 8, 5, 0][i]! - (size >> 1), size, size, cream(4))
      })
  },
})
