/*
 * Builds the drawing text for a set of night-time food cards. Unlike parts fixed to the middle of
 * a card, the helpers here take a position and work out every coordinate from it, so one shape can
 * appear several times in a picture. A bun calls the face helper for its own face, and the cards
 * call both directly. All of it is string building at load time, and later statements cover
 * earlier ones.
 */
import type { Card } from '../card'

/**
 * The wisp starts at `x`,`y` and climbs 6 units in steps of 2, swaying to either side. `steam(9,
 * 14)` gives the points 9,14 8,12 9.6,10 8.6,8, so a start above y 6 would leave the top of the
 * card.
 */
const steam = (x: number, y: number) =>
  `white=3 bow 0.8 ${x},${y} ${x - 1},${y - 2} ${x + 0.6},${y - 4} ${x - 0.4},${y - 6}`
/**
 * `x` is the middle of the face and `y` the top of its eyes. Both halves are written out instead
 * of using `both`, which mirrors about the middle of the card and would misplace a face at x 12.4.
 * The offsets balance: the eyes cover x-3 to x-1.8 and x+1.8 to x+3, and the cheeks reach 5 to
 * each side.
 */
const face = (x: number, y: number) => `
  woodDark=1 box ${x - 3} ${y} 1.2 1.6; woodDark=1 box ${x + 1.8} ${y} 1.2 1.6
  woodDark=1 bow 0.5 ${x - 1},${y + 1.6} ${x},${y + 2.3} ${x + 1},${y + 1.6}
  pink=4.5 oval ${x - 5} ${y + 1.4} 2 1.4; pink=4.5 oval ${x + 3} ${y + 1.4} 2 1.4
`
/**
 * Bites are stacked from the top, each 4.6 high: they start at y 5.6, 10.2, 14.8 and 19.4, and the
 * fourth ends at 24. The stick runs from 3 to 30, so there is room for a fifth, ending at 28.6,
 * but a sixth would hang off the end. Nothing checks the length of the list. Each bite is followed
 * at once by its own slanting mark, so the next bite cannot cover it.
 */
const skewer = (x: number, bites: string[]) => `
  woodPale+1 box ${x - 0.5} 3 1 27
  ${bites.map((bite, i) => `${bite} box ${x - 3} ${5.6 + i * 4.6} 6 4.6 1.8; -1.6 line 0.6 ${x - 1},${9 + i * 4.6} ${x + 1.6},${7 + i * 4.6}`).join('\n')}
`
/**
 * `y` is the top of the bun, which is 14 wide and 11 high. The back bun has to be drawn first:
 * placed at y 9.6 it reaches 20.6, and the two front ones start at 17 and overlap its lower part.
 */
const bun = (x: number, y: number) => `
  cream+0.5 blob ${x},${y}! ${x - 4.6},${y + 2.6} ${x - 7},${y + 7.6} ${x - 5},${y + 11} ${x + 5},${y + 11} ${x + 7},${y + 7.6} ${x + 4.6},${y + 2.6}
  -1.3 line 0.5 ${x - 0.6},${y + 1.4} ${x - 2.6},${y + 4}; -1.3 line 0.5 ${x + 0.6},${y + 1.4} ${x + 2.6},${y + 4}
  -1.3 line 0.5 ${x},${y + 1.4} ${x},${y + 4}
  ${face(x, y + 5.6)}
`

/**
 * A `turn` holds for the statements after it, so skewers needs `turn 0` before the upright one, or
 * the coals and the tray would tilt as well. In milk_tea a list of positions becomes the pearls:
 * [14, 34] gives an oval at 14 34 and a highlight at 14.4,34.3. The `!` is there because the inner
 * arrays are plain number lists, so the compiler does not know that both values exist; a pair with
 * one number missing would put NaN into the text.
 */
export const MIDNIGHT_BITES: Record<string, Card> = {
  skewers: {
    backdrop: 'nightMarket',
    hue: 'blue',
    subject: `
      turn -14; ${skewer(12.6, ['brick', 'green+0.5', 'brick', 'cream'])}
      turn 14; ${skewer(27.4, ['yellow', 'red', 'yellow', 'green+0.5'])}
      turn 0; ${skewer(20, ['wood', 'orange', 'wood', 'wood'])}
      both black+1 box 8 34 2.6 4
      orange+0.6 blob =20,25.6! 17,27 14,25.4! 11.6,27.4 8,26! 7,30! 20,30
      steel-0.6 poly =20,28 4,28 6.4,35.6 20,35.6; steel+0.6 box 3 27.4 34 2 1
      both orange=4 box 9 31.4 3 1.6; both yellow=4.5 box 14 31.4 3 1.6; orange=4 box 18.6 31.4 2.8 1.6
    `,
  },
  buns: {
    backdrop: 'nightMarket',
    hue: 'teal',
    subject: `
      ${steam(9, 14)}; ${steam(31, 14)}; ${steam(20, 8)}
      woodPale oval 2 19 36 13; woodPale=1 oval 4 20.4 32 9.6; green=4 oval 5 22.6 30 7.6
      ${bun(20, 9.6)}; ${bun(12.4, 17)}; ${bun(27.6, 17)}
      woodPale+0.3 blob =20,30.4 9,29.2 2,25.6! 2,33! 9,37 20,38.4
      wood=2 bow 0.6 2.4,28.6 9,32 20,33.2 31,32 37.6,28.6; wood=2 bow 0.6 2.4,31 9,34.6 20,35.8 31,34.6 37.6,31
      both wood=2 box 12 30.6 1 6.6
    `,
  },
  milk_tea: {
    backdrop: 'nightMarket',
    hue: 'purple',
    subject: `
      glass+1 blob =20,6 13,8 10,13.6! 20,13.6; cream+0.6 blob =20,8 16.6,9.4 16,10.8! 13,11.6 12.6,13.6! 20,13.6
      pink line 2.4 21.6,11 24.6,2.4
      woodPale+0.8 poly =20,13 10,13 12.6,38 20,38
      tint cream poly 10,13 30,13 30,17.6 25,19 20,17.6 15,19 10,17.6
      tint wood+0.4 poly 11,30 16,28.6 21,30 26,28.6 29,30 28,38 12,38
      white box 8.8 12.6 22.4 2.2 1
      ${[
        [14, 34],
        [17.2, 34.6],
        [20.4, 34.2],
        [23.6, 34.4],
        [15.4, 31.2],
        [19, 31.4],
        [22.6, 31],
        [13, 28.6],
      ]
        .map(([x, y]) => `woodDark=1 oval ${x} ${y} 2.8 2.8; wood=4 dots ${x! + 0.4},${y! + 0.3}`)
        .join('\n')}
      white=5 line 0.9 12.4,17 13,25
      ${face(20.4, 22)}
    `,
  },
  noodles: {
    backdrop: 'nightMarket',
    hue: 'blue',
    subject: `
      ${steam(8, 13)}; ${steam(13, 10)}
      red-0.5 box 14 35 12 3 1
      red blob =20,21 2,21! 5,30 12,35.4 20,36.4
      cream=4 bow 0.7 5.4,28.6 8,31.4 10.4,30.6 12.6,33.4 15,32 17.6,34.2 20,32.4 22.4,34.2 25,32 27.4,33.4 29.6,30.6 32,31.4 34.6,28.6
      cream+0.5 oval 2 14.6 36 14; wood=3.5 oval 4 16.2 32 10.6
      leaf-1.6 poly 5.6,13 12,11.6 13.4,19 7.6,20.6
      yellow+1 oval 14 17.4 15 8; -1.5 bow 0.5 16,22 19,20 22,22.6 26,21; -1.5 bow 0.5 17,23.8 20,22.6 23,24.4
      yellow+1 box 19.6 6 6 14 1.6; -1.5 box 21.2 7 0.5 13; -1.5 box 23.2 7 0.5 13
      wood+0.5 line 1.1 16,7.6 38,3; wood+0.5 line 1.1 16,9 38,7
      white oval 7.4 19.4 8 6; orange=4 oval 9.6 20.8 3.8 3
      pink+0.6 oval 26.6 18 7.6 6; pink=1.5 bow 0.5 28.6,21.6 29.6,19.8 31.8,20.4 31,22.2 30,21.4
      green=4 box 17 24.6 1.6 1.2; green=4 box 24 25 1.6 1.2; green=3 box 15 17.6 1.6 1.2; green=4 box 27 24.4 1.2 1
    `,
  },
  pudding: {
    backdrop: 'nightMarket',
    hue: 'pink',
    subject: `
      glass+0.6 oval 12 35 16 3.6; glass+0.6 box 18 31 4 5.6
      glass+1 oval 2.6 25.6 34.8 8; glass=3 oval 6 26.6 28 5
      yellow+1 blob =20,13 12.6,14 10.6,19 8.6,28! 13,30.2 20,31
      wood-0.3 blob 20,12 13,13 11,16.6 11.6,19.4 14,18 16,20.6 18.4,18.4 22,18.2 24.4,21 26.4,18 28.6,18.4 28.6,15 26,12.8
      wood=5 bow 0.8 13,16 14,14.6 16,14
      white+0.6 blob =20,6.6! 17.4,9 17,10.6! 14.8,12.4 16.4,14.6 20,15
      green=2 bow 0.6 20.6,5 21.6,2.6 24,1.4; red oval 17.8 4 4.6 4.6; white=5 dots 18.8,5
      ${face(20, 23)}
      red blob 31,24.6 28,26.4 30,30.6! 34.4,27.6 34,25; green poly 30,24 33,23 35,25 32,25.6; yellow=5 dots 30,27 32,27.4 30.6,28.6
    `,
  },
  hot_pot: {
    backdrop: 'glory',
    hue: 'teal',
    subject: `
      ${steam(8, 13)}; ${steam(32, 13)}; ${steam(13, 9)}; ${steam(27, 9)}
      yellow-0.8 poly =20,31 13,31 11,38 20,38; woodDark=1 box 16 34 8 3.4 1; orange=4 poly =20,34 19,36 17.6,35 17,37.4 20,37.4
      both yellow-0.5 oval 0.8 23 5 5
      yellow-0.2 blob =20,21 3,21! 5,28.6 12,32.6 20,33.4
      yellow=5 bow 0.8 6.6,27.4 9,29.6 13,31
      yellow+0.6 oval 2.6 14 34.8 14; cream=3 oval 4.6 15.6 30.8 10.6
      red=3 blob 20,15.6! 10,16.8 4.6,21 10,25 20,26.2!; yellow=3 box 19.4 22 1.2 4.6
      orange=4 dots 7,21 12,24.6 16,25 13,17.4 18,24
      pink oval 7.4 17.6 6 3.6; white=4 bow 0.5 8.6,19.6 10.4,18.8 12.4,19.4; white box 11.6 21.4 3.6 2.8 0.6
      green+0.6 blob 25,19.6! 26,15.6 30,14.6! 30,18.6; woodDark+1 oval 27.6 20 5 3.8; cream=4 line 0.5 29,21 31,22.8; cream=4 line 0.5 31,21 29,22.8
      orange oval 22.6 22.4 3.6 2.6
      yellow+0.3 blob =20,7 17.4,7! 15.6,20.6! 20,22.4; yellow+0.8 oval 16.6 5.4 6.8 3; woodDark=1 oval 18 6.2 4 1.4
    `,
  },
}
