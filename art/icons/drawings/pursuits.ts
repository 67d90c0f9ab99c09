/** Icons of work, hobbies and care. */
export const PURSUITS = {
  fishing: `
    wood bow 2.6 5,27 8,14 15,5.6 24,3.6
    red line 4 4.8,27 6,21
    white=4 line 1 24,5 24,10
    blue+0.6 poly 22,22 28.6,29.4 22,27.4 15.6,29.4
    soft blue+0.6 blob 23,9! 28,14 27.4,20 22,25.6! 16.6,20 17,13.6
    tint white-0.6 blob 23,9! 14,15 21,25! 19.6,17
    black=0 box 23 13 2 2
    fine -1.4 bow 1 21,16 24,17.4 27,16.6
  `,
  gym: `
    steel box 8 13.6 16 5
    both blue box 5 6 5 20 2
    both blue-0.6 box 3 10 3 12 1
    steel=5 box 12 14.6 8 1
  `,
  haircut: `
    turn 24
    steel+0.6 blob 14,19! 14,5 16,1! 18,5 18,19!
    turn -24
    steel+0.6 blob 14,19! 14,5 16,1! 18,5 18,19!
    turn 0
    both red oval 5 19 9.4 10
    both cut oval 8 22 3.6 4
    steel=1 box 15 15 2 2
  `,
  jobs: `
    woodDark bow 2.6 11,10 11,5 16,4 21,5 21,10
    wood box 3 9 26 19 2
    -1 box 3 18 26 1
    both yellow box 7 16 3 5 1
    yellow box 14 16 4 5 1
    wood=5 box 5 11 8 1
  `,
  leisure: `
    white=2 line 1 16,23 16,25 15,26 15,28
    red poly 16,20 19,24 13,24
    red blob =16,2.6 10,4 6.4,10 8.4,17 16,22
    red=5 bow 2.6 9.8,12 10.4,8 13,5.8
  `,
  martial: `
    red blob 6,19 4,12 7,5 14,3 22,3.6 27,8 28,14 25,20! 9,20!
    red blob 4,11 7,9 11,12 14,14.6 12,18 7,18 3.4,15
    white box 9 20 16 8 1
    red=3 box 9 23 16 2
    red=5 bow 2 12,6 16,5 20,5.6
  `,
  medical: `
    steel bow 2.6 11,10 11,5 16,4 21,5 21,10
    white box 3 8 26 20 3
    red=3 box 13.6 11 4.8 14
    red=3 box 9 15.6 14 5
  `,
  music: `
    purple box 11 5 3 19
    purple box 24 3 3 19
    purple poly 11,5 27,3 27,9 11,11
    purple oval 4 19.6 10 8.4
    purple oval 17 17.6 10 8.4
    purple=5 line 1 13,7 24,5.6
  `,
  needle: `
    red box 6 12 13 14
    fine -1 line 1 6,16 18,14; fine -1 line 1 6,20 18,18; fine -1 line 1 6,24 18,22
    woodPale box 3 8 19 4 1.6; woodPale box 3 25 19 4 1.6
    red=4 bow 1.6 19,16 22,12 21,5 26,6
    steel+1.4 poly 24,4 26,2.6 29,4 28,18 26.4,29.4 25,18
    steel=0 box 26 5 1 4
  `,
  police: `
    navy+0.4 blob =16,4! 11,5 3.4,9 3,12 7,17! 16,17!
    blue-1 box 6 16 20 5
    yellow=4 box 6 18 20 1
    black+0.4 blob =16,20! 6,20! 4.6,24 9,25.6 16,27.6
    yellow blob =16,5! 14.6,8! 11.4,8.4! 13.6,11! 12.6,15! 16,13.4!
    yellow=5 dots 15,9 16,9
  `,
  singer: `
    turn 42
    asphalt blob =16,14! 12.6,14! 14,31 16,31.6
    yellow box 11.6 11.6 8.8 3.4 1
    steel oval 9.6 0 13 13
    steel=1.6 line 1 11,5 20,5
    steel=1.6 line 1 11,9 20,9
    steel=1.6 line 1 14,1 14,11
    steel=1.6 line 1 18,1 18,11
  `,
  songbook: `
    blue box 5 3 22 26 2
    -1 box 8 3 1 26
    white=4 box 25 5 1 22
    yellow=4 box 14 9 2 11
    yellow=4 box 21 8 2 10
    yellow=4 poly 14,9 23,7 23,10 14,12
    yellow=4 oval 11 18 5 4
    yellow=4 oval 18 16 5 4
  `,
  songwriting: `
    white box 4 3 20 26 1
    fine steel=3 box 7 8 14 1
    fine steel=3 box 7 11 14 1
    fine steel=3 box 7 14 14 1
    navy=2 oval 8 13 4 3
    navy=2 box 11 7 1 8
    navy=2 oval 15 10 4 3
    navy=2 box 18 5 1 7
    turn 40
    yellow box 18 6 5 17
    pink box 18 3 5 4 1
    woodPale poly 18,23 23,23 20.5,29
    black=1 poly 19.6,27 21.4,27 20.5,29
  `,
  tailoring: `
    wood box 3 25 26 4 1
    teal blob 4,6! 26,6! 28,9 28,25! 20,25! 20,14! 12,14! 9,16 4,14
    steel box 6 15 3 5
    steel=4 box 7 20 1 5
    yellow oval 25 8 5 6
    red box 15 3 5 4 1
    teal=5 box 6 8 12 1
    white=4 box 14 24 6 2
  `,
}
