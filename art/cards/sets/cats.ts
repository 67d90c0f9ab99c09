/*
 * Builds the drawing text for a set of cat cards. Small functions and constants each give the
 * statements for one part of the animal, and the card entries splice them together with statements
 * of their own, split by line ends or semicolons. The strings are built once, when the module
 * loads, so the parts must be declared above the record. Within a subject the later statement lies
 * on top, so the order of the parts matters.
 */
import type { Card } from '../card'

/**
 * The tail comes first so that the torso covers its root. Paws are kept apart, which lets ginger
 * and calico put their markings between fur and feet.
 */
const body = (fur: string, bib: string) => `
  ${fur} bow 3.4 27,35.6 32.6,35 35.4,30.6 33.6,25.6 35,22
  ${fur} blob =20,18 14,20 11.6,27 9.6,33 11.4,37.4 20,37.6
  tint ${bib} blob =20,21 16,22 15.6,27 20,33!
`
const paws = (fur: string) => `
  both ${fur} box 14.4 33.6 5 4.4 2
  both -1.5 line 0.5 16.2,36.2 16.2,37.6; both -1.5 line 0.5 17.7,36.2 17.7,37.6
  both -1.5 line 0.5 14.2,29 14.2,33.4
`
/**
 * Patches laid over the head also cover the pink of the ears, so calico and lucky draw that
 * polygon again with the same three points. Those copies have to follow when the ears move.
 */
const head = (fur: string) => `
  both ${fur} blob 9,13! 8.6,6 9.6,2.6! 13.6,4.6 17.6,8!
  both pink=3.5 poly 10.4,10 10.6,5 14.8,8
  soft ${fur} blob =20,6.6 13,7.6 8.8,12 7.6,17.4 11.6,21.8 20,23.2
`
/**
 * The argument is a full colour with its tone, such as 'steel=2' on white fur. night_watch redraws
 * the mouth in steel with the same four points, so a new mouth shape belongs there too.
 */
const muzzle = (whiskers = 'white=4') => `
  pink=2.5 poly =20,16.6 18.6,16.6 20,18.4
  both woodDark=1 bow 0.5 19.8,18.2 19,19.4 17.8,19.4 17.2,18.7
  both ${whiskers} line 0.5 8.4,17 12,17.8; both ${whiskers} line 0.5 10,20 12.6,19.2
`
/**
 * `iris` must be a bare colour name, because `=4` is appended: 'green' becomes `green=4`. The
 * glints are not mirrored, so that both sit on the left of their eye: the eyes start at x 12 and
 * 23, the glints at 13 and 24.
 */
const eyes = (iris: string) => `
  both black=1 oval 12 12 5 5.4
  both ${iris}=4 oval 12.5 13 4 4
  both black=1 oval 13.6 12.6 2.4 3.8
  white=5 box 13 13 1.5 1.5; white=5 box 24 13 1.5 1.5
`
const smiling = `
  both woodDark=1 bow 0.9 12.2,15.6 13.4,14 15.4,14 16.6,15.6
  both pink=4 oval 10.6 16.6 3.4 2
`
/**
 * A number stands where other statements name a colour, so the same stripes serve orange fur in
 * ginger and steel in parcel. They have to follow the head they mark.
 */
const stripes = `
  -1.3 poly =20,6.6 19.2,6.6 20,11.6; both -1.3 poly 15.8,7 17.6,6.8 17.4,10.6
  both -1.3 poly 8,13.4 8,15.2 11.2,14.6
`

/**
 * parcel shows the layering best: back of the box, tail, chest and head, then the front panel from
 * y 24.6, and last the paws from 22.8 to 27.4, which hang over its edge.
 */
export const CATS: Record<string, Card> = {
  ginger: {
    backdrop: 'parlour',
    hue: 'teal',
    subject: `
      ${body('orange', 'cream')}
      both -1.3 poly 11,26 10.6,28 14,27.6; both -1.3 poly 9.6,30.4 9.4,32.4 13,31.6
      -1.3 box 32 24.6 5 1.2; -1.3 box 33 28.6 5 1.2
      ${paws('cream')}; ${head('orange')}
      tint cream oval 14.6 15.6 10.8 8
      ${stripes}; ${eyes('green')}; ${muzzle()}
      blue+0.5 oval 2 29.4 9.4 9.4
      -1.5 bow 0.5 3,32 6.6,33 10,36.6; -1.5 bow 0.5 4.6,30.4 8,31.6 11,34.4; -1.5 bow 0.5 3,36 4,34.4 5.6,33
      -1.5 bow 0.5 5,38 6,36 7.6,34.4
    `,
  },
  parcel: {
    backdrop: 'parlour',
    hue: 'pink',
    subject: `
      woodPale-1.6 box 6 19 28 6
      steel+0.6 bow 3 31,24 35,19 34,14 36,10.6
      steel+0.6 box 12 18 16 9
      ${head('steel+0.6')}
      tint white-0.6 oval 15 15.6 10 8
      ${stripes}; ${eyes('yellow')}; ${muzzle()}
      woodPale box 6 24.6 28 13.4
      both woodPale+0.7 poly 6,19.6 6,25 1,28.6 1,23.6
      -1 box 6.6 25 27 1.4
      cream=3 box 22.6 30 9 6; woodDark=3 box 23.6 31.4 7 0.6; woodDark=3 box 23.6 33 4.6 0.6; red=3 box 29 33.4 1.6 1.6
      red=2.5 poly 9,33 11,30.4 13,33 11.6,33 11.6,36 10.4,36 10.4,33
      red=2.5 poly 13.6,33 15.6,30.4 17.6,33 16.2,33 16.2,36 15,36 15,33
      both white box 12 22.8 5 4.6 2
      both -1.5 line 0.5 13.7,25.6 13.7,27; both -1.5 line 0.5 15.2,25.6 15.2,27
    `,
  },
  calico: {
    backdrop: 'parlour',
    hue: 'hedge',
    subject: `
      ${body('white', 'white')}
      tint orange oval 6 24 8 10; tint black+1 oval 25 22 7 8; tint orange box 32 19 7 11
      ${paws('white')}; ${head('white')}
      tint orange blob 7,1 17,3 18.6,10 16,16 7,17
      tint black+1 blob 33,1 23,3 22.6,8 27,11 33,13
      both pink=3.5 poly 10.4,10 10.6,5 14.8,8
      ${eyes('teal')}; ${muzzle('steel=2')}
      blue+0.8 poly 25.6,21.6 30.6,18.6 29.6,22 30.6,25.4
      blue+0.8 blob 11.6,22! 15,19.6 21,19.6 27,22! 21,24.6 15,24.6
      glass=4 bow 1 15,23.2 19,23.6 23,23
      black=1 box 14 21 1 1; -1.5 bow 0.5 16.4,20 17,21.6 16.4,23.6
    `,
  },
  night_watch: {
    backdrop: 'rooftop',
    hue: 'blue',
    subject: `
      ${body('black+0.4', 'black+1')}; ${paws('black+0.8')}
      red box 13.4 21 13.2 3.6 1.6
      ${head('black+0.4')}; ${eyes('yellow')}; ${muzzle('steel=4')}
      both steel=3 bow 0.5 19.8,18.2 19,19.4 17.8,19.4 17.2,18.7
      yellow+0.5 oval 18 24 4 4; yellow=0 box 19.6 26 1 2
    `,
  },
  duke: {
    backdrop: 'boutique',
    hue: 'purple',
    subject: `
      ${body('black+0.8', 'white')}; ${paws('white')}; ${head('black+0.8')}
      tint white-0.4 blob =20,10! 17.6,16 13,19 14,23 20,24
      ${eyes('green')}; ${muzzle()}
      yellow=4 bow 0.8 25.6,11 28.2,12 29.2,14.6 28.2,17.2 25.6,18.2 23,17.2 22,14.6 23,12 25.6,11
      yellow=4 bow 0.5 29,16 30.6,21 29,25.6 26,27
      both red poly 20,25 15,22.6 15,27.4; red+0.5 box 18.6 23.6 2.8 2.8 1
      black=2 box 19.5 28.6 1 1; black=2 box 19.5 30.6 1 1
      navy+0.6 poly 15.4,1 24.6,1 24,7 16,7; tint red box 15 4.4 10 2; navy+0.8 box 13.4 6.6 13.2 1.8 0.8
    `,
  },
  lucky: {
    backdrop: 'glory',
    hue: 'red',
    subject: `
      purple box 5 34 30 5 2.4; both yellow oval 3.4 35.4 3 3
      white blob =20,18 13,20 10.6,27 9.6,33 11.4,36.4 20,36.6
      both white oval 9 31.6 7 5; both pink=4 oval 11.2 33.4 2.6 2
      white bow 5.4 28,26 33,23 34.6,15
      pink=4 oval 33.4 14.6 2.6 2.4; pink=4 dots 33,13 34.4,12.6 35.8,13
      red box 12.6 21 14.8 3.8 1.6
      ${head('white')}
      tint yellow blob 7,1 16,3 16,9 9,12; both red=3.5 poly 10.4,10 10.6,5 14.8,8
      ${smiling}; ${muzzle('steel=2')}
      yellow+0.4 box 15.4 24.4 9.2 13 4.4
      yellow=1 box 18 28.6 4 4; red=2 box 19 29.6 2 2
      yellow=1.5 box 18 26.6 4 0.6; yellow=1.5 box 18 34.4 4 0.6
      white bow 4 11.6,25 13,27.4 15.6,27.6
    `,
  },
}
