import type { Outfit } from '../../outfits'

/** What people wear about town. */
export const EVERYDAY: Record<string, Outfit> = {
  'hoodie and jeans': {
    colours: [
      ['red', 'blue', 'white'],
      ['teal', 'navy', 'white'],
      ['yellow', 'steel', 'white'],
      ['purple', 'asphalt', 'cream'],
      ['orange', 'denim', 'white'],
      ['green', 'woodPale', 'cream'],
      ['stone', 'navy', 'red'],
      ['pink', 'blue', 'white'],
      ['navy', 'denim', 'yellow'],
      ['cream', 'wood', 'teal'],
    ],
    torso: 'a',
    sleeves: [['a', 0.7]],
    legs: [['b', 1]],
    shoes: 'c',
    collar: {
      front: [['a', '=16,46.4 13.6,45.4 12,43.4 9.6,43.8 8.6,46 10.6,48 16,49.4!']],
      back: [['a', '=16,44 11,44 9.6,46.4 10.6,50 13,52 16,53.4!']],
      side: [['a', '13.4,44 9,43 6.6,45 6.6,48.6 9,50 12,47.6 19.6,47.4! 19,45.4!']],
    },
    marks: {
      front: [
        '',
        '',
        '',
        '    c  c    ',
        '    c  c    ',
        '    c       ',
        '   AAAAAA   ',
        '  A++++++A  ',
        '  A      A  ',
        '------------',
      ],
      back: ['', '', '', '', '', '', '', '', '', '------------'],
      side: ['', '', '', '          c ', '          c '],
    },
  },

  'summer dress': {
    colours: [
      ['yellow', 'white', 'red'],
      ['pink', 'white', 'purple'],
      ['teal', 'cream', 'woodPale'],
      ['red', 'white', 'navy'],
    ],
    torso: 'a',
    sleeves: [['a', 0.15]],
    shoes: 'c',
    footwear: 'slim',
    skirt: {
      round: [['a', '=16,51 9.6,51 5.4,54.6 3.8,58.6 5.4,60.4 16,60.4']],
      side: [['a', '10,51 21.4,51 24.4,54.6 25.4,58.4 23,60 16,60 8,60 5.6,58.4 6.6,54.6']],
    },
    dots: 'b',
    marks: {
      front: ['', '   SSSSSS   ', '    SSSS    ', '', '', '', ' cccccccccc ', ''],
      back: ['', '   SSSSSS   ', '', '', '', '', ' cccccccccc ', ''],
      side: ['', '', '', '', '', '', ' cccccccccc ', ''],
    },
  },

  'striped top and pleated skirt': {
    colours: [
      ['white', 'navy', 'red', 'woodDark'],
      ['cream', 'green', 'woodDark', 'brick'],
      ['white', 'pink', 'steel', 'black'],
      ['yellow', 'white', 'denim', 'white'],
      ['lavender', 'white', 'navy', 'black'],
    ],
    torso: 'a',
    sleeves: [['a', 0.7]],
    stripes: 'aab',
    shoes: 'd',
    footwear: 'slim',
    skirt: {
      round: [['c', '=16,52.4 9.4,52.4! 3.4,57! 6,58.6! 16,59']],
      side: [['c', '9.6,52.4! 21.6,52.4! 25.6,57! 16,58.6 5.4,57!']],
    },
    pleats: true,
  },

  'denim jacket': {
    colours: [
      ['blue', 'white', 'black', 'red'],
      ['black', 'red', 'blue', 'white'],
      ['brick', 'cream', 'navy', 'woodDark'],
      ['green', 'white', 'khaki', 'wood'],
    ],
    torso: 'a',
    sleeves: [['a', 0.75]],
    legs: [
      ['c', 1],
      ['c', 1, 3, 0.45],
    ],
    shoes: 'd',
    collar: {
      front: [
        ['a', '8,44! 11,44! 14,46! 14,49! 9,48!'],
        ['a', '24,44! 21,44! 18,46! 18,49! 23,48!'],
      ],
      back: [['a', '=16,44.4 8,44! 10,47.4 16,48']],
      side: [['a', '9,43.6! 18,44.4! 23,48.4! 11,47.6!']],
    },
    marks: {
      front: [
        '',
        '   bbbbbb   ',
        '   AbbbbA   ',
        '   AbbbbA   ',
        ' AAAbbbbAAA ',
        '   AbbbbA   ',
        '   AbbbbA   ',
        '   AbbbbA   ',
        '   AbbbbA   ',
        '   AAbbAA   ',
      ],
      back: ['', '', '', '', ' AAAAAAAAAA ', '   A    A   ', '   A    A   ', '   A    A   ', '   A    A   ', ''],
      side: ['', '', '         bb ', '         Abb', '         Abb', '         Abb', '         Abb', '         Abb'],
    },
  },

  'tee and shorts': {
    colours: [
      ['white', 'denim', 'red', 'wood'],
      ['yellow', 'teal', 'orange', 'woodPale'],
      ['sky', 'cream', 'yellow', 'wood'],
      ['rose', 'white', 'cream', 'woodDark'],
      ['leaf', 'khaki', 'white', 'woodDark'],
    ],
    torso: 'a',
    cut: { side: '10,47 20,47 23.4,54! 7.6,54!' },
    sleeves: [['a', 0.45, 3]],
    legs: [
      ['', 1],
      ['b', 0.6, 2],
    ],
    shoes: 'd',
    footwear: 'slim',
    marks: {
      front: [
        '',
        '    SSSS    ',
        '',
        '',
        '   cc  cc   ',
        '   cccccc   ',
        '    cccc    ',
        '     cc     ',
        ' bbbbbbbbbb ',
        ' bbbbBBbbbb ',
      ],
      back: ['', '', '', '', '', '', '', '', ' bbbbbbbbbb ', ' bbbbbbbbbb '],
      side: ['', '', '', '', '', '', '', '', 'bbbbbbbbbbbb', 'bbbbbbbbbbbb'],
    },
  },

  'patterned jumper and scarf': {
    colours: [
      ['red', 'white', 'green', 'asphalt', 'wood'],
      ['navy', 'cream', 'orange', 'khaki', 'woodDark'],
      ['cream', 'brick', 'teal', 'navy', 'wood'],
      ['green', 'cream', 'red', 'woodDark', 'black'],
    ],
    torso: 'a',
    sleeves: [
      ['b', 0.75],
      ['a', 0.6, 2],
    ],
    legs: [['d', 1]],
    shoes: 'e',
    collar: {
      front: [
        ['c', '22,44! 27,45 31,48.6! 28.6,51.6! 26,48.6 22,48!'],
        ['c', '18,47! 21.4,47! 21.6,54! 18.4,54.6!'],
        ['c', '=16,43 9.4,43.4 8,46 9.4,49 16,49.6'],
      ],
      back: [
        ['c', '10,44! 5,45 1,48.6! 3.4,51.6! 6,48.6 10,48!'],
        ['c', '=16,43 9.4,43.4 8,46 9.4,49 16,49.6'],
      ],
      side: [
        ['c', '11,44! 6,45 1,48.6! 3.6,52! 7,49 11,48!'],
        ['c', '10.4,43 19.4,43 21.4,46 19.4,49.4 11,49.4 8.8,46.4'],
      ],
    },
    marks: {
      front: ['', '', '', '', ' b b b b b b', '  b b b b b ', ' b b b b b b', '', ' bbbbbbbbbb ', ''],
      back: ['', '', '', '', ' b b b b b b', '  b b b b b ', ' b b b b b b', '', ' bbbbbbbbbb ', ''],
      side: ['', '', '', '', 'b b b b b b ', ' b b b b b b', 'b b b b b b ', '', 'bbbbbbbbbbbb', ''],
    },
  },

  'biker jacket': {
    colours: [
      ['black', 'red', 'denim', 'steel'],
      ['woodDark', 'cream', 'navy', 'yellow'],
      ['brick', 'black', 'asphalt', 'steel'],
      ['white', 'magenta', 'black', 'steel'],
    ],
    torso: 'a',
    cut: { round: '=16,46! 8,46 5.4,48! 6,52! 16,52!', side: '9,45.6 21,46 23.4,49 21,54 10,54 7.4,49' },
    sleeves: [
      ['d', 0.8],
      ['a', 0.72],
      ['a', 0.3, 2],
    ],
    legs: [['c', 1]],
    shoes: 'a',
    footwear: 'stout',
    collar: {
      front: [
        ['a', '10,44.4! 14.4,45.6! 13.8,50.6! 9.4,48.4!'],
        ['a', '22,44.4! 17.6,45.6! 19.4,50! 22.6,48.4!'],
      ],
      back: [['a', '=16,43.8 10.6,44 9.6,47 16,48.4']],
      side: [['a', '10.6,43.8! 18.4,44! 20.6,48! 10.6,48.4!']],
    },
    marks: {
      front: [
        '',
        '    bbbb    ',
        '    bbbb    ',
        '    bbbd    ',
        '    bbd     ',
        '    bdA     ',
        '    dA      ',
        '   dA   dd  ',
        ' AAdAAAAAAA ',
        ' ccbbbbbbcc ',
      ],
      back: ['', '', '', '', '', '', '', '', ' AAAAAAAAAA ', ' cccccccccc '],
      side: ['', '', '', '', '', '', '', '', 'AAAAAAAAAAAA', 'cccccccccccc'],
    },
  },

  'cardigan and pencil skirt': {
    colours: [
      ['rose', 'white', 'asphalt', 'black', 'cream'],
      ['mint', 'cream', 'navy', 'woodDark', 'white'],
      ['yellow', 'white', 'brick', 'wood', 'cream'],
      ['greyViolet', 'white', 'black', 'red', 'steel'],
    ],
    torso: 'a',
    sleeves: [['a', 0.75]],
    legs: [['', 1]],
    shoes: 'd',
    footwear: 'slim',
    skirt: {
      round: [['c', '=16,53 9.4,53 8.6,56 9,60.4! 16,60.4']],
      side: [['c', '10,53 21.6,53 21.4,56 19.6,60! 11.6,60! 9.6,56']],
    },
    gear: {
      round: [
        [
          [2, 52],
          ['......DD', '.....DD.', '....DD..', '...DD...', '.DDDDD..', 'DcccccD.', 'DDDeDDD.', 'DcccccD.', '.DDDDD..'],
        ],
      ],
      side: [
        [
          [20, 50],
          ['.DD....', '..DD...', '...DD..', '.DDDDD.', 'DcccccD', 'DDDeDDD', 'DcccccD', '.DDDDD.'],
        ],
      ],
    },
    marks: {
      front: [
        '            ',
        '   bbSSbb   ',
        '   AbbbbA   ',
        '   AbbbbA   ',
        '   eAbbAe   ',
        '    AbbA    ',
        '    eAAe    ',
        '     A      ',
        '     e      ',
        '',
        '',
        '',
        '',
        'CCCCCCCCCCCC',
      ],
      back: ['', '', '', '', '', '', '', '', '', '', '', '     C      ', '     C      ', 'CCCCCCCCCCCC'],
      side: ['', '', '', '', '', '', '', '', '', '', '', '', '', 'CCCCCCCCCCCC'],
    },
  },

  'trench coat': {
    colours: [
      ['beige', 'woodDark', 'asphalt', 'black', 'white'],
      ['navy', 'black', 'stone', 'woodDark', 'cream'],
      ['khaki', 'wood', 'woodDark', 'brick', 'cream'],
      ['red', 'black', 'black', 'black', 'white'],
      ['stone', 'asphalt', 'navy', 'black', 'white'],
    ],
    torso: 'a',
    cut: { round: '=16,46! 6.4,47.4! 6,52! 16,52!' },
    sleeves: [
      ['a', 0.8, 1],
      ['b', 0.68, 1],
      ['a', 0.58, 1],
    ],
    legs: [['c', 1]],
    shoes: 'd',
    skirt: {
      round: [['a', '=16,52 9.4,52 8,56 6,61! 16,61']],
      side: [['a', '10,52 21,52 22.4,56 23.4,60! 7,60! 8.6,56']],
    },
    collar: {
      front: [
        ['a', '7,42! 10,42! 14.6,46.4! 14,51! 9,48!'],
        ['a', '25,42! 22,42! 17.4,46.4! 18,51! 23,48!'],
      ],
      back: [['a', '=16,42.6 8,42! 9.6,47 8.6,50.4! 16,51']],
      side: [['a', '7.6,42! 11,42! 18.6,44.4! 22,48.6! 7,51! 9.4,46.6!']],
    },
    marks: {
      front: [
        '',
        '    eeee    ',
        '     ee     ',
        '     AA     ',
        '     A      ',
        '   B A B    ',
        '     A      ',
        'bbbbbbbbbbbb',
        'BBBBBbbBBBBB',
        '     A      ',
        '   B A B    ',
        '     A      ',
        '     A      ',
        '     A      ',
        '     A      ',
      ],
      back: [
        '',
        '',
        '',
        '',
        '',
        '',
        '',
        'bbbbbbbbbbbb',
        'BBBBBBBBBBBB',
        '',
        '',
        '     A      ',
        '     A      ',
        '     A      ',
      ],
      side: ['', '', '', '', '', '', '', 'bbbbbbbbbbbb', 'BBBBBBBBBBBB'],
    },
  },

  poncho: {
    colours: [
      ['brick', 'cream', 'teal', 'denim', 'woodDark'],
      ['purple', 'yellow', 'pink', 'asphalt', 'black'],
      ['green', 'cream', 'orange', 'wood', 'woodDark'],
      ['cream', 'navy', 'red', 'navy', 'wood'],
    ],
    torso: 'a',
    sleeves: [['a', 0.5]],
    legs: [['d', 1]],
    shoes: 'e',
    collar: {
      round: [
        ['a', '=16,44.4 11,44.6 6.6,48 1.6,54.6! 9,56 16,59.6!'],
        ['b', '=16,52.4 10.4,51.6 5,50.2! 3.2,52.6! 10.4,54.2 16,55.4'],
        ['c', '=16,49.6 11.6,48.6 7.6,47! 6,48.8! 11.2,50.6 16,51.6'],
        ['a', '=16,43.4 12,43.6 11.4,46 16,47.4'],
      ],
      side: [
        ['a', '11.4,44.4 19,44.6 23,49 26.4,56! 16,56.6 4.6,56! 8,49'],
        ['b', '6.8,51! 15.6,52.4 24.2,51! 25.2,53.4! 15.8,54.8 5.8,53.4!'],
        ['c', '8.6,47.8! 15.6,49.6 22,47.8! 23.4,49.8! 15.6,51.6 7.6,49.8!'],
        ['a', '11,43.4 18.6,43.4 19.4,46 15,47.2 10.6,46'],
      ],
    },
  },
}
