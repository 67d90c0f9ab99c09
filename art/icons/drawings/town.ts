/** Icons of buildings, a shopping cart and a delivery van. */
const windows = (paint: string, columns: number[], rows: number[], w: number, h: number): string =>
  rows.map((y) => columns.map((x) => `${paint} box ${x} ${y} ${w} ${h}`).join('\n')).join('\n')

export const TOWN = {
  apartment: `
    brick+0.4 box 5 6 22 23
    teal box 3 3 26 4 1
    both yellow=5 box 8 10 4 4; glass=4 box 14 10 4 4
    both glass=4 box 8 16 4 4; yellow=5 box 14 16 4 4; yellow=5 box 20 16 4 4
    both yellow=5 box 8 22 3 4
    cream box 13 22 6 7
    teal=2 box 14 24 4 5
  `,
  bank: `
    plaster poly 16,3 29,11 29,13 3,13 3,11
    yellow oval 13 6 6 6
    plaster-1 box 6 13 20 12
    both plaster+0.5 box 5 14 4 11
    both plaster+0.5 box 11 14 4 11
    plaster box 3 25 26 4 1
  `,
  cart: `
    steel line 2 3,5 7,6
    green oval 11 4 8 9
    orange box 18 3 7 10 1
    red oval 8 6 7 7
    steel blob 6,9! 29,9! 26,20! 9,20!
    ${[12, 16, 20, 24].map((x) => `steel=1 box ${x} 11 1 8`).join('\n')}
    steel=1 box 8 14 19 1
    steel line 2 10,20 12,24
    steel box 10 22.6 16 2
    asphalt oval 9 24 5 5
    asphalt oval 21 24 5 5
  `,
  delivery: `
    orange box 3 6 17 18 1
    white blob 20,11! 25,11 29,17! 29,24! 20,24!
    glass=4 poly 22,13 25,13 27,17 22,17
    soft woodPale box 7 10 9 8
    woodPale=1 box 10 10 3 4
    asphalt oval 6 20 8 8
    asphalt oval 19 20 8 8
    steel=5 box 9 23 2 2
    steel=5 box 22 23 2 2
  `,
  downtown: `
    purple box 3 14 9 15
    teal box 20 11 9 18
    blue box 10 5 12 24
    steel box 15 2 2 4
    ${windows('yellow=5', [13, 17], [8, 12, 16, 20, 24], 2, 2)}
    ${windows('yellow=5', [5], [17, 21, 25], 3, 2)}
    ${windows('yellow=5', [24], [14, 18, 22], 3, 2)}
  `,
  farm_building: `
    red poly 5,14 27,14 27,29 5,29
    red blob =16,3! 8,7! 3,14! 5,16! 16,16!
    tint roof blob =16,2! 7,6! 2,14! 4,16! 9,9! 16,6!
    white=4 box 14 9 4 4
    white=4 box 10 18 12 11
    red=3 box 12 20 8 9
    white=4 line 2 13,21 19,28
    white=4 line 2 19,21 13,28
  `,
  housing: `
    brick box 21 4 4 9
    plaster box 6 14 20 15
    red poly 16,3 29,14.6 26.4,18 16,9 5.6,18 3,14.6
    soft plaster poly 16,9.6 25,17 7,17
    red=1 line 1 16,9 25,17
    wood box 13 20 6 9 1
    glass=4 box 8 20 3 4
    glass=4 box 21 20 3 4
    both plaster=1 box 8 24 3 1
    yellow=4 dots 17,24
  `,
  office: `
    glass box 6 4 14 25
    plasterBlue box 20 12 8 17
    ${windows('blue=2', [8, 12, 16], [7, 11, 15, 19], 2, 3)}
    ${windows('blue=2', [22, 25], [15, 19, 23], 2, 2)}
    blue=1 box 10 24 6 5
    yellow=5 box 12 25 2 4
    steel box 5 3 16 2
  `,
  shop_building: `
    plaster box 4 12 24 17
    glass box 6 18 11 8
    wood box 20 18 6 11
    yellow=4 dots 21,23 21,24
    orange=3 box 8 22 3 3
    green=3 box 12 22 3 3
    red blob 5,5! 27,5! 29,14! 26,16.4 23,14! 20,16.4 16,14! 12,16.4 9,14! 6,16.4 3,14!
    tint white poly 9,3 13,3 12,17 8,17
    tint white poly 19,3 23,3 24,17 20,17
    wood box 4 3 24 3 1
  `,
  store: `
    brick+0.4 box 5 13 22 16
    yellow=5 box 7 19 9 6
    wood=2 box 6 25 11 2
    teal box 19 19 6 10
    yellow=5 box 21 21 2 3
    teal blob 5,9! 27,9! 29.4,16! 26,18.4 23,16! 20,18.4 16,16! 12,18.4 9,16! 6,18.4 2.6,16!
    tint white poly 9,8 13,8 12,19 8,19
    tint white poly 19,8 23,8 24,19 20,19
    yellow box 8 3 16 6 1
    red=3 box 11 5 10 2
  `,
}
