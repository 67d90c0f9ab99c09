/** Icons of furniture, appliances and housework. */
export const HOME = {
  air_conditioner: `
    white box 3 5 26 13 2
    plasterBlue=1 box 6 14 20 2
    -0.6 box 5 11 22 1
    teal=4 box 22 7 4 2
    blue+0.6 bow 2 9,20 7,23.6 10,26 8,28.4
    blue+0.6 bow 2 16,20 14,23.6 17,26 15,28.4
    blue+0.6 bow 2 23,20 21,23.6 24,26 22,28.4
  `,
  bed: `
    wood box 3 4 4 25 2
    wood box 25 12 4 17 2
    wood-0.4 box 6 23 20 4
    white-0.6 box 7 16 18 8
    cream+0.6 box 7 10 9 7 3
    blue blob 13,18! 15,13.6 18,12.6! 25,12.6! 25,24! 13,24!
    white=4 blob 14,18! 16,13! 18,13! 16.6,18! 16.6,24! 14,24!
    blue=5 dots 20,15 23,18 20,21 19,18
  `,
  broom: `
    turn 45
    wood box 14.4 -1 3.4 20 1
    yellow blob =16,16! 13,16! 10,22 9.4,28.4! 16,28.4!
    -1 line 1 13,21 12,29
    -1 line 1 16,20 16,29
    -1 line 1 19,21 20,29
    red=3 box 11.4 18.4 9.4 2.4
  `,
  computer: `
    steel box 12 20 8 5
    white box 3 3 26 18 2
    navy=2 box 6 6 20 12
    teal=3 box 8 8 7 2
    yellow=4 box 8 12 10 2
    pink=4 box 17 8 5 2
    white box 4 24 24 5 1
    steel=3 box 6 26 20 1
  `,
  laundry: `
    white box 4 3 24 26 2
    plasterBlue=2 box 4 9 24 1
    red=3 box 7 5 3 3
    teal=3 box 11 5 3 3
    steel=2 box 18 5 8 2
    steel oval 7 11 18 17
    blue oval 10 13.6 12 12
    white=5 bow 2.4 11,19 14,17.6 17,20 21,18.4
    blue=5 dots 12,16 13,15
  `,
  plug: `
    both steel box 10 3 3 9 1
    orange blob =16,10! 7,10! 7,16 10,21 14,22! 16,22!
    asphalt bow 3 16,22 16,26 20,28 26,26
    orange=5 line 2 9,12.6 9,15.6
  `,
  robot_vacuum: `
    steel blob =16,9! 3,12! 3,20 8,26 16,28
    white oval 3 5 26 15
    -0.7 oval 7 7 18 10
    +0.8 oval 8 8 17 9
    teal oval 14 10 5 4
    navy=1 box 9 20 14 5 2
    both teal=5 box 11 21 3 3 1
  `,
  shoe: `
    white blob 3,24! 29,24! 29,27 26,29! 4,29!
    cream box 8 5 7 8 2
    red blob 3.4,9! 9,10 13,8! 16,14 21,17.6 27,19 29,24! 3,24!
    tint white blob 24,17 30,19 30,25 23,25
    white=5 line 2 12,13 16,10.6
    white=5 line 2 15,17 19,14.4
    cream=4 blob 5,17 10,19.6 17,20.4 10,22.4 4,21.6
  `,
  sleep: `
    white blob 4,5 10,4 16,5 22,4 28,5 28.6,12 28,20 4,20 3.4,12
    wood oval 7 5 18 18
    skin3 oval 9 9 14 14
    tint wood blob 8,13! 8,7! 24,7! 24,13! 20,10.6 15,12.4 11,12
    both wood=0 box 11 15 3 1
    both wood=0 dots 10,14 14,14
    both pink=4 box 10 17 2 1
    skin3=0 dots 15,18 16,18
    blue blob 3,21! 16,20! 29,21! 29,28 16,29 3,28
    tint white box 2 20 28 3
    both yellow=4 box 8 25 2 2
    yellow=4 box 15 25 2 2
  `,
  storage: `
    wood box 4 6 24 23 1
    wood=1 box 7 9 18 17
    wood+0.6 box 8 10 16 4
    wood+0.6 box 8 15.6 16 4
    wood+0.6 box 8 21 16 4
    soft woodPale poly 7,22 21,9 25,9 25,13 11,26 7,26
    both steel=5 dots 5,7 5,27
  `,
  supply: `
    white bow 2.4 16,8 16,4.4 10,4.4
    white box 12 7 8 4 1
    green blob =16,10! 12,10! 8,14 7.6,20 8,28! 9,29! 16,29!
    white=4 box 10 16 12 10 1
    fine blue=3 box 15 17 2 3
    blue=3 oval 13 19 6 6
    blue=5 dots 14,21 14,22
    green=5 line 2 10,13 10,14
  `,
  television: `
    both steel line 1.6 15,9 9,3.4
    both wood line 3 8,27 7,29
    wood box 3 8 26 20 3
    soft water box 6 11 15 14 4
    water=5 bow 2 8.6,17 9.6,14 12.6,13
    yellow oval 23 12 4 4
    red oval 23 17 4 4
    woodDark=1 box 23 22 4 1
    woodDark=1 box 23 24 4 1
  `,
  vacuum_cleaner: `
    steel bow 2.6 23,14 22,6 15,3.4 9,8 7,24
    steel+0.6 blob 3,29! 3,26 6,23! 9,23! 12,26 12,29!
    red blob 14,25 14,18 18,13 25,13 29,18 29,25!
    soft white box 18 16 7 5 2
    yellow=4 box 25 17 2 3
    black+0.6 oval 14 21 8 8
    black+0.6 oval 24 23 6 6
    yellow=4 box 17 24 2 2
    yellow=4 box 26 25 2 2
  `,
}
