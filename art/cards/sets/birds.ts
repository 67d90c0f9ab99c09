/*
 * Describes the bird cards as data: a backdrop, a hue and a text that cardFace has sketched over
 * that backdrop. The sparrow, robin and kingfisher share a template that takes the colour of the
 * back and a string of marks, and each adds its own beak afterwards. The owl and the crane are
 * written out in full, while the peacock stands before a fan built from one repeated feather.
 * Later shapes cover earlier ones, so the order within a text matters.
 */
import type { Card } from '../card'

/**
 * The perch of the songbirds, painted before them. The bough passes through 12,35 and 26,35.4, and
 * the feet in `legs` end at row 35 between those points, so the two must be moved together.
 */
const branch = `
  wood-0.4 bow 2.6 2.4,36.6 12,35 26,35.4 37.6,32.6
  green+0.5 blob 31,33! 32,28.6 36.6,26.6! 35.6,31; green+0.5 blob 7,35! 3.4,33 2.4,29! 6.4,31
`
/**
 * The legs start at row 29, inside the body, which reaches down to 31.4 and is painted later; it
 * hides their upper ends. The feet turn outwards, one to 16.6 and the other to 24.
 */
const legs = `orange-0.4 line 1 18,29 18,34.6 16.6,35; orange-0.4 line 1 22.6,29 22.6,34.6 24,35`
/** A small bird that looks to the right; `marks` colour its body before the wing covers them. */
const songbird = (back: string, marks: string) => `
  ${branch}; ${legs}
  ${back}-0.6 poly 12,21 2.4,15.6 1.6,19.6 11,26.6
  ${back} blob 24,6.6 17.6,9 14.6,15.6 9,21 11.6,28 20,31.4 28,28 31.4,20 31,11.6
  ${marks}
  ${back}-0.3 blob 20,17 14,18 6.6,25.6! 14,27 20.4,25 22.4,20.4
  -1.3 bow 0.5 9,25 14,23.6 17,21.6; -1.3 bow 0.5 13,26.2 17,24.8 19.4,22.6
  black=1 oval 24.6 11.4 3.2 3.4; white=5 box 25.2 12 1.2 1.2
`

/** Every tail feather is the upright one, turned about the middle of the picture. */
const FAN = [-100, 100, -75, 75, -50, 50, -25, 25, 0]
  .map(
    (turn) => `
      turn ${turn}
      green+0.3 blob =20,1.2 16.6,3.4 16.4,8 20,20!
      yellow=4 oval 17.6 3 4.8 5.6; teal=4 oval 18.3 4 3.4 4; navy=2 oval 19 5 2 2.4
      +1.3 line 0.5 20,9.4 20,16
    `,
  )
  .join('')

/**
 * One unit of the grid is two pixels on the card, so row 38 falls 76 pixels down, on the row where
 * subjects stand. The owl's red box ends there, and so do the peacock's feet; the songbirds' feet
 * are higher, on their branch. The peacock's feathers run from the outermost pair inwards, which
 * puts the upright one on top. The `turn 0` after them keeps the body upright whatever angle the
 * fan ends with.
 */
export const BIRDS: Record<string, Card> = {
  sparrow: {
    backdrop: 'treetop',
    hue: 'glass',
    subject: `
      ${songbird('wood', 'tint cream-0.3 blob 20,14 26,15.4 33,14 33,26 22,33 12,30 18,24; black=3 oval 22 15.4 3 2.6; black=3 blob 29,16 31.2,16 31,21! 28.6,19')}
      cream=4 line 0.8 14.6,19.6 18,20.6 20.6,20
      black+1.6 poly 30,12.4 35,14.4 30,16.2; woodPale+1 box 34 14.4 3 2.6 1
    `,
  },
  robin: {
    backdrop: 'treetop',
    hue: 'pink',
    subject: `
      ${songbird('soil', 'tint white-0.3 oval 13 22 19 11; tint orange blob 26,9 22.4,11.6 22,18 24.6,24 32,23 33,11')}
      yellow poly 30.4,12.4 35.4,11.6 31,14.4; yellow-0.6 poly 30.6,14.4 35,16 30.6,16
      purple=1 oval 33 5.6 2.6 2.2; purple=1 box 35 1.6 0.7 5; purple=1 line 0.8 35.4,1.8 37.6,3.4
    `,
  },
  kingfisher: {
    backdrop: 'treetop',
    hue: 'teal',
    subject: `
      ${songbird('blue', 'tint orange blob 22,18 32,17 32,27 22,33 13,31; orange=3.5 poly 19,13 30,11.6 30,14.6 20,15.6; white=4 poly 16,14.6 19.4,13 20,15.8 15.4,17.6; white=4 oval 27.4 16 3.8 2.6')}
      glass=5 dots 21,9 23.4,8.4 26,8.8 22,10.6 19,11 16,20 18.4,19.4 20,21 14,21.4
      steel+1.4 blob 35.4,11! 34,15 35.4,20! 34,22.6! 37.6,22.6! 36.4,20! 37.4,15
      black+1 poly 30,12 39,14.6 30,15.8
    `,
  },
  owl: {
    backdrop: 'rooftop',
    hue: 'purple',
    subject: `
      red box 8 34 24 4 0.6; cream=3 box 10.6 35 21 2; cream=1.5 box 10.6 35.8 21 0.5
      wood blob =20,6.6 14,6.4 9.4,3! 9,10 8.4,18 9,27 13.6,33 20,34
      tint cream-0.3 blob =20,18 14.6,20 13.4,27 16,33 20,34
      both wood=2.5 line 0.5 16,23 17,24 18,23; both wood=2.5 line 0.5 15.6,28.6 16.6,29.6 17.6,28.6
      wood=2.5 line 0.5 19,25.8 20,26.8 21,25.8; wood=2.5 line 0.5 19,31 20,32 21,31
      both wood-0.8 blob 9.6,17! 6.4,22 7,28 10.6,32.6! 12.6,26 12.2,20.6
      both woodPale=4 dots 9,23 10.6,25 8.6,26.6 10.2,28.6
      both soft sand+0.6 oval 10 8.6 10.4 10.4
      both woodDark=1 oval 11.8 10.4 7 7; both yellow=4 oval 12.4 11 5.8 5.8; both black=1 oval 13.6 12.2 3.6 3.6
      white=5 box 13.8 12.4 1.3 1.3; white=5 box 23 12.4 1.3 1.3
      orange+0.5 poly =20,15 18.4,16.4 20,20.4; both orange+0.5 box 14.6 32.6 4 2.4 1
    `,
  },
  crane: {
    backdrop: 'peaks',
    hue: 'pink',
    subject: `
      black+1.6 line 1 18,26 18.4,32 18,38.4; black+1.6 line 1 20.6,26 24.6,30.4 19.6,32
      black+0.6 blob 13,16.6! 6,19 2.6,27! 6,25.6! 6,29.6! 9.4,26.6! 10.6,29.4! 15,25!
      white blob 16,14.6 10,17.4 8,22! 14,26 21,26.6 27,22.6 27.6,17 22,15.6
      -1.2 bow 0.5 11,22 17,23 22,20.6; -1.2 bow 0.5 12,19.6 16,20.4 19,19
      soft white bow 3.4 25,20 27.6,16 26,11.6 24,8 25,5
      tint black+0.6 box 21 6.6 9 8
      yellow poly 27.6,4 36.4,6.6 27.4,6.6
      soft white oval 22.6 2.4 6 4.8; red=3 oval 24 2 4 1.8; black=1 box 26 4.4 1 1
    `,
  },
  peacock: {
    backdrop: 'glory',
    hue: 'orange',
    subject: `
      ${FAN}
      turn 0
      both yellow-0.6 line 1 18,32 18,37.4 16,38
      both teal blob 17,22 12.6,24 11.6,29 15,33! 18,30
      blue blob =20,12 17.8,13.6 18,19 15.2,25 16,31.4 20,33.6
      teal=4.5 dots 18,25 20,26.4 21.6,25 17.6,28 21.8,28 19.6,29.6
      blue+0.5 oval 16.4 11.4 7.2 6.6
      both white=4 oval 16.8 12.6 2.8 3; both black=1 box 17.6 13.2 1.5 2
      yellow+0.6 poly =20,15.4 18.8,16 20,18.4
    `,
  },
}
