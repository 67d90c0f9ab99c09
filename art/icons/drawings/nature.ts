/** Icons of weather, seasons, plants and animals. */
const cloud = (ramp: string, crown: string): string => `
  ${ramp} blob 8,19 4,17.4 3,13.4 6,9.8 10,9.5 12,5 17.5,3 22.5,5.6 24,10 28,11.6 29,15.5 26.5,18.4 23,19
  tint ${crown} blob 8,15 4,14 3,11 6,8 10,7 12,3 17.5,1 22.5,3 24,8 28,9.6 28,13 23,13 20,15.5 14,13.5
`
const drop = (x: number, y: number): string => `
  blue+0.8 oval ${x} ${y} 5 5
  soft blue+1.4 box ${x + 2} ${y - 2} 1 3
`
const flake = (x: number, y: number): string => `
  white=5 box ${x - 1} ${y - 1} 3 3
  white=5 dots ${x - 2},${y} ${x + 2},${y} ${x},${y - 2} ${x},${y + 2}
  glass=4 dots ${x - 1},${y - 1} ${x + 1},${y - 1} ${x - 1},${y + 1} ${x + 1},${y + 1}
`

export const NATURE = {
  autumn: `
    wood line 2.4 16,22 17,29
    orange blob =16,2.6! 13.4,8.4 9.6,6.6! 10.6,13.4! 3.4,10.4! 5.6,15.6! 3,18.4! 10,22! 9,25! 16,24!
    red=3 line 1 15.5,8 15.5,23
    both red=3 line 1 15,19 8,14
    +1 line 2 12,9 13,13
  `,
  cat: `
    both orange blob 4.4,16! 4.4,3! 7,4 13.6,9!
    both pink=4 poly 6,11 6,6 10,9
    orange blob =16,7.4 9,8 3.4,14.6 3.6,21.6 9,27 16,28.4
    tint cream blob =16,17 11,19 9.6,23.6 12,28 16,29
    orange=1 box 15 8 2 4
    both orange=1 box 11 8 2 3
    both orange=1 box 4 17 3 1
    both orange=1 box 5 20 3 1
    both black=0 box 9 14 3 5 1
    white=5 dots 9,14 10,14 9,15 20,14 21,14 20,15
    pink=2 box 14 19 4 2 1
    wood=1 dots 15,21 16,21 14,23 17,23 13,22 18,22 15,22 16,22
  `,
  cloud: `
    plasterBlue blob 8,26 4,24 3,19.5 6,15.6 10,15 12,9.5 17.5,7.5 22.5,10.5 24,15.5 28,17 29,21.5 26.5,25.4 23,26
    tint white blob 8,22 4,20 3,17.5 6,13.6 10,13 12,7.5 17.5,5.5 22.5,8.5 24,13.5 28,15 28,19.5 23,20 20,22.5 14,20.5
  `,
  cotton: `
    wood line 2.6 16,21 15,29
    green blob 15,28! 18,23 24,22.6 28.6,25! 23,28.6
    both wood+0.6 blob 15,24! 8,24.6 3,19! 9,17!
    white oval 4 9 12 12
    white oval 16 9 12 12
    white oval 9 3 14 13
    white oval 10 11 12 12
    white=2 dots 14,14 15,15 18,17 12,7 13,6 20,13 7,13 24,14
  `,
  farm: `
    soil blob 3,28! 4,23.6 9,22 16,21 23,22 28,23.6 29,28!
    soil=1 dots 8,25 9,25 14,26 15,26 21,25 22,25 25,26 12,24 18,23
    green line 2.6 16,23 16,12
    green blob 16,15! 9,15.6 4,11 3.4,4! 11,4.6 15.6,9
    green+0.5 blob 16,13! 16.6,7 21.6,3.4 28.6,4! 28,10.6 22.6,14
    green=1.6 line 1 7,7 13,13
    green=1.6 line 1 25,6 19,11
  `,
  fire: `
    red blob 17,2.6! 18,8 23,12 25.6,18 24,25 16,29 8,25 6,18.6 9,12.6! 11,15.6 13,14 13.4,8
    soft orange blob 17,9! 18.4,14 22,18 22,23.6 16,28 10,24.6 9.6,19! 12.6,20 15.4,16
    soft yellow+1 blob 16.6,17! 19.6,22 18.6,26 15.6,27.6 12.6,25.4 13,22.6
  `,
  indigo: `
    green bow 2 16,29 15,20 16,10
    both leaf blob 15,27! 10,28 4,24.6 3,20.6! 9,20 13,23
    both leaf+0.5 blob 15,20! 10,20 6,16.6 5.6,13! 11,13 14,16
    both purple oval 10.5 12 5.6 6
    both blue oval 11 7.6 5 6
    blue oval 13 3 6 7
    +1 dots 12,13 18,13 12,9 17,9 14,5
  `,
  moon: `
    yellow blob 19,3! 10,4 3.6,11 4.4,21 12,28.4 21.6,27.6 28,20! 21,21 14.6,16 14.6,8.6
    fine yellow+1 blob 24,4! 25,7.6 28.6,8.6! 25,9.8 24,13.4! 22.8,9.8 19.4,8.6! 22.8,7.6
    -0.8 oval 8 13 4 4
    -0.8 oval 13 21 4 3
  `,
  park: `
    wood box 9 18 5 11
    leaf oval 3 9 12 12
    leaf oval 11 9 12 12
    leaf+0.4 oval 4 3 18 15
    soft leaf+0.4 oval 6 9 14 11
    +1 dots 9,7 10,6 13,9 14,8 6,13 7,12 17,12 18,11 11,14 12,13
    -1 dots 17,17 18,17 20,16 21,15 8,18 9,18 14,18 15,17
    woodDark box 17 22 2 7
    woodDark box 26 22 2 7
    red box 15 16 14 2
    red box 15 19 14 2
    red+0.6 box 14 23 15 3 1
  `,
  hen: `
    red blob 11,11! 10,5 13,5.6 16,2.6 19,5.6 22,5 21,11!
    white blob =16,8 9.6,10.4 6.4,17 4.6,25 9,28.4 16,28.6
    both red oval 12.6 20 3.8 6.6
    yellow poly 12.4,18 16,15.6 19.6,18 16,22.6
    both black=0 box 10 14 2 4 1
    both pink=4 box 8 19 3 2
  `,
  pig: `
    both pink-0.4 blob 4.4,14! 3,4.6! 8,4.6 13,8!
    pink+0.5 blob =16,6.6 9,8 3.6,15 4,22.6 9,27.4 16,28.4
    pink-0.4 oval 10 17 12 8.4
    both pink=0 box 13 20 2 3
    both black=0 box 9 13 2 4 1
  `,
  cow: `
    both yellow blob 9,10! 6,6.6 7,2.6! 9.6,5.6 13,7!
    both wood blob 9,10! 4.6,9.6 2.4,12! 5,15 9,15!
    white blob =16,6 10,7.6 7.6,13 8,22 16,25
    tint wood blob 17,5 25,6 26,17 19,17.6
    pink+0.6 box 7 19 18 10 4
    both pink=0 box 11 22 2 3
    both black=0 box 11 13 2 4 1
  `,
  paw: `
    wood+1 blob =16,15 11,17.6 7,23 8,27.6 12,28.4 16,27
    both wood+1 oval 9 3.6 6.4 9
    both wood+1 oval 3 10.6 6 8.4
  `,
  rain: `
    ${cloud('plasterBlue', 'white')}
    ${drop(6, 22)}
    ${drop(13, 24)}
    ${drop(20, 22)}
  `,
  snow: `
    ${cloud('plasterBlue', 'white')}
    ${flake(8, 24)}
    ${flake(16, 26)}
    ${flake(24, 24)}
  `,
  spring: `
    ${[0, 72, 144, 216, 288]
      .map(
        (angle) => `
      turn ${angle}
      pink+0.5 blob 16,16! 11,11 10.6,6 14,3! 16,5! 18,3! 21.4,6 21,11
    `,
      )
      .join('')}
    turn 0
    soft red-0.5 oval 13 13.4 6 6
    yellow=5 dots 16,10 11,14 21,14 13,20 19,20 15,15 16,16
  `,
  storm: `
    ${cloud('steel-1', 'steel')}
    yellow+0.5 poly 17,14 9,22.6 14.6,22.6 12.4,29 22.6,19.6 17,19.6 20.6,14
  `,
  sun: `
    ${[0, 45, 90, 135, 180, 225, 270, 315]
      .map(
        (angle) => `
      turn ${angle}
      orange poly 16,2.4 12.4,9 19.6,9
    `,
      )
      .join('')}
    turn 0
    yellow oval 7 7 18 18
    yellow=5 bow 2 10.4,15 12,11.6 15,10.4
    both yellow=0 box 12 15 2 3
    both orange=4 box 9 18 3 2
    yellow=0 bow 1 14,19 15,20 16,20 17,19
  `,
  water: `
    blue blob 16,2.6! 20,10 25,17 24,25 16,29 8,25 7,17 12,10
    blue=5 bow 2.4 10.6,18.4 11,21.6 13,24
  `,
  winter: `
    ${[0, 60, 120]
      .map(
        (angle) => `
      turn ${angle}
      soft glass+0.5 line 3 16,3 16,29
      both soft glass+0.5 line 2.4 16,10 11.6,5.6
      both soft glass+0.5 line 2.4 16,22 11.6,26.4
    `,
      )
      .join('')}
    turn 0
    white=5 box 15 15 2 2
  `,
}
