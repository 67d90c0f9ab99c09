/** The shopping street: eight shops round a square with a fountain, and the bus that brings everybody. */
import { ramps } from '../../tools/palette'
import { asphalt, boards, bricks, cobbles, grass, pavers, render, slabs } from '../materials'
import { miniMarket, restaurant } from '../pieces/buildings'
import { conifer, flowerBed, tree } from '../pieces/nature'
import { butterflies, roundPlaza, treeBench } from '../pieces/park'
import { drain, kerb, lane, manhole, mend } from '../pieces/road'
import { behind, raised, row } from '../pieces/adapted-pieces'
import { marketTable } from '../pieces/shop'
import { barberPole, bookCart, busStop, flowerStall, neon, shopfront } from '../pieces/shopfronts'
import {
  bunting,
  fallen,
  falling,
  forgottenUmbrella,
  pigeons,
  puddle,
  smoke,
  waitingDog,
  watchingCat,
} from '../pieces/signs-of-life'
import {
  bench,
  bicycle,
  buskersCorner,
  car,
  fruitStand,
  hydrant,
  litterBin,
  mailbox,
  menuBoard,
  planter,
  streetLamp,
  terraceTable,
} from '../pieces/street'
import { fountain } from '../pieces/water'
import { edging } from '../pieces/yard'
import type { Place } from '../place'

/**
 * Composes a street scene from bands of ground, two rows of houses and the things between them.
 * The upper houses stand on y 264 and the lower ones on y 688, with the square in the gap of the
 * lower row. Each house carries the name of the exit behind its door, and the bus stop carries the
 * one to the world map, so the buildings are also the ways out. Walkers are held between the upper
 * houses and the road by two blocked bands, which leave y 264 to 780.
 */
export const commercialStreet: Place = {
  w: 1232,
  h: 896,
  ground: [
    [grass(), 0, 0, 1232, 260],
    [pavers(ramps.plaster, ramps.sand, 2.5), 0, 256, 1232, 440],
    [cobbles(ramps.plaza), 0, 312, 430, 160],
    [slabs(), 0, 262, 1232, 50],
    [slabs(), 0, 688, 1232, 92],
    [asphalt(), 0, 780, 1232, 116],
  ],
  blocked: [
    [0, 0, 1232, 264],
    [0, 780, 1232, 116],
  ],
  spawn: { main: [720, 700] },
  areas: { busking_area: [484, 372, 112, 56] },
  pieces: [
    ...row(13, 96, (i) => [
      [behind(i % 4 === 2 ? conifer(i) : tree(i % 2 ? 'hedge' : 'leaf', 1, i)), -10, 96 + (i % 3) * 8],
    ]),
    // The upper row of houses
    [miniMarket(272, 'convenience_store'), 0, 264],
    [
      shopfront({
        name: 'clothing-store',
        w: 216,
        h: 236,
        wall: render(ramps.pink, 4.5),
        main: 'purple',
        shows: 'clothes',
        exit: 'clothing_store',
      }),
      274,
      264,
    ],
    [restaurant(256, 'restaurant'), 490, 264],
    [smoke(), 692, 32],
    [
      shopfront({
        name: 'ice-cream-shop',
        w: 204,
        wall: boards(ramps.glass, 4.5, 10),
        main: 'pink',
        roof: 'tiles',
        shows: 'ice',
        door: 'teal',
        doorLeft: true,
        exit: 'ice_cream_shop',
        neon: neon('cone'),
      }),
      746,
      264,
    ],
    [
      shopfront({
        name: 'appliance-store',
        w: 280,
        h: 244,
        wall: bricks(ramps.plasterBlue, 4),
        main: 'blue',
        shows: 'appliances',
        exit: 'appliance_store',
        neon: neon('bolt'),
      }),
      952,
      264,
    ],
    // The lower row of houses
    [
      shopfront({
        name: 'tailor-studio',
        w: 204,
        wall: boards(ramps.woodPale, 4, 10),
        main: 'teal',
        roof: 'tiles',
        shows: 'sewing',
        door: 'yellow',
        exit: 'tailor_studio',
      }),
      0,
      688,
    ],
    [
      shopfront({
        name: 'workshop',
        w: 224,
        h: 224,
        wall: bricks(),
        main: 'green',
        shows: 'tools',
        door: 'woodPale',
        exit: 'workshop',
      }),
      204,
      688,
    ],
    [
      shopfront({
        name: 'barbershop',
        w: 224,
        h: 224,
        wall: bricks(ramps.plaster, 2.5),
        main: 'red',
        shows: 'hair',
        door: 'navy',
        doorLeft: true,
        exit: 'barbershop',
        neon: neon('scissors'),
      }),
      1008,
      688,
    ],
    [raised(barberPole(), 30), 998, 664],
    [raised(watchingCat(), 230), 150, 464],
    [bunting(580, 40), 428, 502],
    // In front of the upper houses
    [fruitStand(), 8, 292],
    [waitingDog(), 140, 296],
    [planter('cream'), 250, 288],
    [bench('teal'), 320, 316],
    [menuBoard(), 578, 292],
    [terraceTable('red'), 630, 350],
    [terraceTable('pink'), 820, 372],
    [terraceTable('teal'), 920, 384],
    [bicycle('blue'), 1040, 300],
    [bicycle('yellow'), 1062, 316],
    [mailbox(), 1130, 296],
    [streetLamp(), 474, 330],
    [streetLamp(), 730, 330],
    // Middle: market stalls on the left, a bench on the right
    [edging(442, 166), -6, 476],
    [flowerStall(), 30, 426],
    [marketTable('red', 'yellow', 'green'), 184, 416],
    [bookCart(), 326, 420],
    [bench(), 1060, 420],
    [forgottenUmbrella(), 1132, 422],
    [litterBin('blue'), 1160, 418],
    [planter('teal', 'red'), 1192, 420],
    // The square between the lower houses
    [roundPlaza(320, 180), 558, 640],
    [fountain(), 616, 606],
    [pigeons(), 690, 642],
    [pigeons(), 800, 440],
    [buskersCorner(), 492, 420],
    [fallen('pink'), 440, 660],
    [treeBench(tree('pink', 1.15, 3)), 446, 634],
    [falling('pink'), 452, 590],
    [treeBench(tree('leaf', 1.15, 2)), 884, 634],
    [flowerBed(110, ['yellow', 'white', 'orange'], 3), 662, 428],
    [butterflies(1), 680, 394],
    // The pavement in front of the lower houses
    [busStop('world_map_exit'), 500, 742],
    [planter('red', 'yellow'), 194, 712],
    [planter('cream', 'purple'), 1190, 712],
    [bench(), 790, 752],
    [litterBin(), 872, 750],
    [streetLamp(), 930, 768],
    [streetLamp(), 440, 768],
    [hydrant(), 300, 768],
    [bicycle('red'), 30, 722],
    [bench('teal'), 1096, 730],
    // Lower edge: the road
    [kerb(1232, 'up'), 0, 784],
    [lane(1232), 0, 864],
    [mend(96, 30), 340, 846],
    [manhole(), 760, 840],
    [drain(), 420, 790],
    [puddle(), 440, 808],
    [drain(), 930, 790],
    [car('yellow'), 110, 846],
    [car('teal'), 960, 846],
  ],
}
