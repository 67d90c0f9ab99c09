import type { Accessory } from '../../accessories'

const ribbed = (top: number, bottom: number) =>
  [6, 9, 12, 15, 18, 21, 24].map((x) => `${x},${top} ${x},${(top + bottom) / 2} ${x},${bottom}`)
const pleats = ['10,8 9,13 10,18', '16,8 16,13 16,18', '21,8 22,13 21,18']

/** A cap's crown, from all sides. */
const crown = {
  portrait: '=16,0.4 8.6,0.6 4.4,1.8 3,5.4 2.6,15.4 16,15.4',
  front: '=16,10.4 10.6,10.8 6.2,13.2 3.8,17 3.2,22.4 3.4,27.4 16,27.4',
  back: '=16,10.4 10.6,10.8 6.2,13.2 3.8,17 3.2,22.4 3.4,28.4 16,29',
  side: '15,10.4 9.8,11 5.8,13.6 3.6,17.4 3,23 3.2,28.4! 14,28 26.6,26.4! 27,20.4 25.4,15.4 21,11.6',
}
const panels = ['16,11 16,16 16,25', '11,12 8,17 7,25', '20,12 23,17 24,25']
const sunglasses = [
  '.ccccc...ccccc.',
  'ccccccccccccccc',
  '.cCCcc...cCCcc.',
  '.cCccc...cCccc.',
  '.ccccc...ccccc.',
  '..ccc.....ccc..',
]

/** Hats cover rows 12 to 24 in columns 4-27: no hair style rises above that. */
export const HATS: Record<string, Accessory> = {
  Snapback: {
    colours: [
      ['red', 'navy', 'white'],
      ['sky', 'navy', 'white'],
      ['leaf', 'woodDark', 'cream'],
      ['silver', 'asphalt', 'white'],
      ['pink', 'white', 'magenta'],
      ['khaki', 'woodDark', 'cream'],
    ],
    on: 'head',
    portrait: [
      { shape: ['a', crown.portrait], seams: ['16,1 16,6 16,12', '11,2 8,6 7,12', '20,2 23,6 24,12'] },
      { shape: ['b', '=16,12 9,12.4 3.6,13.8 1.4,16.2 3,18! 9,17 16,16.6'] },
      { pixels: ['.ccc.', 'cCCCc', 'cCcCc', 'cCCCc', '.ccc.'], at: [13, 5] },
    ],
    front: [
      { shape: ['a', crown.front], seams: panels },
      { shape: ['b', '=16,23.4 9,23.8 3.8,25 1.8,27.8 3,30! 9,28.8 16,28.4'] },
      { pixels: ['.cccc.', 'cCCCCc', 'cC..Cc', 'cCCCCc', '.cccc.'], at: [13, 16] },
      { pixels: ['bb'], at: [15, 10] },
    ],
    back: [
      { shape: ['a', crown.back], seams: panels },
      { shape: ['', '=16,24.4 13,24.6 11.4,27.4 11.4,30 16,30'] },
      { pixels: ['bbbbbbbb'], at: [12, 28] },
      { pixels: ['bb'], at: [15, 10] },
    ],
    side: [
      { shape: ['a', crown.side], seams: ['15,11 13,17 13,27', '17,11 21,16 22,25'] },
      { shape: ['b', '20.4,24! 26.6,23.4! 31.4,25.4 31.8,27.4! 26,28.4 20,28!'] },
      { pixels: ['bb'], at: [14, 10] },
    ],
  },

  Dino_Snapback: {
    colours: [
      ['leaf', 'green', 'white', 'yellow', 'black'],
      ['sky', 'blue', 'white', 'pink', 'black'],
      ['orange', 'brick', 'white', 'yellow', 'black'],
    ],
    on: 'head',
    portrait: [
      { shape: ['d', '=16,0! 13,3.4! 16,4'] },
      { shape: ['a', crown.portrait] },
      { shape: ['b', '=16,12 9,12.4 3.6,13.8 1.4,16.2 3,18! 9,17 16,16.6'] },
      { pixels: ['.ccc.', 'cceec', 'cceec', '.ccc.'], at: [7, 5] },
      { pixels: ['.ccc.', 'ceecc', 'ceecc', '.ccc.'], at: [20, 5] },
      { pixels: ['B..B'], at: [14, 10] },
      { pixels: ['cc..cc..cc..cc..cc..cc', '.c...c...c..c...c...c.'], at: [5, 17] },
    ],
    front: [
      { shape: ['d', '=16,6! 12.6,12! 16,13'] },
      { shape: ['a', crown.front] },
      { shape: ['b', '=16,23.4 9,23.8 3.8,25 1.8,27.8 3,30! 9,28.8 16,28.4'] },
      { pixels: ['.ccc.', 'ccccc', 'cceec', 'cceec', '.ccc.'], at: [7, 15] },
      { pixels: ['.ccc.', 'ccccc', 'ceecc', 'ceecc', '.ccc.'], at: [20, 15] },
      { pixels: ['B....B'], at: [13, 21] },
      { pixels: ['cc..cc..cc..cc..cc..cc', '.c...c...c..c...c...c.'], at: [5, 29] },
    ],
    back: [
      { shape: ['a', crown.back] },
      { shape: ['d', '=16,5.6! 12.4,11.6! 16,12.6'] },
      { shape: ['d', '=16,11.6! 12,18! 16,19'] },
      { shape: ['d', '=16,18! 12.4,24! 16,25'] },
    ],
    side: [
      { shape: ['d', '11,6! 16.4,11.4! 9.6,13!'] },
      { shape: ['d', '3.4,9.6! 10.6,12! 5.4,17!'] },
      { shape: ['d', '0.4,18! 5.6,16.6! 4.4,24.4!'] },
      { shape: ['a', crown.side] },
      { shape: ['b', '20.4,24! 26.6,23.4! 31.4,25.4 31.8,27.4! 26,28.4 20,28!'] },
      { pixels: ['.ccc.', 'ccccc', 'cceec', 'cceec', '.ccc.'], at: [18, 15] },
      { pixels: ['cc..cc..cc', '.c...c...c'], at: [21, 28] },
    ],
  },

  // The last three versions are the first three with sunglasses.
  Policeman_Hat: {
    colours: ['none', 'black'].flatMap((glasses) => [
      ['slate', 'black', glasses, 'gold'],
      ['blue', 'navy', glasses, 'gold'],
      ['purple', 'black', glasses, 'gold'],
    ]),
    on: 'head',
    portrait: [
      { shape: ['a', '=16,0.6 9,0.8 2,2.6 0.6,5 3,8 5,9.8 16,10'], shine: ['5,4 9,2 14,2'] },
      { shape: ['b', '=16,9 4.8,9! 3.2,14.4! 16,15'] },
      { shape: ['b', '=16,13 9,13 3.6,13.4! 5,16.6 10,18 16,18.2'], shine: ['8,15 12,16 16,16'] },
      { pixels: ['..d..', '.ddd.', 'ddDdd', '.ddd.', '..d..'], at: [14, 4] },
      { pixels: sunglasses, at: [9, 20] },
    ],
    front: [
      { shape: ['a', '=16,8.6 9,9 2.4,11.4 0.8,14.4 2.6,17.8 5,20.6 16,21'], shine: ['5,13 9,11 14,11'] },
      { shape: ['b', '=16,19.6 5,19.6! 3.6,26! 16,26.4'] },
      { shape: ['b', '=16,24.4 9,24.4 4,25! 5,28.6 10,30 16,30.4'], shine: ['8,27 12,28 16,28'] },
      { pixels: ['..d..', '.ddd.', 'ddDdd', '.ddd.', '..d..'], at: [14, 14] },
      { pixels: sunglasses, at: [8, 32] },
    ],
    back: [
      { shape: ['a', '=16,8.6 9,9 2.4,11.4 0.8,14.4 2.6,17.8 5,20.6 16,21'] },
      { shape: ['b', '=16,19.6 5,19.6! 3.6,27! 16,28'] },
    ],
    side: [
      { shape: ['a', '15,8.6 8,9.4 2,12 1,15 3,18.6 5,20.6 25,20.6 28.6,17.4 30.4,13.6 28,10.6 22,8.8'] },
      { shape: ['b', '4.6,19.6! 26,19! 26.6,25.6! 15,26.4 3.4,27!'] },
      { shape: ['b', '18,25! 26,23.6! 31,26.6 31.4,29! 25,28.6 18,28!'] },
      { pixels: ['.d', 'dd', 'dd', '.d'], at: [27, 14] },
      {
        pixels: ['.....ccccc.', 'ccccccccccc', '.....cCCcc.', '.....cCccc.', '.....ccccc.', '......ccc..'],
        at: [13, 32],
      },
    ],
  },

  Detective_Hat: {
    colours: [
      ['wood', 'woodDark', 'woodPale'],
      ['brick', 'woodDark', 'copper'],
      ['beige', 'wood', 'cream'],
    ],
    on: 'head',
    portrait: [
      { shape: ['a', crown.portrait], checks: 'b' },
      { shape: ['a', '=16,1.2 11.6,1.6 8,4 7,7.6 9,10.4! 13,8.8 16,5!'], checks: 'b' },
      { shape: ['a', '=16,12.4 9,12.8 5,14.6 4.6,17.4! 10,18.4 16,18.8'], checks: 'b' },
      { pixels: ['cc..cc', 'cCccCc', '..cc..'], at: [13, 1] },
    ],
    front: [
      { shape: ['a', '=16,9.4 10.4,10 6,12.8 3.8,17 3.2,22 3.4,26.4 16,26.4'], checks: 'b' },
      { shape: ['a', '=16,9.6 11.6,10 8.2,12.4 7,16.4 9,19.4! 13,17.6 16,13.4!'], checks: 'b' },
      { shape: ['a', '=16,23 9,23.4 5,25.4 4.6,28.4! 10,29.6 16,30'], checks: 'b' },
      { pixels: ['cc..cc', 'cCccCc', '..cc..', '.c..c.'], at: [13, 8] },
    ],
    back: [
      { shape: ['a', '=16,9.4 10.4,10 6,12.8 3.8,17 3.2,22 3.4,27 16,27.4'], checks: 'b' },
      { shape: ['a', '=16,9.6 11.6,10 8.2,12.4 7,16.4 9,19.4! 13,17.6 16,13.4!'], checks: 'b' },
      { shape: ['a', '=16,24.4 9,24.8 5,26.4 4.6,30! 10,31.4 16,32'], checks: 'b' },
      { pixels: ['cc..cc', 'cCccCc', '..cc..', '.c..c.'], at: [13, 8] },
    ],
    side: [
      { shape: ['a', '15,9.4 9.8,10 5.8,13 3.6,17.4 3,26.4! 27,25.4! 27,19.6 25,14.4 21,10.6'], checks: 'b' },
      { shape: ['a', '15,9.6 9.6,11 8,16 10,22! 14.6,24 19.6,22! 21.4,16 20.4,11'], checks: 'b' },
      { shape: ['a', '21,24! 27,22.6! 31,26 31,29! 26,28.4 21,27.4!'], checks: 'b' },
      { shape: ['a', '8.4,25! 3.4,23.4! 0.4,28 1,31.4! 5,30.4 9,28.4!'], checks: 'b' },
      { pixels: ['cc..cc', 'cCccCc', '..cc..', '.c..c.'], at: [12, 8] },
    ],
  },

  Beanie: {
    colours: [
      ['slate', 'white'],
      ['taupe', 'cream'],
      ['rose', 'white'],
      ['teal', 'yellow'],
      ['brick', 'cream'],
    ],
    on: 'head',
    portrait: [
      {
        shape: ['a', '=16,0.8 8.6,1 4.2,2.4 2.8,6 2.6,14.4 16,14.4'],
        seams: ['16,5 16,8 16,11', '11,2 9,6 8,11', '20,2 22,6 23,11'],
      },
      { shape: ['b', '=16,0 13,0.4 11.6,2.4 12.6,4.8 16,5.4'] },
      { shape: ['a', '=16,11.6 8,11.6 2.8,12.6 2.4,15 3.4,17 9,17 16,16.8'], seams: ribbed(11, 18) },
    ],
    front: [
      { shape: ['b', '=16,4.2 13,5 11.4,8 12.6,11.2 16,12.4'] },
      {
        shape: ['a', '=16,11 10.4,11.4 6,13.4 3.8,16.4 3.2,21 3.2,27 16,27'],
        seams: ['16,12 16,17 16,23', '11,13 9,17 8,23', '20,13 22,17 23,23'],
      },
      { shape: ['a', '=16,23.4 8,23.4 3,24.4 2.6,26.6 3.6,28.8 9,28.6 16,28.4'], seams: ribbed(22, 31) },
    ],
    back: [
      { shape: ['b', '=16,4.2 13,5 11.4,8 12.6,11.2 16,12.4'] },
      {
        shape: ['a', '=16,11 10.4,11.4 6,13.4 3.8,16.4 3.2,21 3.2,27 16,27'],
        seams: ['16,12 16,17 16,23', '11,13 9,17 8,23', '20,13 22,17 23,23'],
      },
      { shape: ['a', '=16,25.4 8,25 3,24.4 2.6,26.6 3.6,29 9,30.6 16,31'], seams: ribbed(22, 31) },
    ],
    side: [
      { shape: ['b', '=16,4.2 13,5 11.4,8 12.6,11.2 16,12.4'] },
      {
        shape: ['a', '15,11 9.6,11.6 5.4,14 3.2,18 2.6,27 27,27 27.4,21 26.4,15.4 22,12'],
        seams: ['16,12 16,17 16,23', '11,13 9,17 8,23', '20,13 22,17 23,23'],
      },
      { shape: ['a', '2.8,24.6! 27,23.4! 28,25.6 27.4,28! 3,29.4! 2,27'], seams: ribbed(22, 31) },
    ],
  },

  Chef: {
    colours: [['white'], ['beige'], ['stone']],
    on: 'head',
    front: [
      { shape: ['a', '=16,4 11.6,4.4 9,6 5,7 2.6,10.4 2.6,14 4.2,17.4 4,21 16,21'], seams: pleats },
      { shape: ['a', '=16,19.4 10,19.4 3.8,18.8! 4,25! 10,25.6 16,25.8'] },
    ],
    back: [
      { shape: ['a', '=16,4 11.6,4.4 9,6 5,7 2.6,10.4 2.6,14 4.2,17.4 4,21 16,21'], seams: pleats },
      { shape: ['a', '=16,19.4 10,19.4 3.8,18.8! 4,25! 10,26.6 16,27'] },
    ],
    side: [
      {
        shape: [
          'a',
          '14,4 10,4.6 7,6.4 3,7.6 1.2,11 1.8,14.6 3.6,18 3.4,21 27,21 27.2,17.4 29,13.6 28.6,9.6 25.4,6.4 22,5.6 18.6,4',
        ],
        seams: pleats,
      },
      { shape: ['a', '3.2,19! 27.2,18.4! 27,25! 3.4,26!'] },
    ],
  },

  Party_Cone: {
    colours: [
      ['red', 'yellow', 'white'],
      ['magenta', 'yellow', 'white'],
      ['blue', 'yellow', 'white'],
      ['sky', 'orangeRed', 'white'],
    ],
    on: 'head',
    portrait: [
      { shape: ['a', '=16,0.4! 9.4,9! 12,10.4 16,10.8'], dots: 'b' },
      { pixels: ['.c.cc.c.cc.c', 'cccccccccccc'], at: [10, 9] },
      { shape: ['c', '=16,0 14,0.4 13.4,2 14.4,3.4 16,3.8'] },
    ],
    front: [
      { shape: ['a', '=16,4! 14.6,5 8.4,18.6! 11.6,20.4 16,21'], dots: 'b' },
      { pixels: ['.c.cc.c.cc.c.c', 'cccccccccccccc', '.c.ccc.cc.cccc'], at: [9, 19] },
      { shape: ['c', '=16,1.4 13.4,2 12.4,4.4 13.8,6.8 16,7.4'] },
    ],
    back: [
      { shape: ['a', '=16,4! 14.6,5 8.4,18.6! 11.6,20.4 16,21'], dots: 'b' },
      { pixels: ['.c.cc.c.cc.c.c', 'cccccccccccccc', '.c.ccc.cc.cccc'], at: [9, 19] },
      { shape: ['c', '=16,1.4 13.4,2 12.4,4.4 13.8,6.8 16,7.4'] },
    ],
    side: [
      { shape: ['a', '13,4! 15,4.4 23.4,17.6! 20,20 14,21.4 9.4,20!'], dots: 'b' },
      { pixels: ['...........cc.', '.c.cc.cc.ccccc', 'cccccccccccc..', 'c.ccc.cc.c....'], at: [9, 17] },
      { shape: ['c', '13.4,1.4 10.8,2 9.8,4.4 11.2,6.8 13.4,7.4 16,6.6 17,4.4 16,2.2'] },
    ],
  },
}
