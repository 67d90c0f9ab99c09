/** Icons for the interface itself: buttons, messages, awards. */
export const SIGNS = {
  achievement: `
    both yellow bow 2.4 9,7 4.6,7.5 5.5,12.5 11,15
    yellow blob =16,3! 8,3! 8.4,11 12.4,17 14,18.5! 14,23! 16,23!
    -1 box 8 5 16 1
    wood box 9 23 14 6 1
    yellow=4 box 13 25 6 2
    yellow=5 bow 1.6 10.5,7 11,11 12.5,14
    orange=3 blob 16,7! 17.6,10 20,10.6! 18,12.6 18.6,15.4! 16,14 13.4,15.4! 14,12.6 12,10.6! 14.4,10
  `,
  activity: `
    skin3-0.5 bow 2.8 14,16 9,15.4 6.4,19
    navy+1 bow 3.8 14,22 10.6,26 6.6,25
    red blob 3,23! 6.4,22.6! 7,28.6! 3.6,28.6
    blue+0.4 bow 3.8 15,21.6 20.6,22.6 20,27
    red box 18 26 7.4 3 1
    yellow line 6.6 16.6,15.6 15,20
    skin3 bow 2.8 17.6,16.6 22,19 26,16
    skin3 box 13 4 12 10 4
    wood blob 12,12! 11,6 15,2.6 22,2.6 26,6.6! 19,6.6 16,8 15.4,12!
    red=3 box 12 6 12 2
    black=0 box 21 9 2 3
  `,
  announcement: `
    wood box 11 18 5 10 2
    red blob 3,12! 9,11 17,9.5 25,3.5! 25,24.5! 17,19 9,18 3,17.6!
    tint cream box 3 4 7 20
    yellow oval 23 3 5 22
    -1.5 oval 24.5 7 2.6 14
    red=5 bow 1 12,12.5 17,11 21,8.5
  `,
  bell: `
    yellow oval 13 3 6 6
    orange oval 13 23 6 6
    yellow blob =16,5 11,6.6 8.6,11 8,18 4.6,22! 5,25! 16,25!
    -1 box 4 21 24 1
    yellow=5 bow 2 12,10 11,14 10.8,17
  `,
  calendar: `
    white box 4 5 24 24 2
    tint red box 4 5 24 8
    both steel box 9 3 3 6 1
    plasterBlue=2 box 7 16 4 4
    plasterBlue=2 box 14 16 4 4
    plasterBlue=2 box 21 16 4 4
    plasterBlue=2 box 7 22 4 4
    red=3 box 14 22 4 4
    plasterBlue=2 box 21 22 4 4
  `,
  clock: `
    red oval 3 3 26 26
    white oval 6.5 6.5 19 19
    navy=2 dots 15,8 16,8 15,23 16,23 8,15 8,16 23,15 23,16
    navy=1 line 2 16,16 16,10.6
    navy=1 line 2 16,16 20,18
    red=3 box 15 15 2 2
  `,
  contacts: `
    yellow box 24 5 5 6 1
    red box 24 12 5 6 1
    blue box 24 19 5 6 1
    teal box 5 3 21 26 2
    -1 box 8 3 1 26
    cream=4 oval 13 8 8 9
    cream=4 box 13 18 8 2
    cream=4 box 11 19 12 6 2
    cream=2.4 box 11 24 12 1
  `,
  credit: `
    red-0.4 box 8 5 21 15 2
    blue box 3 10 24 17 2
    navy=1 box 3 13 24 3
    yellow box 6 19 5 5 1
    white=4 box 15 20 9 2
    blue=5 box 5 11 10 1
  `,
  energy: `
    yellow poly 18,3 5,18.4 13,18.4 9.6,29 27,13 18.6,13 23.4,3
    yellow=5 line 1.6 17.5,5 9,15.4
  `,
  exchange: `
    green poly 3,6 18,6 18,3 28.6,9 18,15 18,12 3,12
    orange poly 29,20 14,20 14,17 3.4,23 14,29 14,26 29,26
  `,
  flag: `
    wood box 6 5 3 24 1
    yellow oval 5 3 5 5
    red blob 10,7! 14,6 19,8.5 24,8.5 28.6,6.6! 28.6,20! 24,22 19,21.5 14,19 10,20!
    yellow=4 blob 19,9.6! 20.4,12.6 23.6,13! 21.4,15.4 22,18.6! 19,17 16,18.6! 16.6,15.4 14.4,13! 17.6,12.6
  `,
  gacha: `
    turn -20
    teal box 5 7 12 18 2
    turn 20
    blue box 15 7 12 18 2
    turn 0
    purple box 9 5 14 24 2
    purple=5 box 11 7 10 1
    purple=5 box 11 26 10 1
    yellow+0.4 blob =16,10! 14.4,14.4! 10.4,14.8! 13.2,18! 12.2,22.6! 16,20.2!
  `,
  game: `
    purple blob =16,10! 10,8 5.4,10 3,20 4.4,25.6 8.4,25 12,20.6! 16,20.6!
    white=4 box 8 12 2 6
    white=4 box 6 14 6 2
    yellow=4 box 22 11 3 3 1
    red=4 box 20 15 3 3 1
    teal=5 box 24 15 3 3 1
    navy=1 box 14 14 4 2
  `,
  gift: `
    red box 5 14 22 15 1
    red+0.5 box 3 9 26 6 1
    both yellow blob 16,9! 14,4 9.6,3 7,6 9,8.6
    both cut dots 10,6 11,6
    yellow box 13 9 6 20
    +0.6 box 3 9 26 1
  `,
  globe: `
    wood box 8 26 16 3 1
    yellow bow 2.4 21,3.4 28,10 26,20 17,24.6 9,22.5
    yellow box 15 24 3 3
    blue oval 4 3 20 20
    tint green blob 7,7 12,4 15,6 13,10 9,12 6,11
    tint green blob 15,12 20,11 22,14 19,20 15,18
    blue=5 dots 7,7 8,6 7,8
  `,
  group: `
    both teal blob 2.6,25! 3,18.6 8,16 13,18.6 13,25!
    both skin5 box 3.6 7 9 10 4
    both woodDark+1 blob 3,12! 3.6,6.4 8,4.6 12.4,6.4 13,12! 10.6,9.6 5.4,9.6
    both black=0 box 6 12 1 2; both black=0 box 9 12 1 2
    red+0.4 blob =16,20.4 10,22.4 8,29! 16,29!
    skin3 box 10 10 12 12 5
    yellow blob =16,7.4 11,9 9.4,16! 12.6,13.4 16,12!
    both black=0 box 12.6 15.6 2 3
    fine both pink=4 box 11 19 2 1
  `,
  hardship: `
    green bow 2.4 12,23 12,13 15,6 20,5 23.4,9
    green blob 12,20! 8,19 4.6,14.6! 9.6,15
    purple blob 22,8! 27,11 28.6,17! 25.4,16 24,19.6! 21.4,16 18,18! 18.6,12
    yellow=3 box 20 9 4 2
    purple-0.5 blob 24,27 27,24.4 29,27 27,29
    brick poly 7,24 18,24 16.6,29 8.4,29
    brick+0.5 box 6 21 13 4 1
  `,
  health: `
    green blob =16,9! 13,5.4 8.6,4.4 4.2,7 3.4,12.6 6.6,19.6 16,28.6!
    white=4 box 13.6 10 4.8 13
    white=4 box 9.6 14 12.8 5
    green=5 bow 2 6.4,12 7,9
  `,
  heart: `
    red blob =16,9! 13,5.4 8.6,4.4 4.2,7 3.4,12.6 6.6,19.6 16,28.6!
    red=5 bow 2.4 7.4,12.4 7.6,9.6 9.6,8
  `,
  hourglass: `
    glass blob =16,6! 8,6! 8.4,11 14,16 8.4,21 8,26! 16,26!
    tint yellow blob =16,11! 9,11! 11,14.4 15,17! 16,17!
    tint yellow blob =16,19 12,22 8,24! 8,26! 16,26!
    yellow=4 box 15 15 2 6
    white=5 line 1 10,8 10,10
    wood box 5 3 22 4 1
    wood box 5 25 22 4 1
  `,
  key: `
    turn 45
    yellow box 13.6 12 4.8 17
    yellow box 18 20 5 3.4
    yellow box 18 25.4 5 3.4
    yellow oval 9 1 14 14
    cut oval 13 4.6 6 5.4
  `,
  lock: `
    steel bow 3.6 9.6,16 9.6,8 16,5 22.4,8 22.4,16
    yellow box 5 14 22 15 3
    woodDark=1 oval 13.5 17 5 5
    woodDark=1 box 15 20 2 5
    yellow=5 box 7 16 5 2
  `,
  log: `
    plaster box 7 5 18 22
    woodPale=1 box 10 10 12 2
    woodPale=1 box 10 14 9 2
    woodPale=1 box 10 18 11 2
    both red box 3 3 4 5 1
    both red box 3 24 4 5 1
    plaster box 5 3 22 5 1
    plaster box 5 24 22 5 1
  `,
  mail: `
    cream box 3 7 26 19 2
    -1 line 1 5,24 13,16
    -1 line 1 26,24 18,16
    cream+0.5 blob 4,7! 28,7! 18.4,17 13.6,17
    red oval 12.5 12.5 7 7
    red=5 dots 14,14 15,14 14,15
  `,
  map: `
    plaster poly 3,7 12,4 12,25 3,28
    plaster-1 poly 12,4 20,7 20,28 12,25
    plaster poly 20,7 29,4 29,25 20,28
    tint green blob 3,20 8,18 12,21 16,27 10,28 2,29
    tint water bow 3.4 2,11 8,11 13,13 16,9 18,3
    red=2 dots 9,15 11,16 13,18 15,19 17,19 19,17
    red=2 line 2 21.6,11 26.4,15.8
    red=2 line 2 26.4,11 21.6,15.8
  `,
  marketplace: `
    turn -45
    orange blob =16,5! 13,6! 9,10! 9,27! 10,28.6! 16,28.6!
    woodDark=1 oval 14 8 4 4
    orange=5 line 1 11,11 11,22
    turn 0
    white=4 blob 18.5,17! 17,14.6 13.6,15 13.4,18.4 18.5,24! 23.6,18.4 23.4,15 20,14.6
    fine red=4 bow 1 10,10 9,6 5,3 3,5 5,9 10,10
  `,
  menu: `
    wood box 4 3 24 26 2
    soft plaster+0.5 box 7 6 18 20 1
    red=3 box 9 9 4 3
    woodDark=2 box 14 9 9 3
    yellow=3 box 9 14.5 4 3
    woodDark=2 box 14 14.5 9 3
    green=3 box 9 20 4 3
    woodDark=2 box 14 20 9 3
  `,
  message: `
    teal blob 8,5! 24,5! 28.6,9.6 28.6,17.6 24,22! 15,22! 9,28.6! 9.4,22! 8,22! 3.4,17.4 3.4,9.6
    white=4 box 8 12 4 4 1
    white=4 box 14 12 4 4 1
    white=4 box 20 12 4 4 1
  `,
  mind: `
    pink blob =16,5! 12,3.4 7.4,5 4,9.6 3.2,15 4.6,21 8,25.6 12.6,28 16,26!
    pink=1 line 1 16,5 16,26
    both pink=1 bow 1 4,13 7,14 9,11 12,11
    both pink=1 bow 1 5,20 9,20 11,17 14,17
    both pink=1 bow 1 9,5 10,8
    both pink=1 bow 1 11,26 10.5,23
  `,
  money: `
    turn -8
    green-0.6 box 5 4 23 13 1
    turn 0
    green+0.5 box 3 8 25 15 1
    -1 box 5 10 21 11
    +1 box 6 11 19 9
    green=2 oval 9 11 9 9
    yellow oval 15 15 14 14
    -1 oval 18 18 8 8
    +1 oval 19 19 7 7
    fine yellow=1 poly 22,19 24.6,22 22,25 19.4,22
    yellow=5 dots 18,18 19,17 17,19
  `,
  mood: `
    white oval 3 26 3 3
    white oval 8 23 5 4
    white blob 10,20 5,18.6 3,14 5.6,9.6 8,5 13,4.6 17,3 22,4.6 26,7.6 28.6,12 27.6,17 23,20 16,21
    both pink=4 box 7 13 3 2
    both navy=1 box 11 9 2 4
    navy=1 bow 1 13,14 15,16 17,16 19,14
  `,
  news: `
    plasterBlue box 23 8 6 21 2
    white box 3 4 22 25 1
    navy=2 box 6 7 16 4
    water=3 box 6 14 8 7
    green=3 poly 6,21 10,16.6 14,21
    steel=2 box 16 14 6 2
    steel=2 box 16 18 6 2
    steel=2 box 6 23 16 2
  `,
  pin: `
    grass oval 7 24 18 5
    red blob =16,2.6 10,4.6 6.6,10.6 8.6,17 16,27!
    white oval 12 7 8 8
    red=5 bow 1.6 8.8,12 9.4,8.4 11.4,6
  `,
  receipt: `
    white poly 6,3 26,3 26,29 22.7,26 19.3,29 16,26 12.7,29 9.3,26 6,29
    steel=2 box 9 7 14 2
    steel=3 box 9 11 8 2
    steel=3 box 20 11 3 2
    steel=3 box 9 15 8 2
    steel=3 box 20 15 3 2
    green=3 box 14 19 9 4
  `,
  scratch: `
    red box 3 6 26 18 2
    both cut oval 0.4 12.4 5 5
    soft steel+0.6 box 7 9 18 12 1
    yellow=5 poly 7,9 21,9 18,13 20,14 16,17 17,18 14,21 7,21
    red=3 poly 9,11 16,11 16,13 13,19 10.4,19 13,13.4 9,13.4
    yellow oval 17 17 12 12
    yellow=2 oval 20 20 6 6
    yellow=4 oval 21 21 5 5
  `,
  search: `
    turn -45
    wood box 13.6 19 4.8 12 1
    steel oval 6.5 0.4 19 19
    glass oval 9.5 3.4 13 13
    glass=5 bow 2 12,9.9 13,6.9 16,6
  `,
  settings: `
    steel box 13 3 6 26 1
    steel box 3 13 26 6 1
    turn 45
    soft steel box 13 3 6 26 1
    soft steel box 3 13 26 6 1
    turn 0
    soft steel oval 6 6 20 20
    -0.8 oval 9 9 14 14
    cut oval 11 11 10 10
  `,
  spectator: `
    both white oval 3 7 12.4 18
    teal=2 oval 8 12 7 10
    teal=2 oval 21 12 7 10
    black=0 oval 9.6 14 5 7
    black=0 oval 22.6 14 5 7
    white=5 box 10 14 2 3
    white=5 box 23 14 2 3
  `,
  star: `
    yellow blob =16,2.6! 11.8,10.4! 3,11.8! 9.2,18.6! 8,28.6! 16,24.4!
    yellow=5 line 2 15,8.5 13,12.4 8,13.4
  `,
  stocks: `
    blue box 4 21 6 8
    yellow box 13 17 6 12
    red box 22 13 6 16
    green line 3 4.6,15 11,9.6 15,12 23,5.6
    green poly 19,3 28,3 28,12
  `,
  warning: `
    yellow blob =16,3! 14,4.4 3.6,25 4.6,28! 16,28!
    woodDark=1 poly 14,10 18,10 17.4,20 14.6,20
    woodDark=1 box 14 22 4 3 1
    yellow=5 line 1 13,9 6,23
  `,
}
