/** The main buttons of the game screen. They may fill 30 x 30 pixels. */
/** The eyes of our residents: dark lashes, a glint, an iris that brightens downwards. */
const eye = (x: number, y: number, iris: string): string => `
  black=0 box ${x} ${y} 3 3
  fine ${iris}=1 box ${x + 1} ${y + 1} 2 2
  white=5 dots ${x + 1},${y + 1}
  ${iris}=3 box ${x} ${y + 3} 3 1
  ${iris}=5 box ${x} ${y + 4} 3 1
`

export const DOCK = {
  backpack: `
    woodDark bow 2.4 12,6 12,4 16,3 20,4 20,6
    both red-0.6 box 2 17 6 10 3
    both yellow=4 box 3 19 3 2
    red blob =16,4.4 10,5 6.6,9 5.6,16 5.6,28! 7.4,30! 16,30!
    teal box 5 6 22 6 3
    both teal=1 box 8 6 1 6
    both woodPale box 10 5 3 14 1
    both yellow=4 box 10 14 3 3
    red+0.4 box 9 19 14 10 3
    -1 box 10 22 12 1
    yellow oval 14 21 4 4
  `,
  phone: `
    blue-0.6 box 5 2 19 28 4
    glass=5 box 7 5 15 21 1
    glass=4 poly 7,17 19,5 22,5 22,9 7,24
    red=3 box 8 7 6 5 1
    yellow=3 box 15 7 6 5 1
    green=3 box 8 13 6 5 1
    purple=3 box 15 13 6 5 1
    orange=3 box 8 19 6 5 1
    teal=3 box 15 19 6 5 1
    white=5 dots 10,8 11,8 9,9 10,9 11,9 12,9 10,10 11,10
    white=5 dots 9,14 10,15 11,15 12,14 10,16 11,16
    white=5 dots 16,15 17,15 18,15 19,15 17,14 18,16
    white=5 dots 10,20 10,21 11,21 10,22
    white=5 dots 16,22 17,21 18,22 19,20 17,22 19,21 19,22
    white=4 box 12 27 5 1
    red blob 24.4,5.4! 22.8,3 19.6,3.4 19.4,6.8 24.4,12.6! 29.4,6.8 29.2,3.4 26,3
    red=5 dots 21,5 21,6
  `,
  role: `
    glass=4 box 4 4 24 24
    glass=5 poly 4,18 18,4 23,4 4,23
    teal blob 5,29! 6,26 11,25 21,25 26,26 27,29!
    brick-0.8 blob =16,5 9,6.4 6.4,12 6.6,20 9,24! 16,24!
    both skin3 box 7 16 2 4
    soft skin3 blob =16,8 9,9 8,14 8.4,20 12,24.4 16,25
    brick blob 8,17! 6.4,11 9,6 16,4.4 23,6 25.6,11 24,17! 22.4,14 20,12! 17,14.4 12,13.4! 10.6,14.4
    brick=5 bow 1 10,9 13,7 17,7
    ${eye(11, 15, 'green')}
    ${eye(18, 15, 'green')}
    both pink=4 box 9 20 2 1
    red=1 dots 14,21 15,22 16,22 17,21
    yellow box 2 2 3 28 1
    yellow box 27 2 3 28 1
    yellow box 2 2 28 3 1
    yellow box 2 27 28 3 1
    both yellow+0.6 oval 1.6 1.6 5 5
    both yellow+0.2 oval 1.6 25.4 5 5
    red oval 14 26 4 4
  `,
  wiki: `
    green-0.4 box 2 6 28 23 2
    cream blob 16,8! 12,5 7,4.6 4,5.6! 4,25.6! 8,24.6 12,25 16,27.6!
    cream blob 16,8! 20,5 25,4.6 28,5.6! 28,25.6! 24,24.6 20,25 16,27.6!
    -0.8 box 14 9 2 17
    blue=4 box 6 8 7 7
    green=3 poly 6,15 6,12 9,10 13,14 13,15
    yellow=4 box 11 8 2 2
    cream=0.6 box 6 17 7 1
    cream=0.6 box 6 19 5 1
    cream=0.6 box 6 21 7 1
    cream=0.6 box 19 16 7 1
    cream=0.6 box 19 18 5 1
    cream=0.6 box 19 20 7 1
    cream=0.6 box 19 22 6 1
    orange=3 blob 20.5,9! 23,12 20.5,15! 18,12
    red=3 box 24 5 3 8
    red=2 box 26 5 1 8
    red=3 dots 24,13 26,13
  `,
  player: `
    blue box 9 26 14 4 1
    white box 7 22 18 5 2
    skin3 line 5 23,18 27.4,12
    skin3 line 4.4 8.6,15 5.4,9.6
    skin3 line 4.4 12,14 10.6,5.6
    skin3 line 4.4 16.4,14 16.4,4.2
    skin3 line 4.4 20.6,14 22.4,6
    soft skin3 blob 6.6,14 11,12.4 22.4,12.4 25,16 23,22! 9,22! 7,18
    skin3=2 dots 14,13 14,14 18,13 18,14 10,14 10,15
    red=4 blob 15,16! 13,14 11,15.4 11.6,18 15,21! 18.4,18 19,15.4 17,14
  `,
  assets: `
    wood blob 3,15! 3,6 7,2 25,2 29,6 29,15!
    both tint yellow box 7 1 3 6
    woodDark=1 blob 5,15! 5,7 8,5 24,5 27,7 27,15!
    yellow oval 12 6 8 6
    yellow oval 4 10 8 6
    yellow oval 20 10 8 6
    teal oval 20 7 5 5
    yellow oval 14 10 8 6
    red poly 8,8 13,8 15.4,11 10.5,15.6 5.6,11
    red=5 dots 8,9 9,9 8,10
    yellow=5 dots 16,11 17,11 22,12 14,7 15,7
    wood box 2 16 28 14 2
    -1 box 3 23 26 1
    both yellow box 5 16 4 14
    yellow box 2 15 28 3 1
    yellow box 13 17 6 8 1
    woodDark=0 box 15 19 2 3
  `,
}
