/*
 * Describes the hats as data: colour versions, the body part, and a list of parts for each of the
 * front, back and side views, with larger drawings for a close-up on some. Pieces that several
 * views share are constants above the table, so changing one changes each view that uses it. A
 * part's letter picks its colour by position in the version, so d in Dino_Snapback is yellow, pink
 * or yellow. Paths that start with an equals sign give only a half outline, which begins and ends
 * at x = 16. Those without it give the whole outline, as the side views mostly need.
 */
import type { Accessory, Part } from '../../accessories'
import { withMirror } from '../../stamp'

/**
 * Makes seven upright seams, three columns apart from 6 to 24, as strings of three points: top,
 * middle and bottom. The middle is the plain average and may be a fraction, so ribbed(22, 31)
 * starts with '6,22 6,26.5 6,31'. The beanie passes the same range for its brim in all three
 * views, because the brim's points lie between 23.4 and 31 in all of them. If a brim is moved
 * outside 22 to 31, the ribs will no longer span it.
 */
const ribbed = (top: number, bottom: number) =>
  [6, 9, 12, 15, 18, 21, 24].map((x) => `${x},${top} ${x},${(top + bottom) / 2} ${x},${bottom}`)
/**
 * Three folds in the puffed part of the chef's hat, used in all three views. The outer two bend
 * outwards by one column halfway down, from 10 to 9 and from 21 to 22, and mirror each other:
 * their columns add up to 31 at each point. They stop at row 18, just above the band, whose
 * highest point is 18.4 in the side view, so lowering the folds would run them into the band.
 */
const pleats = ['10,8 9,13 10,18', '16,8 16,13 16,18', '21,8 22,13 21,18']

/** The part of a cap that covers the head. */
const crown = {
  front: '=16,10.4 10.6,10.8 6.2,13.2 3.8,17 3.2,22.4 3.4,27.4 16,27.4',
  back: '=16,10.4 10.6,10.8 6.2,13.2 3.8,17 3.2,22.4 3.4,28.4 16,29',
  side: '15,10.4 9.8,11 5.8,13.6 3.6,17.4 3,23 3.2,28.4! 14,28 26.6,26.4! 27.4,20.4 26.2,15 21.4,11.4',
}
/**
 * The seams between the panels of the snapback, for its front and back views; the side view has
 * its own, since the panels spread differently there. The first runs straight down the middle, and
 * the other two fan out from columns 11 and 20 at row 12 to 7 and 24 at row 25. They start just
 * below the top of the crown, at 10.4.
 */
const panels = ['16,11 16,16 16,25', '11,12 8,17 7,25', '20,12 23,17 24,25']
/**
 * The policeman's sunglasses from the front. Nine letters a row become eighteen, and six rows
 * placed at column 7 and row 33 cover columns 7 to 24 and rows 33 to 38, which is where the hair
 * styles expect the face and eyes. The gleam, e, is mirrored too, so the second row has it at
 * columns 9 and 10 and again at 21 and 22. The part is in the front list for all versions; whether
 * glass shows is decided by the third and fifth colours, which are 'none' in the first three.
 */
const sunglasses = withMirror(['ccccccccc', '.ceeccccc', '.ceccccc.', '.ccccccc.', '.ccccccc.', '..ccccc..'])

/** The bow that ties up the deerstalker's flaps. */
const bow: Part = { pixels: withMirror(['BB..', 'BbBB', 'BbbB', '.BB.']), at: [12, 7] }

/**
 * The deerstalker's two side flaps, shared by its front and back views. They are written out as
 * two whole outlines because they don't meet: their inner points at the top are 14.6 and 17.4,
 * whereas a half outline would join at 16. The second is the first with each x taken from 32, so
 * 2.2 becomes 29.8, and the y values are the same. A change to one has to be made to the other in
 * the same way, or the hat becomes lopsided.
 */
const flaps: Part[] = [
  { shape: ['a', '14.6,9 9,9.6 4.6,12.6 2.4,18 2.2,25.6! 6.6,24! 7.6,18 10.6,13.6'] },
  { shape: ['a', '17.4,9 23,9.6 27.4,12.6 29.6,18 29.8,25.6! 25.4,24! 24.4,18 21.4,13.6'] },
]

/**
 * Six by six pixels in the third colour, which is white in all versions of the cone, with an
 * outline of capitals. Placed at column 13 and row 2, it covers rows 2 to 7 and so hides the
 * cone's tip at 3.6. The close-up has its own, larger drawing, which doesn't follow changes made
 * here.
 */
const pompom = ['..CC..', '.CccC.', 'CccccC', 'CccccC', '.CccC.', '..CC..']
/**
 * One list serves the front, back and side, because a cone looks alike from all round. The six
 * dots are two by two pixels, spread unevenly over rows 10 to 19, and are not mirrored, so they
 * sit in the same places in each view. The band shares the dots' second colour, and its points
 * start at 18.6 at the sides but at 21 in the middle, which leaves room for the lowest dot at
 * columns 19 and 20.
 */
const cone: Part[] = [
  { shape: ['a', '=16,3.6! 8,20! 11.6,21.8 16,22.4'] },
  {
    pixels: [
      '.....bb...',
      '.....bb...',
      '..........',
      '..bb......',
      '..bb...bb.',
      '.......bb.',
      '....bb....',
      'bb..bb....',
      'bb......bb',
      '........bb',
    ],
    at: [11, 10],
  },
  {
    shape: ['b', '=16,21 11.6,20.4 8.4,18.6 6.8,20.6 8,23 11.6,24.2 16,24.8'],
    seams: ['11,21 11,23', '16,22 16,24', '20,21 20,23'],
  },
  { pixels: pompom, at: [13, 2] },
]

/** All hats except the party cone cover rows 12 to 24 in columns 4-27, because that is where hair can be. */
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
    closeUp: [
      {
        pixels: withMirror(['.....c', '.....c', '....cc', 'cccccc', '.ccccc', '..cccc', '..cccc', '.cccc.', '.cc...']),
        at: [26, 18],
      },
      { pixels: ['.bbbb.', 'bbbbbb'], at: [29, 10] },
    ],
    front: [
      { shape: ['a', crown.front], seams: panels },
      { shape: ['b', '=16,23.4 9,23.8 3.8,25 1.8,27.8 3,30! 9,28.8 16,28.4'] },
      { pixels: withMirror(['...c', '...c', 'cccc', '.ccc', '..cc', '.cc.']), at: [12, 15] },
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
    closeUp: [
      {
        pixels: withMirror([
          '..cccc......',
          '.cccccc.....',
          'cccceeec....',
          'ccceceec....',
          'ccceeeec....',
          'cccceeec....',
          '.cccccc.....',
          '..cccc......',
          '.........BB.',
          '.........BB.',
        ]),
        at: [20, 17],
      },
      { pixels: withMirror(['.cccc..cccc..cccc.', '.cccc..cccc..cccc.', '..cc....cc....cc..']), at: [14, 36] },
    ],
    front: [
      { shape: ['d', '=16,3.6! 11.6,12! 16,13'] },
      { shape: ['a', crown.front] },
      { shape: ['b', '=16,23.4 9,23.8 3.8,25 1.8,27.8 3,30! 9,28.8 16,28.4'] },
      { pixels: ['.ccc.', 'ccccc', 'cceec', 'cceec', '.ccc.'], at: [7, 15] },
      { pixels: ['.ccc.', 'ccccc', 'ceecc', 'ceecc', '.ccc.'], at: [20, 15] },
      { pixels: ['B....B'], at: [13, 21] },
      { pixels: withMirror(['ccc.ccc.ccc.', '.c...c...c..']), at: [4, 29] },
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
    colours: [
      ['none', 'none'],
      ['black', 'steel'],
    ].flatMap(([glass = '', gleam = '']) => [
      ['slate', 'black', glass, 'gold', gleam],
      ['blue', 'navy', glass, 'gold', gleam],
      ['purple', 'black', glass, 'gold', gleam],
    ]),
    on: 'head',
    closeUp: [
      { pixels: withMirror(['...d', '.ddd', 'dddd', 'dddD', 'dddD', 'dddd', '.ddd', '..dd', '...d']), at: [28, 15] },
      {
        pixels: withMirror([
          '..cccccccccccc..',
          'cccccccccccccccc',
          'ccccceeccccccccc',
          '...ceecccccccc..',
          '...ceccccccccc..',
          '...ccccccccccc..',
          '...ccccccccccc..',
          '...ccccccccccc..',
          '....ccccccccc...',
          '.....ccccccc....',
        ]),
        at: [16, 42],
      },
    ],
    front: [
      { shape: ['a', '=16,8.6 9,9 2.4,11.4 0.8,14.4 2.6,17.8 5,20.6 16,21'], shine: ['5,13 9,11 14,11'] },
      { shape: ['b', '=16,19.6 5,19.6! 3.6,26! 16,26.4'] },
      { shape: ['b', '=16,24.4 9,24.4 4,25! 5,28.6 10,30 16,30.4'], shine: ['8,27 12,28 16,28'] },
      { pixels: withMirror(['..d', 'ddd', 'ddD', '.dd', '..d']), at: [13, 14] },
      { pixels: sunglasses, at: [7, 33] },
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
        pixels: ['.....ccccc.', 'ccccccccccc', '.....ceecc.', '.....ceccc.', '.....ccccc.', '......ccc..'],
        at: [14, 33],
      },
    ],
  },

  Detective_Hat: {
    colours: [
      ['copper', 'woodDark'],
      ['auburn', 'woodDark'],
      ['khaki', 'woodDark'],
    ],
    on: 'head',
    closeUp: [
      {
        pixels: withMirror(['.BBB...', 'BbbbB..', 'BbbbbBB', 'BbbbbBb', '.BBBBBB', '...BbB.', '...BB..']),
        at: [25, 6],
      },
    ],
    front: [
      { shape: ['a', '=16,9.4 10.4,10 6,12.8 3.8,17 3.2,22 3.4,26.4 16,26.4'], tweed: true },
      ...flaps,
      { shape: ['a', '=16,23 9,23.4 5,25 3.4,28.4! 10,30 16,30.6'], shine: ['8,26 12,25 16,25'] },
      bow,
    ],
    back: [
      { shape: ['a', '=16,9.4 10.4,10 6,12.8 3.8,17 3.2,22 3.4,27 16,27.4'], tweed: true },
      ...flaps,
      { shape: ['a', '=16,24.4 9,24.8 5,26.4 4.6,30! 10,31.4 16,32'] },
      bow,
    ],
    side: [
      { shape: ['a', '15,9.4 9.8,10 5.8,13 3.6,17.4 3,26.4! 27,25.4! 27.6,19.6 26,14.4 21.4,10.6'], tweed: true },
      { shape: ['a', '15,9.6 9.6,11 8,16 10,22! 14.6,24 19.6,22! 21.4,16 20.4,11'] },
      { shape: ['a', '21,24! 27,22.6! 31,26 31,29! 26,28.4 21,27.4!'] },
      { shape: ['a', '8.4,25! 3.4,23.4! 0.4,28 1,31.4! 5,30.4 9,28.4!'] },
      bow,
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
    closeUp: [
      {
        pixels: [
          '.......bb......',
          '......bbbb.....',
          '.......bb......',
          '...............',
          '..bb...........',
          '.bbbb.....bb...',
          '..bb.....bbbb..',
          '..........bb...',
          '.....bb........',
          '....bbbb.......',
          '.....bb........',
        ],
        at: [25, 14],
      },
      { pixels: withMirror(['..CC', '.Ccc', 'Cccc', 'Cccc', 'Cccc', '.Ccc', '..CC']), at: [28, 1] },
    ],
    front: cone,
    back: cone,
    side: cone,
  },
}
