/*
 * Builds the drawing text for a set of dog cards from shared body parts and statements particular
 * to each breed. The parts are strings, or functions that put a colour into a string, and each
 * card joins them in painting order: tail, body, collar, head, then the face. Ears go before or
 * after the head depending on their kind. A breed that differs too much, such as the poodle with
 * its closed eyes, draws that part itself and keeps the rest.
 */
import type { Card } from '../card'

/**
 * Haunches come first, the torso covers their inner sides, and the front legs go over the bib. The
 * paws take the bib's colour unless a third one is given, so `body('sand', 'sand+0.8')` has paws
 * in 'sand+0.8'. Pass plain colours, as `both soft` is already put in front of one of them.
 */
const body = (fur: string, bib: string, paws = bib) => `
  both ${fur} oval 7.6 28 9 9.4; both ${paws} box 6.4 35 7 3 1.5
  ${fur} blob =20,17 13.6,19.6 12,27 13,35 20,36
  tint ${bib} blob =20,20 15,22 15.6,28 20,34!
  both soft ${paws} box 14.4 29 4.4 8 1.6; both ${paws} box 13.6 34.6 5.6 3.6 1.7
  both -1.5 line 0.5 15.6,36.6 15.6,37.8; both -1.5 line 0.5 17.2,36.6 17.2,37.8
  -2 box 19.2 31 1.6 4
`
/**
 * Goes before the head, which then covers the base of the ears.
 */
const pricked = (fur: string) => `
  both ${fur} blob 10,12! 9.6,5.6 11,2! 15,4.4 17.6,8!
  both cream=2.5 poly 11.4,9 11.6,4.6 15,7.6
`
/**
 * Goes after the head, unlike the pricked ears, because these flaps hang down over its sides.
 */
const hanging = (fur: string) => `both ${fur} blob 13,6.6! 8.6,7.4 5.4,13 5.4,19.6 8.6,21 11,17 11.4,11`
/**
 * Kept to a single statement that opens with the colour, so a card can put a word before it: `soft
 * ${head('steel-0.6')}` reads as `soft steel-0.6 blob ...`. A line break at the start or a second
 * statement would spoil that.
 */
const head = (fur: string) => `${fur} blob =20,5.6 13.6,6.8 10,11.6 9,17 12.6,21.4 20,23`
/**
 * Here the iris is a full colour with its tone, such as 'glass=4', and nothing is appended to it.
 * The glints are two separate boxes, so both stay towards the left of their eye.
 */
const eyes = (iris = 'woodDark=2') => `
  both black=1 oval 13.4 11.6 3.4 3.8; both ${iris} box 14.2 13.6 1.8 1.2
  white=5 box 14 12.4 1.2 1.2; white=5 box 24 12.4 1.2 1.2
`
/**
 * Goes just before the snout. It starts at y 19.6 and the muzzle reaches down to about 20.6, so
 * the muzzle hides its upper edge.
 */
const tongue = `pink box 18.2 19.6 3.6 4.4 1.8; pink=1.5 box 19.8 20 0.5 2.2`
const snout = (fur: string) => `
  soft ${fur} blob =20,14.6 16.6,15.4 14.8,18.4 16.6,20.6 20,20!
  black=2 blob =20,15.2 18,15.6 18.2,17 20,18; black=5 box 18.6 15.6 1.6 0.6
  both woodDark=1 bow 0.5 19.8,18 19.2,19.6 17,20.2 15.2,18.6
`
/**
 * Goes before the body. The tail starts at 30,33, inside the right haunch, which spans x 23.4 to
 * 32.4, so the haunch covers the blunt end.
 */
const wagging = (fur: string) => `${fur} bow 2.6 30,33 34,30 35.4,24.6`

/**
 * Markings have to fall between the part they lie on and whatever covers them. On the dalmatian
 * the patch at x 22.4 to 27.8 follows the head but precedes the eyes, so the right eye, x 23.2 to
 * 26.6, shows on top of it.
 */
export const DOGS: Record<string, Card> = {
  shiba: {
    backdrop: 'meadow',
    hue: 'glass',
    subject: `
      orange+0.4 oval 28.4 21.6 9 9.4; cream=3 bow 1.4 31,28.6 34.4,27.6 34.6,24.4 32.4,24.6
      ${body('orange+0.4', 'cream')}
      green poly 12,20 28,20 27,24 20,29.6 13,24; white=4 dots 16,24.4 20,26.6 23.6,24.4 18,25 22,25.6
      ${pricked('orange+0.4')}; soft ${head('orange+0.4')}
      tint cream blob =20,15 15,16 9.6,15.6 10,21 20,24
      both cream=4 oval 14.4 9.2 2.6 1.6
      ${eyes()}; ${tongue}; ${snout('cream')}
    `,
  },
  beagle: {
    backdrop: 'meadow',
    hue: 'blue',
    subject: `
      ${wagging('black+1')}; tint white box 33 22 5 5
      ${body('wood+0.6', 'white')}
      red box 13.4 21.4 13.2 3.6 1.6; yellow oval 18.4 24.4 3.2 3.2
      ${head('wood+1')}
      tint white blob =20,5 19,6 18.4,13 14,17.6 14,23 20,24
      ${hanging('wood-0.6')}; ${eyes()}
      cream+0.5 box 11 19.6 18 3; both soft cream+0.5 oval 8.4 18 3.8 3.4; both soft cream+0.5 oval 8.4 20.8 3.8 3.4
      ${snout('white')}
    `,
  },
  pug: {
    backdrop: 'parlour',
    hue: 'plasterBlue',
    subject: `
      sand oval 29.6 25 6 6; -1.5 bow 0.5 31,29.6 33.6,29 33.6,27 32.2,27.4
      ${body('sand', 'sand+0.8')}
      blue box 12.4 21.4 15.2 3.6 1.6
      sand blob =20,6 12.6,7 8.6,12 8,18 12,22.4 20,23.4
      both woodDark blob 14,6! 9,6 5.6,10 8,14! 11,10.6
      -1.3 bow 0.5 16,8.6 20,7.8 24,8.6; -1.3 bow 0.5 17,10.4 20,9.6 23,10.4
      both woodDark=4 oval 10.8 10.8 6.8 6.4
      both white=4 oval 12 11.6 4.6 4.6; both black=1 oval 12.8 11.8 3.6 3.8
      white=5 box 13.4 12.4 1.2 1.2; white=5 box 24.2 12.4 1.2 1.2
      ${tongue}; ${snout('woodDark+0.6')}
      hedge+1 oval 28.6 31 7.6 7.6; white=4 bow 0.5 30,32.4 32,34.6 31.4,37.6; white=4 bow 0.5 34,31.8 33.8,34 35.6,35.8
    `,
  },
  husky: {
    backdrop: 'peaks',
    hue: 'blue',
    subject: `
      steel blob 29,34! 35,32.6 37.6,26 34.6,20! 33,26 29,28!; tint white blob 35,19 39,24 36,31 35,26
      ${body('steel-0.4', 'white')}
      red box 22.6 23 4.4 9.6 0.6; white=4 box 22.6 27 4.4 1; white=4 box 22.6 29.6 4.4 1
      red box 11.6 20.4 16.8 5 2.4
      ${pricked('steel-0.6')}; soft ${head('steel-0.6')}
      both tint white+0.6 blob 20,16! 18,10.6 15,9 12.4,12 9.6,16 11,22 20,24!
      ${eyes('glass=4')}; ${tongue}; ${snout('white')}
    `,
  },
  dalmatian: {
    backdrop: 'meadow',
    hue: 'orange',
    subject: `
      ${wagging('white')}; ${body('white', 'white')}
      black=3 oval 9 30 2.6 2.4; black=3 oval 28 31 2.6 2.4; black=3 oval 14 26 2.2 2; black=3 oval 23 27.6 2.6 2.2
      black=3 oval 15.6 31.4 1.8 1.8; black=3 oval 22.4 32.4 1.6 1.6; black=3 oval 33.4 28 1.6 1.6
      navy+1 box 13.4 21.4 13.2 3.6 1.6
      ${head('white')}; ${hanging('black+0.6')}
      black=4 oval 22.4 10.4 5.4 5.8; black=3 oval 12 16.6 1.6 1.6
      ${eyes('wood=3')}; ${tongue}; ${snout('white')}
      red blob =20,1 14.6,2.4 11.6,8.4! 20,8.4; red-0.3 blob =20,7.4 12,7.6 7.6,10! 13,10.2 20,10.2
      yellow+0.5 poly =20,2.6 17.6,3.4 17.8,6.4 20,8; red=2 box 19.4 4.2 1.2 2
    `,
  },
  poodle: {
    backdrop: 'glory',
    hue: 'purple',
    subject: `
      cream bow 1.6 30,33 33,30 34,26; pink+1.2 oval 31 20.6 6.6 6.6
      ${body('cream', 'cream')}
      both pink+1.2 oval 12.8 31.4 7 4.6
      pink+1.2 blob =20,19 12,20 10.6,24 13,26.6! 14.4,29 17,29! 20,30.4
      white+1 bow 1.4 14.6,22.6 17,25 20,25.8 23,25 25.4,22.6; teal+1 oval 18.4 25 3.2 3.6
      cream blob =20,7 14,8 11.6,13 12.4,19 16,22.4 20,23
      both pink+1.2 blob 12,9 8,10 6.6,14! 4.6,17.6 6,22 10,22.6 12.4,19 12,14
      pink+1.2 blob =20,4.6 16,4.4 14,6! 11.4,7.4 12,10.6 15.6,10.6! 17.6,11.4 20,10.6!
      both -1 bow 0.5 7,18 8,19.4 9.6,19; both -1 bow 0.5 8.6,13 9.4,14.4 10.6,14; both -1 bow 0.5 14.6,8 15.6,9 17,8.6
      both woodDark=1 bow 0.8 13.8,13.4 15,14.6 17.2,14; both woodDark=1 line 0.5 13,14.6 14,14
      ${snout('cream+0.5')}
      yellow+0.5 poly =20,0.8 18,3.4 15.4,1.4 16.2,6 20,6; red=3.5 box 19.2 3.6 1.6 1.6
    `,
  },
}
