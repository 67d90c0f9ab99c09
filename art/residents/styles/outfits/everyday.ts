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
      front: [['a', '=16,43.6 10,43.6 8.4,46 9.6,49 13,50.4 16,51.4!']],
      back: [['a', '=16,43.6 10,43.6 8.4,46 9,49.6 12,52.4 16,53']],
      side: [['a', '17.6,43.6 11,43.6 8,46.4 8.4,50 11.4,51 15.4,49.6 20.4,47.4!']],
    },
    marks: {
      front: ['', '', '', '', '', '', '    c  c    ', '    cAAc    ', '   A    A   ', '   A    A   '],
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
    skirt: {
      front: [['a', '=16,51 9.6,51 8.6,55 6.6,59.4! 11,60 16,60']],
      back: [['a', '=16,51 9.6,51 8.6,55 6.6,59.4! 11,60 16,60']],
      side: [['a', '10,51 21.4,51 22,55 23.4,59.4! 16,60 7.8,59.4! 9,55']],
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
    skirt: {
      front: [['c', '=16,52.4 9.4,52.4 8.4,55 7,58.4! 11,59 16,59']],
      back: [['c', '=16,52.4 9.4,52.4 8.4,55 7,58.4! 11,59 16,59']],
      side: [['c', '9.6,52.4 21.6,52.4 22,55 23,58.4! 16,59 8,58.4! 9,55']],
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
    legs: [['c', 1]],
    shoes: 'd',
    collar: {
      front: [
        ['a', '11,44.6! 14,46! 13.6,49! 10,48!'],
        ['a', '21,44.6! 18,46! 18.4,49! 22,48!'],
      ],
      back: [['a', '=16,44.4 11,44.6 10,47 16,48']],
      side: [['a', '11,44.4! 18,44.4! 20,47.4! 11,47.6!']],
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
    sleeves: [['a', 0.4, 1]],
    legs: [
      ['', 1],
      ['b', 0.55, 1],
    ],
    shoes: 'd',
    marks: {
      front: [
        '',
        '    SSSS    ',
        '',
        '',
        '    cccc    ',
        '   cc++cc   ',
        '   cccccc   ',
        '    cccc    ',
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
      ['b', 0.75, 1],
      ['a', 0.6, 1],
    ],
    legs: [['d', 1]],
    shoes: 'e',
    collar: {
      front: [
        ['c', '18,47! 21.4,47! 21.6,54! 18.4,54.6!'],
        ['c', '=16,43 9.4,43.4 8,46 9.4,49 16,49.6'],
      ],
      back: [['c', '=16,43 9.4,43.4 8,46 9.4,49 16,49.6']],
      side: [
        ['c', '9.6,47! 12.4,48! 11.4,55! 8.4,54!'],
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
    sleeves: [
      ['d', 0.8],
      ['a', 0.72, 1],
    ],
    legs: [['c', 1]],
    shoes: 'a',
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
    skirt: {
      front: [['c', '=16,53 9.4,53 8.6,56 9,60.4! 16,60.4']],
      back: [['c', '=16,53 9.4,53 8.6,56 9,60.4! 16,60.4']],
      side: [['c', '10,53 21.6,53 21.8,56 21,60.4! 10.6,60.4! 9.6,56']],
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
    sleeves: [
      ['a', 0.8, 1],
      ['b', 0.68, 1],
      ['a', 0.58, 1],
    ],
    legs: [['c', 1]],
    shoes: 'd',
    skirt: {
      front: [['a', '=16,52 9.4,52 8.4,56 7.2,61! 16,61']],
      back: [['a', '=16,52 9.4,52 8.4,56 7.2,61! 16,61']],
      side: [['a', '9.6,52 21.6,52 22.4,56 23.4,61! 8.2,61! 9,56']],
    },
    collar: {
      front: [
        ['a', '10,44! 14.6,46.4! 14,51! 9,48.6!'],
        ['a', '22,44! 17.4,46.4! 18,51! 23,48.6!'],
      ],
      back: [['a', '=16,43.6 10,43.8 8.8,47 10,49.4 16,50']],
      side: [['a', '10,43.6! 18.6,43.8! 21,48.6! 9.8,49.4!']],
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
      front: [
        ['a', '=16,44.4 11,44.6 7.6,48 4.6,54! 9.6,56 16,58.6!'],
        ['b', '=16,52.4 10.4,51 6.4,49.8! 5.6,51.8! 10.4,53.6 16,55'],
        ['c', '=16,49.6 11.6,48.6 8.2,47! 7,48.8! 11.2,50.6 16,51.6'],
        ['a', '=16,43.4 12,43.6 11.4,46 16,47.4'],
      ],
      back: [
        ['a', '=16,44.4 11,44.6 7.6,48 4.6,54! 9.6,56 16,58.6!'],
        ['b', '=16,52.4 10.4,51 6.4,49.8! 5.6,51.8! 10.4,53.6 16,55'],
        ['c', '=16,49.6 11.6,48.6 8.2,47! 7,48.8! 11.2,50.6 16,51.6'],
        ['a', '=16,43.4 12,43.6 11.4,46 16,47'],
      ],
      side: [
        ['a', '11.4,44.4 19,44.6 22.6,49 24,55.4! 16,58! 6.6,55.4! 8,49'],
        ['b', '7.4,51! 15.6,53 23.2,51! 23.8,53! 15.8,55.2 6.8,53!'],
        ['c', '8.6,47.8! 15.6,49.6 22,47.8! 22.8,49.8! 15.6,51.6 7.8,49.8!'],
        ['a', '11,43.4 18.6,43.4 19.4,46 15,47.2 10.6,46'],
      ],
    },
  },
}
