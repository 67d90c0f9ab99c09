/*
 * Describes outfits purely as data: base parts such as torso, sleeves, legs and shoes, with
 * optional shapes, gear and marks laid over them. Outlines and gear share coordinates centred on x
 * 16, so a point and its mirror image add up to 32. Gear that sits on one side has to be mirrored
 * by hand between views: the dungarees' piece is 7 wide and starts at x 3 in front, covering 3 to
 * 10, so from behind it starts at 22, covers 22 to 29, and has each row reversed. Moving one of
 * the two without the other would make the piece change sides when the figure turns.
 */
import type { Outfit } from '../../outfits'

/**
 * Keys are plain strings, so the compiler does not catch a misspelt outfit name at a lookup.
 * Colour order matters within a row: the suit's first row gives navy to torso, legs and outer
 * sleeve through a, white to b, red to c and woodDark to the shoes through d. The waistcoat outfit
 * differs from the rest by giving its torso b and its sleeves a, so its first colour is the
 * shirt's. Marks must agree between views by row index: the builder's vest has its band at index 5
 * and its belt at index 8 in all three, and dropping a blank row from one view would break the
 * line around the body.
 */
export const WORK: Record<string, Outfit> = {
  'suit and tie': {
    colours: [
      ['navy', 'white', 'red', 'woodDark'],
      ['black', 'white', 'teal', 'black'],
      ['stone', 'white', 'purple', 'woodDark'],
      ['wood', 'cream', 'green', 'woodDark'],
    ],
    torso: 'a',
    cut: {
      round: '=16,46! 12,46! 7,47! 7,52! 9,53! 9,58! 14,58! 16,56!',
      side: '10,46! 20,46! 22,49! 22,57! 8,58! 9,52!',
    },
    sleeves: [
      ['b', 0.75],
      ['a', 0.65],
    ],
    legs: [['a', 1]],
    shoes: 'd',
    footwear: 'slim',
    marks: {
      front: [
        '            ',
        '   bbbbbb   ',
        '   +bccb+   ',
        '   +Acc+A   ',
        '    +cc+    ',
        '    A+AA    ',
        '     A      ',
        '     A   b  ',
        '     A      ',
        '     A      ',
      ],
      back: ['', '', '', '', '', '', '     A      ', '     A      ', '     A      ', '     A      '],
      side: ['    bbbbbb  ', '        bbb ', '         bc ', '          c ', '          c '],
    },
  },

  dungarees: {
    colours: [
      ['cream', 'blue', 'brick', 'yellow'],
      ['red', 'navy', 'wood', 'yellow'],
      ['green', 'woodPale', 'woodDark', 'steel'],
    ],
    torso: 'a',
    sleeves: [['a', 0.4]],
    legs: [
      ['b', 1, 2],
      ['a', 0.8, 3, 0.5],
    ],
    shoes: 'c',
    gear: {
      front: [
        [
          [3, 54],
          ['...CCCC', '.CCcccC', 'CcccCC.', 'CccC...', 'CcC....', 'CC.....'],
        ],
      ],
      back: [
        [
          [22, 54],
          ['CCCC...', 'CcccCC.', '.CCcccC', '...CccC', '....CcC', '.....CC'],
        ],
      ],
      side: [
        [
          [6, 53],
          ['..CCCC', '.CcccC', 'CcccC.', 'CccC..', 'CCC...'],
        ],
      ],
    },
    marks: {
      front: [
        '            ',
        '            ',
        '  b      b  ',
        '  b      b  ',
        '  dbbbbbbd  ',
        '  bbbbbbbb  ',
        '  bBBBBBBb  ',
        ' bbB    Bbb ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
      ],
      back: [
        '            ',
        '  b      b  ',
        '   b    b   ',
        '    b  b    ',
        '     bb     ',
        '    bbbb    ',
        '  bbbbbbbb  ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
      ],
      side: [
        '',
        '     bb     ',
        '     bb     ',
        '     bb     ',
        '  b  bb     ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
        ' bbbbbbbbbb ',
      ],
    },
  },

  'kitchen whites': {
    colours: [
      ['white', 'asphalt', 'red', 'black'],
      ['black', 'stone', 'white', 'black'],
      ['cream', 'navy', 'teal', 'woodDark'],
      ['white', 'navy', 'orange', 'black'],
    ],
    torso: 'a',
    cut: { side: '11,47 20,47 24,50.6 24.6,54 22,57.6! 9,57.6! 9,52', round: '=16,50 9,50! 8.6,58! 16,58' },
    sleeves: [['a', 0.7]],
    legs: [['b', 1]],
    shoes: 'd',
    collar: {
      front: [['c', '=16,43.6 11.6,43.6 11,46.4 13.6,48.4 16,49.6']],
      back: [['c', '=16,43.6 11.6,43.6 11,47 16,47.6']],
      side: [['c', '11.6,43.6 18.4,43.6 19.4,47 12,48 11,46']],
    },
    gear: {
      round: [
        [
          [20, 42],
          ['...CCC', '.CCccC', 'CcccC.', 'CccCCC', '.CcccC', '..CCC.'],
        ],
      ],
      side: [
        [
          [6, 43],
          ['CCC...', 'CccCCC', '.CcccC', 'CccCCC', 'CCC...'],
        ],
      ],
    },
    marks: {
      front: [
        '',
        '',
        '',
        '',
        '   D  D A   ',
        '        A   ',
        '   D  D A   ',
        '        A   ',
        '   D  D A   ',
        '        A   ',
      ],
      back: ['', '', '', '', '', '', '', ' ---------- ', '    -  -    '],
      side: ['', '', '', '', '          D ', '', '          D ', '', '          D '],
    },
  },

  "shopkeeper's apron": {
    colours: [
      ['white', 'red', 'navy', 'woodDark', 'cream'],
      ['navy', 'cream', 'asphalt', 'black', 'orange'],
      ['pink', 'teal', 'stone', 'brick', 'white'],
      ['cream', 'green', 'woodDark', 'wood', 'yellow'],
      ['sky', 'woodPale', 'navy', 'black', 'white'],
    ],
    torso: 'a',
    sleeves: [['a', 0.5]],
    legs: [['c', 1]],
    shoes: 'd',
    skirt: {
      front: [['b', '=16,50 11.4,50! 10.6,55! 8,60.4! 16,61']],
      side: [['b', '16,50! 21.6,50! 25,59! 16.4,59.4!']],
    },
    gear: {
      round: [
        [
          [6, 45],
          ['.BBBB.', 'BbbbbB', 'BbbbbB', '.BbbbB'],
        ],
        [
          [20, 45],
          ['.BBBB.', 'BbbbbB', 'BbbbbB', 'BbbbB.'],
        ],
      ],
      side: [
        [
          [4, 49],
          ['BBB...', 'BbbBB.', 'BbbbbB', '.BBbbB', '.BbbB.', 'BbbB..', 'BBB...'],
        ],
      ],
    },
    marks: {
      front: [
        '',
        '  b      b  ',
        '  b      b  ',
        '  bbbbbbbb  ',
        '  bbbbbbbb  ',
        '',
        '   eeeeee   ',
        '   eBBBBe   ',
        '   eeeeee   ',
        '',
      ],
      back: [
        '',
        '  b      b  ',
        '   b    b   ',
        '    b  b    ',
        '',
        '',
        ' bbbbbbbbbb ',
        '    b  b    ',
        '    b  b    ',
        '',
      ],
      side: ['', '     bb     ', '      bb    ', '       bbb  ', '       bbbb ', '', 'bbbbbb      '],
    },
  },

  "doctor's coat": {
    colours: [
      ['white', 'mint', 'navy', 'white'],
      ['white', 'sky', 'black', 'white'],
      ['white', 'rose', 'asphalt', 'white'],
    ],
    torso: 'a',
    sleeves: [['a', 0.8, 1]],
    legs: [['b', 1]],
    shoes: 'd',
    footwear: 'slim',
    skirt: {
      front: [
        ['a', '9.6,51 13.4,51! 12.4,61! 3.4,61! 6,55'],
        ['a', '22.4,51 18.6,51! 19.6,61! 28.6,61! 26,55'],
      ],
      back: [['a', '=16,51 9.6,51 6,55 3.4,61! 14,61! 16,58!']],
      side: [['a', '9.6,51 19.4,51! 18.6,59! 5,60.4! 8,55']],
    },
    marks: {
      front: [
        '            ',
        '   cbSSbc   ',
        '   cbbbbc   ',
        '   cAbbAc   ',
        '   cAbbAc   ',
        '   cAbbAc   ',
        '    AbbAcc  ',
        '    AbbA    ',
        '    AbbA    ',
        '    AbbA    ',
        '            ',
        ' AAA    AAA ',
      ],
      back: ['', '', '', '', '', '', '  AAAAAAAA  ', '', '', '', '', '     A      ', '     A      ', '     A      '],
    },
  },

  "officer's uniform": {
    colours: [
      ['slate', 'navy', 'black', 'yellow', 'steel'],
      ['navy', 'navy', 'black', 'yellow', 'white'],
      ['khaki', 'woodDark', 'woodDark', 'yellow', 'red'],
    ],
    torso: 'a',
    cut: { round: '=16,46! 7,46! 7,51! 16,51!', side: '11,46 21,46.6 23,49.6 22,54 11,54' },
    sleeves: [
      ['a', 0.75],
      ['b', 0.12, 1],
    ],
    legs: [
      ['b', 1],
      ['c', 1, 0, 0.6],
    ],
    shoes: 'c',
    collar: {
      round: [
        ['d', '5.6,46! 11,45.6! 11,48.6! 5.6,49!'],
        ['d', '26.4,46! 21,45.6! 21,48.6! 26.4,49!'],
      ],
      side: [['d', '12,46! 19,46! 19,49! 12,49!']],
    },
    gear: {
      round: [
        [
          [4, 53],
          ['.CC...', 'CeCCCC', 'CeCCCC', 'CCC...', 'CcC...', 'CcC...', 'CcC...', 'CcC...', '.CC...'],
        ],
      ],
      side: [
        [
          [7, 51],
          ['CCC', 'CeC', 'CeC', 'CCC', 'CcC', 'CcC', 'CcC', 'CcC', 'CcC', 'CCC'],
        ],
      ],
    },
    marks: {
      front: [
        '',
        '   +AbbA+   ',
        '    AbbA    ',
        '     bb     ',
        ' AAA bb dd  ',
        '  A  bb dd  ',
        '     bb  d  ',
        '     b      ',
        'CccccddccccC',
        ' bbbbbbbbbb ',
      ],
      back: ['', '  ++++++++  ', '', '', '', '', '', '', 'CccccccccccC', ' bbbbbbbbbb '],
      side: ['', '', '', '', '', '', '', '', 'CccccccccccC', 'bbbbbbbbbbbb'],
    },
  },

  "builder's vest": {
    colours: [
      ['orange', 'white', 'navy', 'denim', 'wood'],
      ['yellow', 'white', 'asphalt', 'navy', 'woodDark'],
      ['neon', 'white', 'black', 'khaki', 'wood'],
    ],
    torso: 'a',
    cut: { side: '9,47 21,47 23,49 23,55! 8,55! 8,49' },
    sleeves: [['c', 0.75, 1]],
    legs: [['d', 1, 2]],
    shoes: 'e',
    footwear: 'stout',
    collar: {
      front: [['c', '=16,44 12,44 11.6,46.6 16,48']],
      back: [['c', '=16,44 12,44 11.6,46.6 16,47']],
      side: [['c', '11.6,44 18.4,44 19,47 11.6,47']],
    },
    gear: {
      round: [
        [
          [2, 52],
          ['CCCCC...', 'CbbbC...', 'CbbbCEEE', 'CCCCCEEE', '.EeE....', '.EeE....', '.EeE....', '.EEE....'],
        ],
        [
          [22, 53],
          ['EEEEEEE.', 'EEEeeeeE', '..EEEEEE', '..EeeeeE', '..EeeeeE', '...EEEE.'],
        ],
      ],
      side: [
        [
          [5, 52],
          ['EEEEEE', 'EeeeeE', 'EEEEEE', 'EeeeeE', 'EeeeeE', '.EEEE.'],
        ],
        [
          [20, 53],
          ['EEEEE', 'EeeeE', 'EEEEE', 'EeeeE', '.EEE.'],
        ],
      ],
    },
    marks: {
      front: [
        '',
        '  b      b  ',
        '  b  A   b  ',
        '  b  A   b  ',
        '  b  A   b  ',
        'bbbbbAbbbbbb',
        '     A      ',
        '     A      ',
        'eeeEEeeeEEee',
        ' eEEe  eEEe ',
      ],
      back: [
        '',
        '  b      b  ',
        '  bb    bb  ',
        '   bb  bb   ',
        '    bbbb    ',
        'bbbbbbbbbbbb',
        '',
        '',
        'eeeeeeeeeeee',
        ' dddddddddd ',
      ],
      side: ['', '', '', '', '', 'bbbbbbbbbbbb', '', '', 'eeEEeeeeEEee', 'dEEedddeEEed'],
    },
  },

  'check shirt and boots': {
    colours: [
      ['red', 'navy', 'denim', 'woodDark', 'wood'],
      ['green', 'cream', 'khaki', 'wood', 'woodDark'],
      ['yellow', 'brick', 'woodDark', 'navy', 'brick'],
    ],
    torso: 'a',
    sleeves: [['a', 0.5, 2]],
    checks: 'b',
    legs: [
      ['c', 1],
      ['e', 1, 0, 0.6],
      ['e', 0.7, 3, 0.35],
    ],
    shoes: 'e',
    footwear: 'stout',
    collar: {
      front: [['b', '=16,44.6 10.4,44.6 10,47 13,49 16,51.4!']],
      back: [['b', '=16,44.6 10.4,44.6 10,47.4 16,47.6']],
      side: [['b', '10.6,44.6! 19,44.6! 22.6,47 24,51.4! 18,48.4 10.6,47.6!']],
    },
    marks: {
      front: [
        '            ',
        '  d SSSS d  ',
        '  d  SS  d  ',
        '  d  A   d  ',
        '  d  A   d  ',
        '  d  A   d  ',
        '  d  A   d  ',
        '  d  A   d  ',
        ' dddddddddd ',
        ' cccccccccc ',
      ],
      back: [
        '            ',
        '  d      d  ',
        '   d    d   ',
        '    d  d    ',
        '     dd     ',
        '     dd     ',
        '     dd     ',
        '     dd     ',
        ' dddddddddd ',
        ' cccccccccc ',
      ],
      side: ['', '', '', '', '', '', '', '', 'dddddddddddd', 'cccccccccccc'],
    },
  },

  'waistcoat and bow tie': {
    colours: [
      ['white', 'black', 'red', 'asphalt', 'black', 'woodDark'],
      ['white', 'brick', 'black', 'woodDark', 'woodDark', 'black'],
      ['cream', 'teal', 'yellow', 'navy', 'black', 'stone'],
    ],
    torso: 'b',
    sleeves: [
      ['a', 0.75],
      ['a', 0.5, 2, 0.1],
    ],
    legs: [['d', 1]],
    shoes: 'e',
    footwear: 'slim',
    skirt: {
      front: [['f', '=16,53.4 9.4,53.4! 8.6,62! 16,62']],
      side: [['f', '15,53.4! 22,53.4! 23,61.4! 17.4,61.4!']],
    },
    gear: {
      side: [
        [
          [19, 46],
          ['.CC', 'CcC', 'CcC', '.CC'],
        ],
        [
          [6, 53],
          ['..FFFF', '.FffFF', 'FffF..', 'FffF..', '.FF...'],
        ],
      ],
    },
    marks: {
      front: [
        '   aaaaaa   ',
        '  baaaaaab  ',
        '   cc++cc   ',
        '   ccCCcc   ',
        '   BaaaaB   ',
        '    BaaB    ',
        '     Ba     ',
        '     Bc     ',
        '     B      ',
      ],
      back: ['', '', '', '', '', '   ++++++   ', '', '', 'ffffffffffff', '    f  f    '],
    },
  },
}
