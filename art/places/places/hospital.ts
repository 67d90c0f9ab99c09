/** The hospital: a ward with two newborns, the doctor's room, the dispensary, and a waiting area. */
import { ramps } from '../../tools/palette'
import { planks, tiles } from '../materials'
import { slippers } from '../pieces/bedroom'
import { clock, doormat, inlay, plant, threshold, windowWith } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import {
  admissions,
  magazineTable,
  numberCaller,
  playMat,
  stretcher,
  toyAmbulance,
  toyBricks,
  waitingSeats,
} from '../pieces/hospital-hall'
import { hiddenLight } from '../pieces/lamps'
import { aquarium, pouf, sideArmchair } from '../pieces/living'
import { row } from '../pieces/adapted-pieces'
import { balloons } from '../pieces/signs-of-life'
import {
  dispensary,
  doctorsDesk,
  examinationCouch,
  eyeChart,
  medicineShelves,
  scanner,
  skeleton,
  weighingScales,
  xRays,
} from '../pieces/surgery'
import {
  bedPanel,
  bedsideLocker,
  cot,
  dressingTrolley,
  dripStand,
  heartMonitor,
  wardBed,
  wardScreen,
  wheelchair,
} from '../pieces/ward'
import { floorEmblem, floorLine, swingDoor, vendingMachine, waterCooler } from '../pieces/work-rooms'
import { mint, railedWall, terrazzo } from '../pieces/work-surfaces'
import type { Place } from '../place'

const floor = terrazzo(mint, 48, 3.5)

export const hospital: Place = {
  w: 896,
  h: 624,
  foreground: true,
  rooms: [
    {
      x: 16,
      y: 16,
      w: 352,
      h: 288,
      floor: terrazzo(ramps.cream, 32, 3),
      wall: railedWall(ramps.glass, ramps.white, ramps.woodPale),
    },
    {
      x: 384,
      y: 16,
      w: 208,
      h: 288,
      floor: tiles(ramps.tile, 16, ramps.glass),
      wall: railedWall(mint, ramps.teal, ramps.white),
    },
    { x: 608, y: 16, w: 272, h: 288, floor, wall: railedWall(ramps.cream, ramps.green, ramps.woodPale) },
    { x: 16, y: 304, w: 864, h: 304, floor },
    { x: 16, y: 392, w: 320, h: 216, floor: planks(ramps.woodPale) },
    { x: 656, y: 488, w: 224, h: 120, floor: tiles(ramps.tile, 16, ramps.glass) },
    { x: 448, y: 608, w: 64, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [480, 566] },
  pieces: [
    // Upper left: the ward
    ...row(2, 208, (i) => [
      [bedPanel(i + 1), 56, 56],
      [heartMonitor(), 20, 124],
      [wardBed(i ? 'pink' : 'blue'), 58, 180, `patient_bed_${i}`],
      [bedsideLocker(i ? 'fruit' : 'flowers'), 114, 116],
    ]),
    [windowWith('yellow'), 150, 76],
    [sideArmchair('left', 'yellow'), 134, 178],
    [dripStand(), 338, 172],
    [slippers(), 78, 198],
    [cot('pink'), 22, 286],
    [cot('blue'), 70, 286],
    [balloons(), 116, 286],
    [dressingTrolley(), 248, 280],
    [wardScreen(), 304, 296],
    // Upper middle: the doctor's room
    [xRays(), 392, 66],
    [examinationCouch(), 388, 124],
    [eyeChart(), 484, 66],
    [weighingScales(), 520, 116],
    [skeleton(), 554, 120],
    [doctorsDesk(), 452, 236],
    [plant('snake', 'teal'), 548, 300],
    // Upper right: the dispensary
    [swingDoor('orange', 'bowl', 'canteen'), 632, 96],
    [clock(), 702, 48],
    [medicineShelves(), 728, 118],
    [dispensary(), 750, 236],
    // Lines on the floor that show the way
    [threshold(352), 16, 306],
    [threshold(208), 384, 306],
    [floorLine(3, 110, 'blue'), 470, 450],
    [floorLine(273, 3, 'blue'), 200, 343],
    [floorLine(3, 39, 'blue'), 200, 343],
    [floorLine(3, 146, 'red'), 479, 450],
    [floorLine(3, 110, 'orange'), 488, 450],
    [floorLine(176, 3, 'orange'), 488, 343],
    [floorLine(3, 230, 'orange'), 661, 343],
    // Lower left: the waiting area
    [inlay(320, 216), 16, 608],
    [waitingSeats('teal', 'coat'), 24, 440],
    [magazineTable(), 130, 440],
    [waitingSeats('teal', 'paper'), 176, 440],
    [numberCaller(), 292, 436],
    [playMat(), 26, 596],
    [toyAmbulance(), 108, 586],
    [toyBricks(), 96, 534],
    [pouf('red'), 40, 560],
    [waitingSeats('yellow', 'bear'), 196, 530],
    [{ ...aquarium(), spots: [] }, 258, 604],
    // Lower middle and right: the entrance and the scanner
    [floorEmblem('cross', 'teal', 'white'), 438, 512],
    [admissions(), 560, 446],
    [vendingMachine('teal'), 826, 444],
    [waterCooler(), 794, 444],
    [stretcher(), 776, 336],
    [wheelchair(), 548, 600],
    [wheelchair(), 600, 600],
    [floorLine(224, 120, 'yellow'), 656, 608],
    [scanner(), 742, 578],
    [wardScreen(), 664, 600],
    [plant('palm', 'white'), 392, 604],
    [hiddenLight(320), 488, 200],
    [hiddenLight(340), 760, 210],
    [hiddenLight(360), 170, 500],
    [hiddenLight(380), 590, 440],
    [doormat(), 456, 604],
    [streetDoor('glass', 'street', 64), 448, 624],
  ],
}
