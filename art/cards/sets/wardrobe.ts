/*
 * Builds the drawing text for a set of clothing cards. Two shared pieces hold the goods up: a
 * stand, and a tailor's dummy that contains that stand. A card that uses one splices it in first
 * and then paints the garment over it from the inside out, so only what the cloth leaves free
 * stays visible. The rain boots use neither and stand in a puddle under an umbrella. The strings
 * are put together when the module loads, so the stand has to be declared before the dummy, and
 * both before the record.
 */
import type { Card } from '../card'

/**
 * The post runs from y 20 to 36 and the foot starts at 34.4, so the two overlap and leave no gap.
 * How much shows depends on the garment: the jumper's hem ends at 31.4 and leaves the foot in
 * view, while the gown's frills reach 39 and hide it.
 */
const stand = `
  woodDark+1 box 19 20 2 16; woodDark+1 blob =20,34.4 15,35.6 12.6,38! 20,38
`
/** A tailor's dummy: only its neck shows above what it wears. */
const dummy = `
  ${stand}
  wood+0.5 oval 18.4 1 3.2 3.2; cream poly =20,3.6 17.6,3.6 17,7 13,9 15,16 20,16
`

/**
 * Sleeves come before the torso, so the torso covers the shoulder seams, and trimmings come last.
 * `both` is avoided where the two sides must differ. The robe's collar is two separate lines, the
 * second crossing over the first, and the red sash from y 16 to 20.4 then hides its lower end at
 * 16.6. The glints on the boots are also placed one by one, at x 12 and 23.4: the boots' shafts
 * start near 10 and 21.6, so both glints lie about 2 units in from the left, whereas a mirrored
 * one would land at 28.
 */
export const WARDROBE: Record<string, Card> = {
  straw_hat: {
    backdrop: 'meadow',
    hue: 'glass',
    subject: `
      ${stand}
      red blob 28,19! 32,24 31,29 34,34! 30.6,33! 29,35! 28,29 28.6,24
      yellow+0.8 oval 1.6 13 36.8 13
      -0.8 bow 0.5 4.6,19 9,22.4 20,24 31,22.4 35.4,19; -0.8 bow 0.5 7.6,18 11,20.8 20,22.2 29,20.8 32.4,18
      yellow+0.8 blob =20,5.4 13.4,7 11,12 10.6,18! 15,20 20,20.4
      -0.8 bow 0.5 13,9 20,10.4 27,9; -0.8 bow 0.5 11.8,11.4 20,13 28.2,11.4
      red blob =20,16 15,15.6 10.8,14! 10.6,18! 15,20 20,20.4
      green blob 25,17! 28,12 32,11! 30,16
      white oval 22 14 3.4 3.4; white oval 25.4 13.4 3.4 3.4; white oval 26.6 16.6 3.4 3.4; white oval 24 18.6 3.4 3.4
      white oval 21.4 17 3.4 3.4; yellow oval 24.2 16 2.8 2.8
    `,
  },
  rain_boots: {
    backdrop: 'parlour',
    hue: 'glass',
    subject: `
      water+1.4 blob =20,33 8,33.6 2,36 8,38.6 20,39
      steel box 19.5 1 1 22
      red blob =20,3 10,5.4 3.6,14! 7.6,12.6 11.8,14.4! 15.6,12.8 20,14.4!
      tint white blob 20,3! 14,7 11.8,14.6! 20,14.6!; tint white blob 20,3! 26,7 28.2,14.6! 38,15! 31,4
      both yellow+0.3 blob 10,19! 18.4,19! 18.2,27 18.6,35! 4,35! 4.6,31.6 9.6,29.6 10.6,26
      both teal box 9.4 17.6 9.6 3 1; both teal-0.6 box 3.4 34.4 15.4 2.4 1
      yellow=5 line 0.9 12,22.4 12.2,27; yellow=5 line 0.9 23.4,22.4 23.4,27; yellow=5 bow 0.9 6,33 7,31.8 9,31.2
      both glass+1 blob 3,17.6! 1.8,20.6 3,21.6 4.2,20.6
    `,
  },
  jumper: {
    backdrop: 'parlour',
    hue: 'woodPale',
    subject: `
      ${dummy}
      both teal blob 14,7.4! 8.6,9.4 5,17 3.6,26.6! 9,27.4! 11.6,17!
      both cream box 3.4 26.4 5.6 3 1
      teal blob =20,7 15,6.8 11,9 11,18 10.6,28.6! 20,28.6
      cream box 11 28 18 3.4 1; cream box 15 5.4 10 3.6 1.6
      both -1 box 13 28.6 0.6 2.4; both -1 box 15 28.6 0.6 2.4; both -1 box 17 28.6 0.6 2.4; both -1 box 19 28.6 0.6 2.4
      tint cream box 4 13.6 32 8
      both red=3 line 0.9 11.6,12.4 13.6,10.8 15.6,12.4 17.8,10.8 20,12.4
      both yellow=4 line 0.9 11.6,23.4 13.6,25 15.6,23.4 17.8,25 20,23.4
      red=3 blob =20,16.2! 18.6,14.8 16.8,15.8 17.4,18.2 20,20.6!
      both red=3 poly 13.6,15.8 15.2,17.6 13.6,19.4 12,17.6; both red=3 poly 7.6,16 9,17.6 7.4,19.2 6,17.6
    `,
  },
  tailcoat: {
    backdrop: 'boutique',
    hue: 'teal',
    subject: `
      ${dummy}
      both navy-0.4 blob 12.6,20! 19.4,20! 18,28 13.6,34.6! 12,28
      both navy+0.4 blob 13,7.6! 9,9.4 7.4,17 6.6,25! 10.8,25.4! 13,16!
      both white box 6.6 25 4.2 1.8
      white poly =20,6 16.6,6 14,22 20,22
      yellow poly =20,17.6 16,13 14,22.4 18,24.4 20,22.6; yellow=0 dots 19.6,19 19.6,21
      both navy+0.4 blob 16.6,6.4! 11.6,8.4! 12.4,15 12.4,23! 16.4,21! 17.4,16!
      both navy+1.6 poly 16.6,6.2 13.6,9.6 15,10.6 13.8,11.8 17.4,17.4
      both red poly 20,8.4 17.2,6.8 17.2,10; red+0.5 box 19.2 7.6 1.6 1.6
      black=2 dots 19.6,12 19.6,14.4; both yellow=4 box 14 18 1 1; both yellow=4 box 14 20 1 1
      pink+0.5 oval 24.6 10.6 3 3
    `,
  },
  silk_robe: {
    backdrop: 'boutique',
    hue: 'yellow',
    subject: `
      ${dummy}
      both teal blob 15,7! 9,9 2,13.4! 2.4,22 5,28! 10,25 13.6,16!
      both cream poly 1.4,13 3.6,12 4.6,21 7,27 4.8,28.4 2,22
      teal blob =20,7 15,6.8 13,10 13.6,19 10,35.4! 20,36.4
      tint yellow blob =20,33.6 9,32.6! 9,37! 20,37
      both -1 bow 0.5 16.6,21 15.6,27 14.4,33
      cream line 2 16.6,6.6 21,14; cream line 2 23.4,6.6 16,16.6
      red box 13 16 14 4.4 0.6; yellow=4 box 13 17.8 14 0.8
      red bow 1.4 20,20 19,25 20.4,30; yellow+0.5 oval 18.2 16.4 3.6 3.6
      both pink=5 oval 7 14 2.6 2.6; both pink=5 oval 8.4 19.6 2 2; both yellow=4 dots 8,15 9,20.2
      pink=5 oval 23.6 27 3 3; pink=5 oval 22.6 23 2 2; pink=5 oval 12.8 28.6 2.4 2.4; yellow=4 dots 24.8,28.2 13.8,29.6
    `,
  },
  starlight_gown: {
    backdrop: 'glory',
    hue: 'blue',
    subject: `
      ${dummy}
      white blob =20,30 4,31 1.6,36! 5,38 8,37.4! 12,39 15,38! 20,39
      navy+0.6 blob =20,16 15,17 8,23 3,34! 7,35.6 11,35! 15,36.6 20,36!
      both -1 bow 0.6 16.6,20 13,27 11,35; -1 line 0.6 20,21 20,36
      both purple+0.6 blob 20,17! 14,17 8,22 5.4,28! 11,27.6 17,23.6
      both +1 bow 0.6 16,19 12,22.6 8.6,25.4
      navy+0.8 blob =20,11! 17,9 13.6,10! 15.6,17.6! 20,19!
      both purple+1 oval 9.6 7.4 6 5
      yellow+0.5 poly =20,17.6 15.4,16.2 15.2,17.8 20,19.6
      yellow=4 bow 0.5 17.4,6.6 20,8.4 22.6,6.6; glass=5 box 19.4 8.2 1.2 1.4
      yellow=5 poly =20,26 19.2,28.2 17,29 19.2,29.8 20,32
      both yellow=5 poly 9,29.4 9.5,31 11,31.5 9.5,32 9,33.6 8.5,32 7,31.5 8.5,31
      both cream=4 dots 14,28 15.6,33 13,32 17.6,25 5.6,33 17,13 18.4,15 18,34.4
    `,
  },
}
