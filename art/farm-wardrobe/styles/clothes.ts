/** Clothes for the farm, by the names in their files. Each list of colours has the order of the catalogue. */
import type { Accessory, Part } from '../../residents/accessories'
import type { Outfit } from '../../residents/outfits'

/**
 * An outfit is one drawing in several colourings. A letter picks a colour by its position in the
 * chosen row of `colours`: in the first row of `laborer`, b is the red neckerchief, c the khaki
 * trousers, d the dark belt and shoes, and e the gold buckle. The rows of one outfit therefore
 * need the same length and the same order of roles. `marks` are small pixel maps, 12 characters
 * wide, where spaces and blank rows hold the rest in place: dropping one shifts the belt or the
 * buttons. `collar` and `skirt` are outlines in the coordinates of the frame instead.
 */
export const FARM_OUTFITS: Record<string, Outfit> = {
  /** A shirt with rolled sleeves, braces and wide trousers. */
  braces: {
    colours: [
      ['cream', 'wood', 'woodDark', 'brick'],
      ['white', 'green', 'woodDark', 'wood'],
      ['sky', 'orange', 'woodDark', 'woodDark'],
    ],
    torso: 'a',
    sleeves: [['a', 0.55, 1]],
    legs: [
      ['c', 1, 1],
      ['b', 0.72, 1],
    ],
    shoes: 'c',
    marks: {
      front: [
        '',
        '  b SSSS b  ',
        '  b  SS  b  ',
        '  b  A   b  ',
        '  b  A   b  ',
        '  b      b  ',
        '  b  A   b  ',
        ' BbBBBBBBbB ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
      ],
      back: [
        '',
        '  b      b  ',
        '   b    b   ',
        '    b  b    ',
        '     bb     ',
        '     bb     ',
        '     bb     ',
        ' BBBBbbBBBB ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
      ],
      side: [
        '',
        '     bb     ',
        '     b      ',
        '     b      ',
        '     b      ',
        '     b      ',
        '     b      ',
        'BBBBBBBBBBBB',
        'bbbbbbbbbbbb',
        'bbbbbbbbbbbb',
      ],
    },
  },

  /** A bib with a pocket, buttons, and a patch on the knee. */
  dungarees: {
    colours: [
      ['white', 'black', 'yellow', 'wood', 'stone'],
      ['yellow', 'green', 'cream', 'wood', 'leaf'],
      ['cream', 'red', 'yellow', 'woodDark', 'pink'],
      ['mint', 'purple', 'yellow', 'woodDark', 'lavender'],
    ],
    torso: 'a',
    sleeves: [['a', 0.42, 1]],
    legs: [
      ['d', 1, 1],
      ['b', 0.76, 1],
    ],
    shoes: 'd',
    marks: {
      front: [
        '',
        '  b      b  ',
        '  b      b  ',
        '  cbbbbbbc  ',
        '  bbbbbbbb  ',
        '  bBeeeeBb  ',
        '  bBeeeeBb  ',
        ' bbbBBBBbbb ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
      ],
      back: [
        '',
        '  b      b  ',
        '   b    b   ',
        '    b  b    ',
        '    cbbc    ',
        '   bbbbbb   ',
        '  bbbbbbbb  ',
        ' bbbbbbbbbb ',
        ' beeebbeeeb ',
        ' beeebbeeeb ',
      ],
      side: [
        '',
        '     bb     ',
        '     b      ',
        '     b   bb ',
        '     b  bbbb',
        '    bbbbbbbb',
        '  bbbbbbbbbb',
        'bbbbbbbbbbbb',
        'bbbbbbbbbbbb',
        'bbbbbbbbbbbb',
      ],
    },
  },

  /** A strong shirt, a neckerchief and a belt. */
  laborer: {
    colours: [
      ['denim', 'red', 'khaki', 'woodDark', 'gold'],
      ['red', 'cream', 'denim', 'woodDark', 'gold'],
      ['purple', 'yellow', 'taupe', 'woodDark', 'gold'],
    ],
    torso: 'a',
    sleeves: [
      ['a', 0.6, 1],
      ['a', 0.46],
    ],
    legs: [
      ['d', 1, 1],
      ['c', 0.62, 1],
    ],
    shoes: 'd',
    collar: {
      front: [['b', '=16,44 11.4,44 10.8,46.4 13.4,48.6 16,51!']],
      back: [['b', '=16,44 11.4,44 10.8,46.6 13,49 16,50.4!']],
      side: [['b', '11.4,44 18.6,44 20,47 18.6,49.4! 12,48 10.8,46.4']],
    },
    marks: {
      front: ['', '', '', '', '', '  AAA       ', '  A A    A  ', '  AAA       ', 'ddddeeeedddd', ' cccccccccc '],
      back: ['', '', '', '', '', '', '', '', 'dddddddddddd', ' cccccccccc '],
      side: ['', '', '', '', '', '', '', '', 'dddddddddddd', 'cccccccccccc'],
    },
  },

  /** An open waistcoat over a white shirt. */
  vest: {
    colours: [
      ['white', 'woodDark', 'denim', 'wood', 'red'],
      ['cream', 'woodPale', 'slate', 'woodDark', 'green'],
      ['white', 'yellow', 'wood', 'woodDark', 'blue'],
    ],
    torso: 'a',
    sleeves: [['a', 0.62, 1]],
    legs: [
      ['d', 1, 1],
      ['c', 0.7, 1],
    ],
    shoes: 'd',
    skirt: {
      front: [
        ['b', '9,46.6 12.4,46.4! 14,50 13.6,56.4! 8.4,56.4! 8.8,50'],
        ['b', '23,46.6 19.6,46.4! 18,50 18.4,56.4! 23.6,56.4! 23.2,50'],
      ],
      back: [['b', '=16,46.4 9.6,46.6 8.8,50 8.4,56.4! 16,56.6']],
      side: [['b', '10.6,46.4 17,46.4! 18.6,50 18.4,56.4! 9.4,56.4! 9.4,50']],
    },
    marks: {
      front: [
        '',
        '    eSSe    ',
        '     ee     ',
        '     ee     ',
        '     A      ',
        '            ',
        '     A      ',
        '            ',
        '    cccc    ',
        '    cccc    ',
      ],
      back: ['', '', '', '', '', '   +BBBB+   '],
    },
  },
}

/**
 * Half an outline: the leading = has it mirrored at x = 16, the middle of a frame 32 pixels wide.
 * The point at 5.6 thus gets a partner at 26.4. Keep the first and last points at x = 16, or the
 * halves no longer meet.
 */
const CROWN = '=16,12.4 11,12.8 7.6,15 6.2,19 5.6,25.4 16,25.8'
/**
 * Also a half, mirrored to the full width from 0 to 32. It starts at y = 21 while the crown ends
 * at 25.8, so the two overlap and no gap can open between them.
 */
const BRIM = '=16,21 8,21.2 2.6,22.8 0,26 2.6,29.4 9.4,31.4 16,31.8'
/**
 * Seen from the side the crown is not symmetrical, so this outline has no = and goes all the way
 * round, from 4.6 to 26.4 at its lower edge.
 */
const CROWN_SIDE = '15,12.4 10,12.8 6.8,15 5.2,19 4.6,25.4! 26.4,25.4! 25.8,19 24,15 20,12.8'
/**
 * Short strokes of straw for the crown in all three views. They stay between x = 8 and 23 and y =
 * 15 and 20, which lies inside both crown outlines and above the ribbon. Unlike the halves above,
 * they are written out for the full width.
 */
const weave = ['9,16 12,17', '15,15 18,15', '20,17 23,16', '8,19 10,20', '14,19 17,19', '21,20 23,19']
/**
 * Runs at y = 27 and lower, because the ribbon reaches down to 26.8 in the side view and would
 * cover a line above that.
 */
const brimWeave = ['3,27 9,29 16,29 23,29 29,27']

/**
 * A cone looks the same from every side, so this one part serves as front, back and side of
 * `bamboo_hat`, and a change here shows in all three. The outline is written out in full: 0.6 on
 * the left answers 31.4 on the right. The seams run from the tip to the rim, the folds across
 * them.
 */
const bamboo: Part = {
  shape: ['a', '16,8.6 13.4,10 8,16.4 0.6,26.4! 3.4,29 9.6,30.8 16,31.2 22.4,30.8 28.6,29 31.4,26.4! 24,16.4 18.6,10'],
  seams: ['16,10 12,18 7,29', '16,10 16,20 16,30', '16,10 20,18 25,29'],
  folds: ['8,18 16,19 24,18', '4,24 16,26 28,24'],
}

/**
 * Letters pick colours here as they do for the outfits. The straw hat keeps yellow for a and
 * varies only b, its ribbon; the bamboo hat uses a alone, so its rows hold a single name. The
 * parts of a view overlap and their order matters: brim, crown, then the ribbon that hides the
 * join. The strap at the back of the gas mask is a pixel map instead of an outline: it starts at
 * column 7 and is 18 wide, which leaves 7 columns free on the right as well.
 */
export const FARM_ACCESSORIES: Record<string, Accessory> = {
  straw_hat: {
    colours: [
      ['yellow', 'black'],
      ['yellow', 'teal'],
      ['yellow', 'green'],
      ['yellow', 'red'],
      ['yellow', 'purple'],
    ],
    on: 'head',
    front: [
      { shape: ['a', BRIM], seams: brimWeave },
      { shape: ['a', CROWN], seams: weave },
      { shape: ['b', '=16,22.6 6,21.2! 5.6,24.6! 10,25.8 16,26.2'] },
    ],
    back: [
      { shape: ['a', BRIM], seams: brimWeave },
      { shape: ['a', CROWN], seams: weave },
      { shape: ['b', '=16,22.6 6,21.2! 5.6,24.6! 10,25.8 16,26.2'] },
    ],
    side: [
      {
        shape: ['a', '15,21.4 7,21.8 1.6,24 0.4,26.8 5,29.6 15,30.4 26,29.6 31.4,26.6 30,24 24,21.8'],
        seams: brimWeave,
      },
      { shape: ['a', CROWN_SIDE], seams: weave },
      { shape: ['b', '5,21! 26,21! 26.6,25.6 15,26.8 4.4,25.6'] },
    ],
  },
  bamboo_hat: {
    colours: [['khaki'], ['taupe']],
    on: 'head',
    front: [bamboo],
    back: [bamboo],
    side: [bamboo],
  },
  gas_mask: {
    colours: [['asphalt', 'glass', 'steel']],
    on: 'head',
    front: [
      { shape: ['a', '=16,31 9.6,31.2 7.4,34 7.6,39 10,42.6 13,44.4 16,44.8'] },
      { shape: ['b', '8.6,34 10.6,32 13,32.4 14.4,35 13,38 10.4,38.4 8.6,36.6'] },
      { shape: ['b', '23.4,34 21.4,32 19,32.4 17.6,35 19,38 21.6,38.4 23.4,36.6'] },
      { shape: ['c', '=16,39.6 13.4,40 12.6,42.6 13.4,46 16,46.4'], seams: ['13,43 16,43 19,43'] },
    ],
    side: [
      { shape: ['a', '25.6,31! 19,31.4! 9,33.6! 9,36! 17.6,38 18.4,42 21,44.6 25,43.4! 26.6,38'] },
      { shape: ['b', '19,34 21,32.2 24.4,32.6! 25.4,36 23.4,38.4 20,38 18.8,36'] },
      { shape: ['c', '23,39.6! 28,40.4 29,43.4 27,46 22.6,45'], seams: ['24,42 27,43'] },
    ],
    back: [{ pixels: ['aaaaaaaaaaaaaaaaaa', 'AAAAAAAAAAAAAAAAAA'], at: [7, 34] }],
  },
}
