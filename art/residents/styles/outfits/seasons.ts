/*
 * Holds outfits as plain data, with no logic of its own. Each record offers alternative colour
 * rows, and the letters in its garment parts line up with places in a row: in the tracksuit's
 * first row a is blue, b and c are white and d is navy. A part that uses a further letter
 * therefore needs one more colour in every row of that outfit. Marks are drawn in rows twelve
 * characters wide, where blank rows hold later ones in place; the tracksuit's band sits at index 5
 * in front, back and side alike. Gear pairs a starting point with a grid padded by dots to equal
 * row lengths.
 */
import type { Outfit } from '../../outfits'

/**
 * Two overlapping skirt layers for the tutu, which uses this one array for both its round and its
 * side shape, so a change to either outline alters both. The b layer comes first and is the
 * larger, reaching out to x 1.6 and down to y 61; the a layer stops at x 4.4 and y 58, so b
 * extends beyond it at the side and the hem. An outline that opens with = gives the left half
 * only, starting and ending on x 16: mirrored in that centre line, 1.6 answers to 30.4. Keep both
 * end points on 16, or the halves no longer meet in the middle.
 */
const TULLE: [letter: string, outline: string][] = [
  ['b', '=16,54 9,54 3.6,54.6 1.6,57 3,59.6 5.4,58.6! 7.4,60.4 10,59! 12.6,61 16,59.4!'],
  ['a', '=16,53 10,53 6,53.6 4.4,55.6 6.6,57.4 9.6,56.4! 12.6,58 16,56.6!'],
]

/** Clothes for sport and school, for bed and bath, for rain, snow and the beach. */
export const SEASONS: Record<string, Outfit> = {
  'football kit': {
    colours: [
      ['green', 'white', 'white', 'orange'],
      ['blue', 'yellow', 'navy', 'white'],
      ['red', 'white', 'black', 'white'],
      ['yellow', 'black', 'blue', 'black'],
    ],
    torso: 'a',
    sleeves: [
      ['b', 0.45],
      ['a', 0.32],
    ],
    legs: [
      ['b', 1],
      ['', 0.75],
      ['c', 0.45, 3],
    ],
    shoes: 'd',
    footwear: 'slim',
    marks: {
      front: [
        '',
        '    bbbb    ',
        '     bb     ',
        '',
        '     bb     ',
        '    b b     ',
        '      b     ',
        '      b     ',
        '',
      ],
      back: ['', '', '', '', '    bbbb    ', '       b    ', '      b     ', '      b     ', ''],
    },
  },

  'fur-trimmed coat': {
    colours: [
      ['teal', 'cream', 'navy', 'wood'],
      ['brick', 'cream', 'asphalt', 'woodDark'],
      ['purple', 'white', 'steel', 'black'],
    ],
    torso: 'a',
    sleeves: [
      ['a', 0.7, 2],
      ['b', 0.8, 3, 0.5],
    ],
    legs: [['c', 1]],
    shoes: 'd',
    skirt: {
      round: [
        ['a', '=16,50 9.4,50! 6.4,58! 16,58'],
        ['b', '=16,57 6.6,57 5,59 6.6,61 16,61'],
      ],
      side: [
        ['a', '8.4,49! 22.6,49! 23.6,58! 7.4,58!'],
        ['b', '16,56.6 23,56.4 25,58 23,60 16,60 8,60 6,58 8,56.4'],
      ],
    },
    collar: {
      round: [['b', '=16,43.4 9,43 6.2,45.6 7.6,49 16,50']],
      side: [['b', '9.4,42.6 19.4,43.4 22.6,46.4 20,49.4 10,49.4 7,46']],
    },
    marks: {
      front: [
        '',
        '',
        '',
        '',
        '     A      ',
        '     A D    ',
        '     A      ',
        '     A D    ',
        '     A      ',
        '     A D    ',
        '     A      ',
        '     A      ',
      ],
    },
  },

  'cosy pyjamas': {
    colours: [
      ['plasterBlue', 'white', 'navy'],
      ['pink', 'cream', 'red'],
      ['green', 'cream', 'teal'],
    ],
    torso: 'a',
    cut: { side: '10,49 21,49 23.4,57.6! 7.6,57.6!' },
    sleeves: [
      ['b', 0.85, 2],
      ['a', 0.72, 2],
    ],
    legs: [['a', 1, 2]],
    shoes: 'c',
    footwear: 'plush',
    dots: 'b',
    marks: {
      front: [
        '',
        '    bbbb    ',
        '     bb     ',
        '     A      ',
        '     A c    ',
        '     A      ',
        '     A c    ',
        '     A      ',
        '     A c    ',
        '     A      ',
      ],
    },
  },

  'school uniform': {
    colours: [
      ['navy', 'white', 'red', 'stone', 'black', 'yellow'],
      ['brick', 'white', 'navy', 'asphalt', 'woodDark', 'yellow'],
      ['green', 'cream', 'yellow', 'stone', 'woodDark', 'white'],
      ['greyViolet', 'white', 'purple', 'navy', 'black', 'white'],
    ],
    torso: 'a',
    sleeves: [
      ['b', 0.8],
      ['a', 0.7],
    ],
    legs: [
      ['b', 1],
      ['', 0.55],
      ['d', 0.4, 1],
    ],
    shoes: 'e',
    footwear: 'slim',
    gear: {
      round: [
        [
          [22, 51],
          [
            'EE......',
            '.EE.....',
            '..EE....',
            '.EEEEEEE',
            '.EcccccE',
            '.EcccccE',
            '.EEEfEEE',
            '.EcccccE',
            '.EcccccE',
            '..EEEEE.',
          ],
        ],
      ],
      side: [
        [
          [4, 50],
          ['....EEE', '...EE..', 'EEEEEEE', 'EcccccE', 'EcccccE', 'EEEfEEE', 'EcccccE', '.EEEEE.'],
        ],
      ],
    },
    marks: {
      front: [
        '            ',
        '  fbbccbbf  ',
        '   fbccbf   ',
        '   fbccbf   ',
        '    fccf ff ',
        '    fccf ff ',
        '     fA   f ',
        '     A      ',
        '     Af     ',
        '     A      ',
      ],
      side: ['    bbbbbb  ', '        fbb ', '         fc ', '         fc ', '          f '],
      back: ['', '  ffffffff  ', '', '', '', '', '', '     A      ', '     A      ', '     A      '],
    },
  },

  tracksuit: {
    colours: [
      ['blue', 'white', 'white', 'navy'],
      ['black', 'neon', 'white', 'black'],
      ['red', 'white', 'white', 'red'],
      ['purple', 'yellow', 'white', 'purple'],
    ],
    torso: 'a',
    cut: { side: '10,46 20,46 23,50 22,54 9,54 7.4,50' },
    sleeves: [
      ['a', 0.8],
      ['a', 0.62, 2],
    ],
    legs: [
      ['d', 1],
      ['d', 0.6, 3],
    ],
    stripe: 'b',
    shoes: 'c',
    collar: {
      front: [['a', '=16,44 11,42.6! 11,46.6 13,48 16,49!']],
      back: [['a', '=16,42.6 11,42.6! 11,47 16,47.8']],
      side: [['a', '10.4,42.6! 19.6,43! 20,47 12,48 10.4,46']],
    },
    marks: {
      front: [
        '',
        '',
        '',
        '     b      ',
        '     b      ',
        ' bbbbbbbbbb ',
        '     b      ',
        '     b  b   ',
        '     b      ',
        ' AAAAbAAAAA ',
      ],
      back: ['', '', '', '', '', ' bbbbbbbbbb ', '', '', '', ' AAAAAAAAAA '],
      side: ['', '', '', '', '', 'bbbbbbbbbbbb', '', '', '', 'AAAAAAAAAAAA'],
    },
  },

  'raincoat and wellies': {
    colours: [
      ['yellow', 'navy', 'red'],
      ['red', 'white', 'yellow'],
      ['sky', 'white', 'navy'],
      ['leaf', 'cream', 'orange'],
    ],
    torso: 'a',
    sleeves: [['a', 0.8, 2]],
    legs: [['c', 1, 1]],
    shoes: 'c',
    footwear: 'stout',
    skirt: {
      round: [['a', '=16,50 9.2,50 5.6,54 2.6,58.4! 9,59.4 16,59.4']],
      side: [['a', '9.4,50 21.8,49 24,54 26.4,58! 16,59 4.8,58! 7.4,54']],
    },
    collar: {
      front: [['a', '=16,46.4 13.6,45.4 12,43 9.4,43.4 8.2,46 10.4,48 16,49.6!']],
      back: [['a', '=16,44 11.4,44 9.8,46.4 11,50 13.4,52.4 16,54.4!']],
      side: [['a', '13.4,43.6 9,42.8 6.4,45 5.6,51.4! 9,50 12,47.6 19.8,47.4! 19,45!']],
    },
    marks: {
      front: [
        '',
        '',
        '',
        '',
        '     A      ',
        '    bAb     ',
        '     A      ',
        '     A      ',
        '    bAb     ',
        '     A      ',
        '     A      ',
        '    bAb     ',
        '     A      ',
      ],
    },
  },

  'beach shirt and flip-flops': {
    colours: [
      ['teal', 'pink', 'yellow', 'red'],
      ['red', 'cream', 'navy', 'yellow'],
      ['sky', 'white', 'orange', 'navy'],
    ],
    torso: 'a',
    sleeves: [['a', 0.45, 2]],
    legs: [
      ['', 1],
      ['c', 0.55, 2],
    ],
    shoes: 'd',
    footwear: 'slim',
    dots: 'b',
    tails: { side: [['a', '10,48! 14,48! 14,56! 5,56!']] },
    gear: {
      front: [
        [
          [8, 44],
          [
            '.BB..........BB.',
            'BbbB........BbbB',
            'BbbCC......CCbbB',
            '.BCccC....CccCB.',
            '..CccBBCCBBccC..',
            '...CBbbccbbBC...',
            '....BbbccbbB....',
            '.....BBCCBB.....',
          ],
        ],
      ],
      back: [
        [
          [8, 44],
          ['.BB.CC.BB.CC.BB.', 'BbbCccBbbBccCbbB', 'BbbCccBbbBccCbbB', '.BB.CC.BB.CC.BB.'],
        ],
      ],
      side: [
        [
          [9, 43],
          [
            '.BB.............',
            'BbbBCC..........',
            'BbbCccCBB.......',
            '.BBCccBbbBCC....',
            '....CCBbbCccC...',
            '.......BBCccBB..',
            '..........CBbbB.',
            '...........BbbB.',
            '............BB..',
          ],
        ],
      ],
    },
    marks: {
      front: [
        '   SSSSSS   ',
        '   SSSSSS   ',
        '   SSSSSS   ',
        '   ASSSSA   ',
        '   ASSSSA   ',
        '   ASSSSA   ',
        '   ASSSSA   ',
        '   ASSSSA   ',
        '   AccccA   ',
        ' cccccccccc ',
      ],
      back: ['', '', '', '', '', '', '', '', '', ' cccccccccc '],
      side: ['', '', '', '', '', '', '', '', '', 'cccccccccccc'],
    },
  },

  tutu: {
    colours: [
      ['pink', 'white', 'cream'],
      ['lavender', 'white', 'white'],
      ['black', 'greyViolet', 'white'],
    ],
    torso: 'a',
    sleeves: [['b', 0.1]],
    legs: [['c', 1]],
    shoes: 'a',
    footwear: 'slim',
    skirt: { round: TULLE, side: TULLE },
    marks: {
      front: ['', '   SSSSSS   ', '    SSSS    ', '     bb     ', '            ', ''],
      back: ['', '   SSSSSS   ', '   SSSSSS   ', '    SSSS    ', '', ''],
    },
  },

  bathrobe: {
    colours: [
      ['white', 'sky', 'sky'],
      ['pink', 'white', 'white'],
      ['navy', 'yellow', 'woodDark'],
    ],
    torso: 'a',
    sleeves: [
      ['b', 0.85, 2],
      ['a', 0.68, 2],
    ],
    shoes: 'c',
    footwear: 'plush',
    skirt: {
      round: [['a', '=16,52 9.4,52 8.6,56 8,59.6! 16,60']],
      side: [['a', '9.6,52 21.6,52 22,56 22.6,59.6! 8.6,59.6! 9,56']],
    },
    collar: {
      front: [
        ['b', '9.8,43.8! 13,44.4! 17.6,52.4! 14.6,53.4! 9.4,47.6!'],
        ['b', '22.2,43.8! 19,44.4! 14.4,52.4! 17.4,53.4! 22.6,47.6!'],
      ],
      back: [['b', '=16,43.6 10.4,43.8 9.4,46.6 12,48.4 16,49']],
      side: [['b', '10.6,43.6! 18.4,43.8! 21.6,50! 19.4,51.6! 16.4,47.6 10.4,48.4!']],
    },
    gear: {
      side: [
        [
          [21, 52],
          ['BBBB.', 'BbbbB', '.BbB.', '.BbbB', '.BbbB', '..BB.'],
        ],
      ],
    },
    marks: {
      front: [
        '',
        '    SSSS    ',
        '     SS     ',
        '',
        '',
        '',
        '',
        'bbbbbbbbbbbb',
        'BBBBbbbbBBBB',
        '    bAAb    ',
        '    b A b   ',
        '    b A b   ',
        '      A     ',
        '      A     ',
      ],
      back: ['', '', '', '', '', '', '', 'bbbbbbbbbbbb', 'BBBBBBBBBBBB'],
      side: ['', '', '', '', '', '', '', 'bbbbbbbbbbbb', 'BBBBBBBBBBBB'],
    },
  },
}
