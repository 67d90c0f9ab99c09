/** Status badges above a resident's head: 24 x 24 pixels. */
import { FOOD } from './food'
import { HOME } from './home'
import { sprout } from './items'
import { PURSUITS } from './pursuits'
import { SIGNS } from './signs'

/** Reuses a 32-pixel icon that is still clear at three quarters of its size. */
const small = (icon: string): string => `grid 32\n${icon}`

const shovel = (grip: string, blade: string): string => `
  turn 40
  wood box 10.6 4 3 12
  ${grip} box 8 1 8 4 2
  ${blade} blob =12,13! 7.6,13! 8,19 12,23!
`
const sack = (ramp: string, tie: string): string => `
  ${ramp} blob =12,4! 7,2.6! 8.6,7 3.6,13 3,19 6,22 12,22
  ${tie} box 8 6 8 2 1
`

export const BADGES = {
  coffee: `
    white bow 2 16,12 20,12 20,16 15,18
    white box 3 9 14 13 4
    woodDark=2 box 5 9 10 2 1
    teal=3 box 3 14 14 2
    white=5 line 1 10,6 9,5 9,4 10,3 10,2
  `,
  renovation_hammer: `
    turn 40
    red box 10 11 3.6 11 1
    steel+0.4 box 5 4.4 9 7 1
    steel+0.4 blob 14,4.4! 17.4,5.4 19,10! 14,9.4!
  `,
  hourglass: small(SIGNS.hourglass),
  ellipsis: `
    white blob 6,4! 18,4! 21.6,8 21.6,13 18,17! 12,17! 7,21.6! 7.4,17! 6,17! 2.4,13 2.4,8
    navy=2 box 6 9 2 3
    navy=2 box 11 9 2 3
    navy=2 box 16 9 2 3
  `,
  thermometer: `
    white box 8 2 8 14 4
    white oval 6 12 12 10
    red=3 oval 8 14 8 7
    red=3 box 11 6 2 9
    red=5 dots 9,16 10,15
    steel=2 dots 14,5 14,8 14,11
  `,
  phone: `
    blue-0.6 box 4 3 14 19 2
    glass=5 box 6 5 10 13
    red=3 box 7 7 3 3
    green=3 box 12 7 3 3
    yellow=3 box 7 12 3 3
    purple=3 box 12 12 3 3
    white=4 box 9 19 4 1
    red oval 14 2 7 7
    red=5 dots 16,4 17,4 16,5
  `,
  spatula: `
    turn 40
    wood box 10.4 14 3.4 8 1
    steel box 11 10 2 5
    steel+0.4 box 6.6 2.4 10.6 9 2
    steel=0 box 8.4 4.4 1.4 5
    steel=0 box 11.3 4.4 1.4 5
    steel=0 box 14.2 4.4 1.4 5
  `,
  cocktail_shaker: small(FOOD.cocktail_shaker),
  bar_prep: small(FOOD.bar_prep),
  drink_research: small(FOOD.drink_research),
  listening_badge: `
    purple bow 2.6 4,14 4.4,8 8,4 16,4 19.6,8 20,14
    both purple box 2 12 5 9 2
    both purple=5 box 3 14 1 3
    yellow=4 box 12 9 1 8
    yellow=4 dots 13,9 14,10 14,11
    yellow=4 box 10 15 3 3
  `,
  songwriting_badge: small(PURSUITS.songwriting),
  fork: `
    steel+0.4 box 7 2 2 8
    steel+0.4 box 11 2 2 8
    steel+0.4 box 15 2 2 8
    soft steel+0.4 blob 7,9! 17,9! 16,12 13.6,14! 13.6,22! 10.4,22! 10.4,14! 8,12
  `,
  drink: small(FOOD.drink),
  toothbrush: `
    turn 45
    teal box 9 0 4 24 2
    white box 13 2 4 8 1
    white=2 box 13 4 4 1
    white=2 box 13 7 4 1
  `,
  hand_wash: `
    skin3 line 3 5,12 3.4,8
    skin3 line 3 8.6,12 8,4.4
    skin3 line 3 12.4,12 12.6,3.4
    skin3 line 3 16,12 17,5.4
    soft skin3 blob 3.6,10 10,9 17.6,10 17.6,15 15,18 7,18 4,15
    blue+0.6 blob 20,6! 22,10 20,12 18,10
    glass+1 oval 2 15 7 7
    glass+1 oval 14 14 8 8
    glass+1 oval 8 16 6 6
    white=5 dots 4,17 16,16 10,18
  `,
  bubbles: `
    glass+0.6 oval 2 9 13 13
    glass+0.6 oval 13 2 9 9
    glass+0.6 oval 16 14 6 6
    white=5 dots 5,13 5,12 6,11 15,5 16,4 17,16
  `,
  tv: `
    both steel line 1.6 11,7 7,2.6
    both wood=1 box 5 20 3 2
    wood box 2 7 20 13 2
    soft water box 4 9 11 9 2
    water=5 line 1 6,12 8,10
    yellow=4 box 17 9 3 3 1
    red=3 box 17 13 3 3 1
  `,
  laptop: `
    steel box 4 3 16 13 1
    soft blue+0.6 box 6 5 12 9
    white=5 line 1 7,9 10,6
    steel+0.6 box 2 16 20 4 1
    steel=2 box 9 17 6 1
  `,
  textbook: `
    blue-0.4 box 2 5 20 17 2
    cream blob 12,7! 8,4 4,4! 4,19! 8,18.6 12,21!
    cream blob 12,7! 16,4 20,4! 20,19! 16,18.6 12,21!
    -1 box 11 8 2 12
    green=3 box 5 7 4 4
    both wood=1 box 5 13 4 1
    both wood=1 box 5 15 4 1
    wood=1 box 15 7 4 1
    wood=1 box 15 9 3 1
    wood=1 box 15 11 4 1
  `,
  dumbbell: small(PURSUITS.gym),
  sewing: small(PURSUITS.tailoring),
  grain_bag: `
    ${sack('woodPale', 'red')}
    wood=1 box 11 10 2 10
    both wood=1 line 1 10,13 8,11
    both wood=1 line 1 10,16 8,14
    both wood=1 line 1 10,19 8,17
  `,
  broom: `
    turn 45
    wood box 10.4 0 3 12
    yellow blob =12,11! 10,11! 7,16 6.6,21! 12,21!
    red=3 box 8 12.6 8 2
    -1 line 1 10,16 9.4,21
    -1 line 1 14,16 14.6,21
  `,
  map: `
    plaster poly 2,5 9,3 9,19 2,21
    soft plaster-1 poly 9,3 15,5 15,21 9,19
    soft plaster poly 15,5 22,3 22,19 15,21
    soft water blob 2,8! 6,8 9,5! 9,8! 6,11 2,11!
    soft green blob 2,16! 6,14 9,17! 9,19! 2,21!
    red=2 dots 11,13 13,12
    red=2 line 1 17,8 20,11
    red=2 line 1 20,8 17,11
  `,
  bandage: `
    turn -45
    skin5 box 0 7.6 24 8.8 4
    soft cream box 8 7.6 8 8.8
    cream=1 dots 10,10 13,10 10,13 13,13
    skin5=1 dots 3,11 5,13 18,10 20,12
  `,
  washing_machine: small(HOME.laundry),
  box: `
    woodPale-0.6 box 3 9 18 13 1
    woodPale+0.4 poly 6,4 18,4 21,9 3,9
    cream=3 box 10 4 4 9
    woodPale=0 box 5 18 4 1
  `,
  shovel: shovel('wood', 'orange-0.8'),
  seed_bag: `
    ${sack('leaf', 'yellow')}
    white=4 oval 6 9 12 12
    ${sprout(12, 19)}
  `,
  watering_can: `
    teal bow 2 10,9 11,4 16,4 20,8 20,13
    teal line 3 9,18 5,10
    teal+0.6 poly 2,9 7,6 8.4,8.6 3.6,12
    teal box 9 10 12 12 2
    -1 box 9 13 12 1
    yellow=4 box 13 16 4 4 1
  `,
  harvest_bag: `
    green blob 8,8! 4,3 8,2! 10,7!
    orange oval 5 5 6 8
    red oval 10 3 8 8
    green oval 15 6 5 6
    woodPale blob 3,10! 21,10! 22,16 19,22 12,22 5,22 2,16
    woodPale+0.6 box 2 9 20 3 1
  `,
  scissors: `
    turn 22
    steel+0.6 blob 10.6,14! 10.6,4 12,1! 13.4,4 13.4,14!
    turn -22
    steel+0.6 blob 10.6,14! 10.6,4 12,1! 13.4,4 13.4,14!
    turn 0
    both red oval 3 14 8 8
    both cut box 5 16 4 4 1
  `,
  flask: `
    glass blob =12,3! 9,3! 9,9 3,19 4,22! 12,22!
    tint green blob =12,14! 6,14! 0,23! 12,23!
    steel box 7 2 10 2 1
    white=5 dots 9,17 13,19 14,16
  `,
  shovel_steel: shovel('blue', 'steel+0.6'),
  money_bag: `
    ${sack('wood', 'red')}
    yellow oval 7 10 10 10
    yellow=1 poly 12,12 15,15 12,18 9,15
  `,
  calculator: `
    steel-0.6 box 4 2 16 20 2
    green=5 box 6 4 12 5
    green=1 box 13 5 4 3
    ${[11, 14, 17].map((y) => `white=4 box 6 ${y} 3 2\nwhite=4 box 10.5 ${y} 3 2\norange=4 box 15 ${y} 3 2`).join('\n')}
  `,
}
