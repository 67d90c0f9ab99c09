/** Icons of food and drink, and of things in kitchens and bars. */
export const FOOD = {
  bar_prep: `
    woodPale box 3 23 26 6 2
    hedge+0.4 oval 3 8 18 18
    cream=4 oval 5.6 10.6 12.8 12.8
    hedge=4 oval 7 12 10 10
    cream=4 box 11.4 12 1.2 10; cream=4 box 7 16.4 10 1.2
    steel+1.2 blob 23,12! 29,12! 29,18 26.6,23 23,25.6!
    red box 23 3 4 10 1
  `,
  chef: `
    white blob =16,3.4 12,4 10,6 5.6,6.4 3.2,11 5,15.6 9,17! 9,22! 16,22!
    -1 line 1 12,12 12,19
    -1 line 1 19,12 19,19
    -0.6 line 1 15,14 15,19
    white box 8 21 16 7 1
    red=3 box 8 23 16 2
  `,
  cocktail: `
    glass oval 8 25 16 4
    glass box 15 17 2 9
    glass+0.5 blob =16,20! 14.6,19! 3,6! 16,6!
    tint pink blob =16,20! 14.6,18! 6,9! 16,9!
    red oval 11 7.6 5 5
    green line 1 14,8 19,3
    yellow oval 21 2.6 8 8
    yellow=5 oval 23 4.6 4 4
    white=5 line 1 7,8 11,12
  `,
  cocktail_shaker: `
    steel+0.6 box 12 3 8 6 2
    steel+0.6 blob =16,8! 12,8! 9,10 7,14! 16,14!
    steel+0.6 blob =16,14! 7,14! 9,28! 10,29! 16,29!
    white=5 line 2 10.4,17 11.6,26
    -1 line 2 20.4,16 19.4,27
    yellow box 6 13 20 2 1
    yellow box 11 7 10 2 1
    white=5 dots 13,4 14,4 13,5
  `,
  coffee: `
    white oval 3 22 26 7
    white bow 2.6 22,14.5 27,14 26.5,19 21,20.5
    white blob =16,11! 6,11! 6.4,19 10,25! 16,25!
    woodDark=2 box 8 11 16 3 1
    fine woodDark=4 box 10 12 6 1
    teal=3 box 7 17 17 2
    fine white=4 line 1 12,8 11,7 11,6 12,5 12,4 11,3
    fine white=4 line 1 18,8 17,7 17,6 18,5 18,4 17,3
  `,
  cooking: `
    turn 45
    wood box 14 20 5 12 1
    turn 0
    asphalt oval 6 3 23 23
    -1 oval 9 6 17 17
    white oval 10 8 11 10
    soft white oval 15 7 9 9
    soft white oval 14 12 10 9
    yellow oval 14 10 7 7
    yellow=5 box 15 12 2 2
  `,
  drink: `
    red line 2.6 16,16 22,4.4
    glass poly 8,9 27,9 25,29 10,29
    tint orange poly 6,13 28,13 26,28 8,28
    orange=5 box 9 13 17 1
    white=4 box 14 17 4 4 1
    white=4 box 19 21 4 4 1
    white=5 line 1 10,11 11,25
    yellow oval 3 5 10 10
    yellow=5 oval 5 7 6 6
    yellow=3 line 1 5,10 10,10
    yellow=3 line 1 8,7 8,12
  `,
  drink_research: `
    glass blob =16,6! 12,6! 12.4,13 4.6,25 6.4,29! 16,29!
    tint pink blob =16,18! 8,18! 3,26 6,30! 16,30!
    pink=5 box 10 18 12 1
    red=3 oval 17 21 5 5
    red=5 dots 18,22
    green=2 line 1 20,21 22,18
    white=5 dots 12,23 14,26 15,21 10,26
    white=5 line 1 13,9 13,13
    steel box 10 4 12 3 1
    yellow oval 19 3 9 9
    yellow=5 oval 21 5 5 5
  `,
  ice_cream: `
    woodPale blob =16,15! 8,15! 14.6,28.6 16,29
    woodPale=1.5 line 1 12,17 19,24
    woodPale=1.5 line 1 19,17 12,24
    pink blob 8,16 5.4,13 7.6,8 12,6 16,8 19,13 17,16.6
    cream blob 14,16 13,12 15,7.4 20,5.6 25,8.4 26.4,13 24,16.4 19,17
    red oval 13 2.6 6 6
    pink=5 dots 9,10 10,9
    red=5 dots 14,4
  `,
  meal: `
    wood line 2 13,13 22,3
    wood line 2 17,13 27,5
    white oval 6 9 20 10
    -0.6 dots 11,12 14,11 17,12 20,11 10,14 16,14
    green=3 dots 12,11 13,11 18,13 19,13
    red blob =16,15! 3,15! 5,22 10,27! 16,27!
    red box 11 26 10 3 1
    white=4 box 5 18 22 2
    red=5 line 1 6,16 7,17
  `,
  plate: `
    steel+0.8 box 4 13 3 16 1
    steel+0.8 box 2 3 7 11 2.4
    steel=0 box 4 2 1 7; steel=0 box 6 2 1 7
    steel+0.8 blob 29,3! 29,18! 25,18! 25.4,8
    red box 26 18 3 11 1
    white oval 7 7 18 18
    blue=4 oval 9 9 14 14
    white=2.5 oval 10.4 10.4 11.2 11.2
    white=4 oval 11.6 11.6 10 10
  `,
  restaurant: `
    yellow oval 13.4 3 5.4 5.4
    steel+0.6 blob =16,7 9,9 4.6,15 4,22! 16,22!
    white=5 bow 2.4 7.6,17 9,13 12.6,10.6
    white oval 3 20 26 8
    +0.6 box 8 22 15 1
  `,
  snack: `
    woodPale oval 3 5 26 24
    pink+0.4 blob 16,5.4 8,7 3.6,13 4.6,19 8,21 10,24 14,22.6 18,25 22,22 26,21 28.6,15 25,8
    cut oval 12 12 8 7
    white=5 line 2 9,10 11,9
    yellow=5 line 2 21,9 23,10
    teal=3 line 2 7,15 8,17
    white=5 line 2 24,15 24,17
    purple=3 line 2 14,8 16,8
    teal=3 line 2 17,22 19,21
    yellow=5 line 2 11,20 13,21
  `,
}
