/** Goods: what residents buy, cook, wear and collect. */
const sack = (ramp: string, tie: string): string => `
  ${ramp} blob =16,6! 9.4,3.4! 11.4,9 5,16 4,25 8,29 16,29
  ${tie} box 10 8 12 3 1
`

interface Fish {
  back: string
  belly: string
  fin: string
  body?: string
  dorsal?: string
  tail?: string
  marks?: string
}
/** Fish swim to the left. `back`, `belly` and `fin` are colours; the other fields change the shape and the pattern. */
const fish = ({
  back,
  belly,
  fin,
  marks = '',
  body = '3,16! 6,11 13,8 20,11 25,14.6! 25,17.4! 20,21 13,24 6,21.4',
  dorsal = '8,11! 11,5 18,5! 21,12!',
  tail = '23,16! 29,8! 27,16 29,24!',
}: Fish): string => `
  ${fin} blob ${tail}
  ${fin} blob ${dorsal}
  ${back} blob ${body}
  tint ${belly} blob 2,17! 8,18.4 16,18.4 26,16! 24,25 2,25!
  ${marks}
  -1.4 bow 1 10,11 12,15 10,20
  ${fin} blob 13,17.6! 17.4,17.6 18.4,22! 14,21
  black=0 box 6 13 2 3
  white=5 dots 6,13
  -2 dots 4,18 5,18
`

const cube = (x: number, y: number): string => `
  white-1 box ${x} ${y} 12 13 1
  soft white+1 box ${x} ${y} 12 5 1
  white=1.5 dots ${x + 3},${y + 8} ${x + 8},${y + 10}
`

/** A seedling whose stem begins at (x, y). */
export const sprout = (x: number, y: number): string => `
  green=2 line 1.8 ${x},${y} ${x},${y - 4}
  green=3 blob ${x + 0.5},${y - 3}! ${x - 3},${y - 3} ${x - 5},${y - 7.4}! ${x - 1},${y - 7}
  green=4 blob ${x},${y - 2}! ${x + 1},${y - 5.4} ${x + 5},${y - 6.4}! ${x + 3.6},${y - 2.4}
`

export const ITEMS = {
  appliance: `
    woodPale blob 8,16! 8,8 6.6,5 10,3 22,3 25.4,5 24,8 24,16!
    soft cream box 10 5 12 10 1
    red box 3 13 26 14 4
    red=1 box 7 13 18 2
    steel box 26 18 3 4 1
    both black box 6 27 4 2
    red=5 line 2 6,18 6,21
    yellow=4 oval 19 20 4 4
  `,
  beef: `
    cream blob 4,10 10,4 19,3.4 27,8 29,16 25,24 17,28.4 10,26 9,20 4,16.6
    soft red blob 7,11 12,6.6 19,6 25,10 26,16 22.6,22 17,25 13,23 12.4,17.6 7,15
    soft cream oval 15 11 6 5
    cream=4 bow 1 13,9 18,8.4 22,11
    red=1 bow 1 17,21 21,19 23,15
  `,
  bluefin_tuna: fish({
    back: 'blue-0.4',
    belly: 'plasterBlue+1',
    fin: 'blue-0.6',
    dorsal: '10,10! 13,3.4! 16,8 22,12!',
    tail: '23,16! 29,5! 26.4,16 29,27!',
    body: '3,16! 7,10.4 14,7.4 20,10.4 26,15! 26,17! 20,21.6 14,24.6 7,21.6',
    marks: 'yellow=4 dots 19,9 21,10 23,12 20,22 22,21 24,19',
  }),
  book: `
    teal-0.6 box 5 6 22 23 2
    white=3 box 7 24 20 4
    white=2 box 7 26 20 1
    teal box 5 3 22 22 2
    -1 box 8 3 1 22
    yellow box 12 8 11 9 1
    yellow=5 box 14 10 7 2
    red box 20 24 3 5
  `,
  card: `
    turn 10
    white box 6 3 20 26 2
    blue=4 box 8 6 16 12
    green=3 poly 8,18 14,11 18,15 21,12 24,15 24,18
    yellow=4 box 19 8 3 3
    red=3 box 8 20 4 4
    steel=2 box 14 20 10 1
    steel=2 box 14 23 8 1
    steel=2 box 8 26 16 1
  `,
  chicken: `
    cream line 4 20,20 25,25
    cream oval 22 24 5 5
    cream oval 24 21 5 5
    orange-0.6 blob 4,11 8,4.4 16,3.4 22,8 23.6,15 22.4,20.6 19,23 12,21.6 5.4,18
    orange=5 bow 2 7.6,11 10,7.4 14,6.6
  `,
  chili: `
    red blob 15,8! 24,7! 25.6,14 21,23 12,28 3.4,28.4! 11,23 14.6,16
    green bow 2.6 20,8 20,5 24,3.4
    green blob 13.6,9 16,6 21,6 26,8.6 22,9.6 18,9
    red=5 bow 2 18,11 18,16 15,21
  `,
  clothing: `
    blue blob =16,7! 12,5! 8,5.6! 3,12! 7,17! 9.4,15.4! 9.4,28.6! 16,28.6!
    both blue=1 line 1 9,11 9,15
    -1.6 blob =16,9! 13,8! 11.6,4.6! 16,4.6!
    yellow blob 16,12.4! 17.4,16 20.6,17! 17.4,18.4 16,22! 14.6,18.4 11.4,17! 14.6,16
  `,
  collectible: `
    both wood+1 oval 4 3 9 9
    both pink=4 oval 6 5 4 4
    both wood+1 oval 5 23 8 6
    both wood+1 oval 4 17 6 8
    wood+1 oval 8 16 16 13
    wood+1 oval 6 5 20 15
    soft cream oval 11 12 10 7
    black=0 box 15 13 2 2
    both black=0 box 11 10 2 3
    red blob 16,19! 11,17! 11,23! 16,21! 21,23! 21,17!
  `,
  crab: `
    both red bow 2 9,22 5,23 4,27
    both red bow 2 8,18 4,18 3,21
    both red bow 2.4 8,15 5,13 6,9
    both red blob 4,10 3,5 7,3! 7,7! 10,3.6! 11.6,7 9,11
    both red box 12 9 2 5
    red blob =16,12 9,13 5.6,18 8,24 16,27
    both white oval 10.6 6 5 5
    both black=0 box 12 8 2 2
    red=1 bow 1 13,21 16,22.4 19,21
    red=5 line 2 10,16 13,14.6
  `,
  egg: `
    cream blob =16,3 10,6 6,14 6,21 10,27 16,29
    cream=5 bow 2.6 10,15 11,11 13,8.4
    woodPale=3 dots 19,10 20,10 19,11 22,17 12,21 13,21 18,23 17,16 21,22
  `,
  fish: fish({
    back: 'orange',
    belly: 'orange+0.6',
    fin: 'orange',
    body: '3,16! 6,9.4 13,6 20,10 24,15! 24,17! 20,22 13,26 6,22.6',
    tail: '22,16! 27,7 29,11 27.4,16 29,21 27,25',
    marks: 'tint white poly 12,4 16,4 17,28 13,28; tint white poly 20,8 22,8 22,24 20,24',
  }),
  flour: `
    ${sack('cream', 'red')}
    wood=3 box 15 14 2 13
    both fine wood=3 line 2 13.4,18 11.6,16.2
    both fine wood=3 line 2 13.4,21.6 11.6,19.8
    both fine wood=3 line 2 13.4,25.2 11.6,23.4
  `,
  food: `
    white box 9 25 14 4 1
    white blob =16,18! 2.6,19! 4.6,24 10,27 16,27.4
    blue=3 box 6 23 20 1
    yellow blob =16,11 10,12.4 6,16.6 5,21! 16,21!
    tint orange blob 16,9 23,12 24,16 20,18 17,16 13,18 9,16 9,12
    green=3 box 13 13 3 2; green=3 box 19 15 2 2; green=3 box 8 18 2 2
    red=3 box 11 16 2 2; red=3 box 16 18 3 2; red=3 box 23 18 2 2
    soft white bow 1.6 10,8.6 11.4,6.6 9.6,4.4
    soft white bow 1.6 16,7.6 17.4,5.4 15.6,3
    soft white bow 1.6 22,8.6 23.4,6.6 21.6,4.4
  `,
  garlic: `
    white blob =16,9 14,3! 13,9 6,14 4,21 8,27 16,28.4
    both purple=5 bow 1 14,11 10,16 10,24
    both white=1 bow 1 15,12 13.6,18 14.6,27
    woodPale box 13 27 6 2
  `,
  green_onion: `
    green line 3.6 13,18 8,4
    green line 3.6 19,18 24,4
    green+0.5 line 3.6 16,18 16,4
    white line 3.6 12.6,20 11.6,27
    white line 3.6 19.4,20 20.4,27
    white line 3.6 16,20 16,27.4
    red box 9 15 14 4 1
  `,
  kelp: `
    leaf-0.4 blob 5,4! 10,9 7.4,15 11,21 9,29! 4,29! 6,22 2.6,15 5.6,10
    leaf-0.4 blob 27,7! 29,13 26,18 28.6,23 27,29! 21,29! 23,23 20.6,18 24,13
    leaf+0.6 blob 17,2.6! 21.6,9 18,15 22,22 19,29! 12,29! 15,22 11,15 15,9
    leaf=1 bow 1 17,6 18,9 15,15 18,22 16,28
    leaf=5 bow 1 15,10 13,15 15,19
    glass+0.6 oval 10 3 4 4
  `,
  lobster: `
    both red line 1 14,11 10,3
    both red bow 2.4 12,14 7,14 6,10
    both red blob 3,9 3.4,4 7,2.6! 7,6.6! 10.4,3.4! 11,8 8,11.6
    both red line 2 12,18 7,19
    both red line 2 12,21 8,23
    both red blob 16,25! 9,26 10,29.4! 16,29
    red blob =16,9 12.6,11 12,16 13,27! 16,27!
    red=1 box 13 18 6 1
    red=1 box 13 21 6 1
    red=1 box 13 24 6 1
    both black=0 box 13 11 2 2
  `,
  medicine: `
    orange box 3 9 14 20 2
    white=4 box 3 14 14 9
    red=3 box 8.5 15 3 7
    red=3 box 6.5 17 7 3
    white box 2 4 16 6 1
    turn 45
    white box 16 7 7 8 3
    soft red box 16 1 7 8 3
  `,
  misc: `
    red oval 5 4 11 11
    red=5 dots 8,6 7,7
    yellow line 3.4 19,17 24,4
    teal box 15 8 5 8 1
    woodPale-0.4 box 5 14 22 15 1
    woodPale+0.6 poly 5,14 16,14 13,19 2.6,19
    woodPale+0.6 poly 27,14 16,14 19,19 29.4,19
    woodPale=1 box 12 23 8 2
  `,
  oil: `
    wood box 13 3 6 4 1
    glass blob =16,6! 13.4,6! 13.4,11 8,16 8,28! 9,29! 16,29!
    tint yellow blob =16,12! 12,12! 7,16 7,30! 16,30!
    white=4 box 8 19 16 6
    green=3 oval 12 20 5 4
    green=2 oval 16 20 5 4
    yellow=5 line 2 11,15 10.6,17
  `,
  onion: `
    green bow 2 15,9 14,5 11,3.4
    green bow 2 17,9 18,5 21,3.4
    purple blob =16,8 12,11 5,15 4.4,22 9,27 16,28.4
    both purple=1 bow 1 14,11 9,17 10,25
    purple=5 bow 2 8,19 9.6,15.6
    cream=2 dots 14,29 16,29 17,28
  `,
  pork: `
    red+0.4 blob 3,9 9,4 15,8 22,8 28.6,4! 28.6,13! 22,16.6 15,16.6 9,13 3.4,17.6!
    red+0.4 blob 3,21 9,16 15,20 22,20 28.6,16! 28.6,25! 22,28.6 15,28.6 9,25 3.4,29.6!
    tint cream bow 2.6 2,13 9,8.6 15,12.4 22,12.4 30,8
    tint cream bow 2.6 2,25 9,20.6 15,24.4 22,24.4 30,20
  `,
  potato: `
    woodPale blob 4,20 6,11 13,5 21,4 27.6,9 28,17 23,24.6 14,28 7,26.6
    woodPale=1 dots 12,12 13,12 20,9 21,10 22,18 23,18 14,21 15,21 9,18 18,15 19,15
    woodPale=5 bow 2 9,13.6 13,9 17,7.6
  `,
  rice: `
    white blob 6,13 9,7 13,4.4 19,4.4 23,7 26,13 16,15.6
    white=2 dots 12,8 16,6 19,9 15,10 10,11 21,11 17,12 13,12
    woodPale blob 6,13! 26,13! 28.4,20 27,27 23,29 9,29 5,27 3.6,20
    woodPale+0.6 box 4 12 24 4 2
    soft red oval 12 18 8 8
    white=4 blob 16,19! 18,22 16,25! 14,22
  `,
  salt: `
    steel blob =16,3 10,4.4 9,10! 16,10!
    steel=0 dots 13,6 16,5 18,7 15,8
    glass blob =16,10! 9,10! 7,28! 9,29! 16,29!
    tint white poly 7,15 25,15 27,30 5,30
  `,
  sea_bass: fish({
    back: 'steel',
    belly: 'white',
    fin: 'steel-0.6',
    dorsal: '8,11! 9.6,5! 12,8 13.4,4! 16,8 17.6,5! 19,9 21.6,7.6! 22,12!',
    marks: '-0.8 box 14 10 2 6; -0.8 box 18 11 2 5',
  }),
  seed: `
    leaf box 6 3 20 26 1
    -1 box 6 6 20 1
    white=4 oval 9 10 14 14
    soil=2 box 12 20 8 2
    ${sprout(16, 20)}
  `,
  shrimp: `
    orange blob 10,22! 3,22 3.6,27! 7,26 6.4,29.4! 12,27!
    both orange bow 1 9,7 5,6 3.4,3.6
    orange bow 8 9,24 18,24.6 24,18 22,10 13,8
    orange blob 14,4! 6,7 3.6,12! 8,13 14,13!
    cream=4 bow 1 13,20.6 13.6,28
    cream=4 bow 1 18,19.6 21.6,26
    cream=4 bow 1 20,16 27,18
    cream=4 bow 1 19.6,12.6 25,8
    black=0 box 9 8 2 2
  `,
  soy_sauce: `
    red box 13 3 6 5 1
    woodDark+0.4 blob =16,7! 13,7! 13,11 9,15 9,28! 10,29! 16,29!
    red=3 box 9 17 14 9
    cream=4 box 11 18 10 7 3
    woodDark=2 oval 13 19 6 5
    woodDark=5 dots 14,20 15,20 11,15 11,16
  `,
  squid: `
    both pink line 3 9,20 6.6,27
    both pink line 3 12,21 11,28.4
    pink line 3 16,21 16,28.4
    both pink-0.4 blob 14,6! 6,9 5,14! 14,14!
    pink blob =16,2.6! 11,8 9.6,15 9.4,21 12,23 16,23.4
    both white oval 10 15 5 5
    both black=0 box 12 16 2 3
    pink=5 bow 2 13,9 12.4,13
  `,
  sugar: `
    pink blob =16,22! 4,22! 6,28 10,29 16,29
    ${cube(10, 3)}
    ${cube(4, 12)}
    ${cube(16, 12)}
    pink+0.4 box 3 22 26 3 1
  `,
  tofu: `
    wood box 3 24 26 5 2
    cream-0.6 poly 21,13 27,8 27,20 21,26
    cream poly 5,13 21,13 21,26 5,26
    cream+1 poly 5,13 11,8 27,8 21,13
    green=3 dots 13,10 14,10 17,9 19,11 16,11
    cream=2 dots 8,17 12,21 17,18 9,23 16,23 18,22
  `,
  tomato: `
    red blob =16,8 9,7 3.8,12 4,21 9,27.4 16,28.4
    green blob 16,11! 12,13 8,12! 11,9 9,6! 14,7.4 16,4! 18,7.4 23,6! 21,9 24,12! 20,13
    red=5 bow 2 7,17 7.6,14
  `,
  tool: `
    turn 40
    wood box 13.4 14 5.2 16 1
    steel+0.4 box 5.6 5.4 13.4 10 1
    steel+0.4 blob 19,5.8! 24,7 26.4,13.6! 19,13.4!
    steel=5 box 7 6.4 10 1
  `,
  vegetable: `
    both green-0.3 blob 15,19! 9,18 4,13 4,6.6 8.6,4 13,7 16,13
    green+0.3 blob =16,3 11.6,4.4 10,9 11.6,15 16,18
    both white blob 15,17! 11,16! 7.6,21 7.4,26 11,29 16,28.6
    white blob =16,15! 13.6,16! 13,22 14,28 16,29
    green=5 line 1 16,6 16,13
    both green=5 line 1 8,9 11,14
    white=2 dots 10,27 22,27
  `,
  yellow_croaker: fish({ back: 'yellow', belly: 'cream', fin: 'orange', dorsal: '8,11! 10,6 20,7.4! 23,13!' }),
}
