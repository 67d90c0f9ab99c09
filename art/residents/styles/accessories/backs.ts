/*
 * Describes, as plain data, what residents wear on their backs or hands. An entry lists its colour
 * versions and the body part it sits on, and apart from the gloves it holds separate part lists
 * for the front, back and side views. The letter in a shape or a picture picks a colour by
 * position, so a version must name as many colours as the entry has letters: the bee uses a, b and
 * c, and each of its versions has three. The table is spread into ACCESSORIES before the faces and
 * hats, so a key repeated there would replace the one here.
 */
import type { Accessory, Part } from '../../accessories'
import { withMirror } from '../../stamp'

/**
 * The backpack's two straps in the front view: seven rows of ten letters, placed at column 11 and
 * row 47, so they cover rows 47 to 53. The outline falls on columns 11 and 20 and the base tone on
 * 12 and 19, while the six dots between them leave the chest uncovered. The last row is all
 * capitals, which closes each strap with an outline at the bottom. The letter a gives the straps
 * the pack's own first colour, wood in the first version, where the ladybug and the bee draw
 * shorter straps with b, their second colour.
 */
const straps = ['Aa......aA', 'Aa......aA', 'Aa......aA', 'Aa......aA', 'Aa......aA', 'Aa......aA', 'AA......AA']

/** The antennae's band fits on any hair, flat or high. */
const antennae: Part = {
  pixels: withMirror([
    '.AA......',
    'A43A.....',
    'A32A.....',
    '.AAb.....',
    '....b....',
    '.....b...',
    '.....b...',
    '.....bbbb',
    '..bbbBBBB',
    'bbBBB....',
    'BB.......',
  ]),
  at: [7, 10],
  on: 'head',
}

/** What is carried on the back, or worn on the hands. */
export const BACKS: Record<string, Accessory> = {
  Ladybug: {
    colours: [
      ['red', 'black'],
      ['yellow', 'black'],
      ['leaf', 'black'],
      ['blue', 'black'],
    ],
    on: 'chest',
    closeUp: [
      {
        pixels: withMirror([
          '...AAAA.........',
          '..AA43AA........',
          '.AA4433AA.......',
          '.AA33b3AA.......',
          '.AA3322AA.......',
          '..AA22AA........',
          '...AAAAb........',
          '......bbb.......',
          '.......bbb......',
          '........bb......',
          '........bb......',
          '........bbbbbbbb',
          '.....bbbbbbbbbbb',
          '..bbbbbbBBBBBBBB',
          'bbbbbBBB........',
          'bbBBB...........',
          'BB..............',
        ]),
        at: [16, 9],
      },
    ],
    front: [
      { shape: ['a', '=16,45 8,45.4 4.2,48.6 4,54 7,57 16,57'], behind: true },
      { pixels: ['Bb......bB', 'Bb......bB', 'Bb......bB', 'Bb......bB', 'BB......BB'], at: [11, 47] },
      antennae,
    ],
    back: [
      { shape: ['b', '=16,43 12.4,43.4 11,45.6 12,48 16,48.4'] },
      { shape: ['a', '=16,45.6 11,46 7.4,49 7,54 10,58.4 16,59.4'], seams: ['15,46 15,52 15,59', '16,46 16,52 16,59'] },
      { pixels: ['bb', 'bb'], at: [10, 49] },
      { pixels: ['bb', 'bb'], at: [20, 49] },
      { pixels: ['bb', 'bb'], at: [11, 54] },
      { pixels: ['bb', 'bb'], at: [19, 54] },
      antennae,
    ],
    side: [
      { shape: ['a', '11.4,45.4 7,46 3,49.4 2.6,54 5.4,58 11.4,58'] },
      { pixels: ['bb', 'bb'], at: [5, 49] },
      { pixels: ['bb', 'bb'], at: [7, 54] },
      { pixels: ['bb.', '.bb', '.bb', '.bb'], at: [11, 47] },
      {
        pixels: [
          '....AA.',
          '...A43A',
          '...A32A',
          '...bAA.',
          '..b....',
          '.b.....',
          '.b.....',
          'bbB....',
          'bbB....',
          'bbB....',
          'bbB....',
          'bB.....',
        ],
        at: [15, 10],
        on: 'head',
      },
    ],
  },

  Bee: {
    colours: [
      ['gold', 'black', 'white'],
      ['lime', 'black', 'white'],
      ['orange', 'black', 'white'],
    ],
    on: 'chest',
    front: [
      { shape: ['c', '=16,50 9,45 3.4,43.6 0.8,46.4 2.6,50.4 8.4,52 16,52'], behind: true },
      { shape: ['a', '=16,47 8,48 5.6,52 7,57 16,58'], behind: true },
      { pixels: ['Bb......bB', 'Bb......bB', 'Bb......bB', 'Bb......bB', 'BB......BB'], at: [11, 47] },
    ],
    back: [
      { shape: ['c', '15,49 10,44.4 4,42.4 0.8,45 2.6,49.4 8.4,52 14.4,52'] },
      { shape: ['c', '17,49 22,44.4 28,42.4 31.2,45 29.4,49.4 23.6,52 17.6,52'] },
      { shape: ['a', '=16,45.4 12,46 9.6,49.4 9.8,54 12.6,58 16,60.4!'] },
      { pixels: ['.bbbbbbbb.', 'bbbbbbbbbb'], at: [11, 48] },
      { pixels: ['bbbbbbbbbbbb', 'bbbbbbbbbbbb'], at: [10, 52] },
      { pixels: ['bbbbbb', '.bbbb.'], at: [13, 56] },
    ],
    side: [
      { shape: ['c', '9,49 5,43 0.8,42.4 0.6,47 3.4,51 8.4,52'] },
      { shape: ['a', '11.4,46 7,46.6 4,50 4,55 6,58.6! 11.4,57'] },
      { pixels: ['bbbbb', 'bbbbb'], at: [6, 49] },
      { pixels: ['bbbbbb', 'bbbbbb'], at: [5, 53] },
      { pixels: ['bb.', '.bb', '.bb', '.bb'], at: [11, 47] },
    ],
  },

  Backpack: {
    colours: [
      ['wood', 'woodDark', 'wood'],
      ['khaki', 'wood', 'khaki'],
      ['leaf', 'woodDark', 'leaf'],
      ['mint', 'teal', 'mint'],
      ['red', 'yellow', 'red'],
      ['blue', 'yellow', 'blue'],
      ['pink', 'white', 'pink'],
      ['greyViolet', 'navy', 'greyViolet'],
      ['ochre', 'woodDark', 'purple'],
      ['yellow', 'navy', 'blue'],
    ],
    on: 'chest',
    front: [
      { shape: ['a', '=16,45 8,45.6 5.4,49 5.4,55 16,55'], behind: true },
      { pixels: straps, at: [11, 47] },
    ],
    back: [
      { shape: ['a', '=16,45 11,45.4 8.6,48 8.4,55 10.6,57.4 16,57.6'] },
      { shape: ['a', '=16,51.4 11,51.4 10.4,55.6 16,56.4'] },
      { shape: ['c', '=16,44.6 11,45 8.6,47.6 8.6,50.4! 16,51.4'] },
      { pixels: ['bb', 'bb', 'bb'], at: [15, 49] },
    ],
    side: [
      { shape: ['a', '11,45.6 6,46 3,49 2.8,55 5.4,57.6 11,57'] },
      { shape: ['a', '6,51.4 2.6,51.4 1.6,54 2.6,57 6,57'] },
      { shape: ['c', '11,45.4 6,45.8 3,48.6 3,51! 11,51.4!'] },
      { pixels: ['bb.', '.bb', '.bb', '.bb'], at: [11, 47] },
    ],
  },

  Gloves: { colours: [['cream'], ['mint'], ['lavender'], ['wood']], on: 'hands', asleep: true },
}
