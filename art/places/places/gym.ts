/** A gym in an old factory, with treadmills and bikes, weights in front of a mirror, and a boxing ring. */
import { ramps } from '../../tools/palette'
import { planks, tiles } from '../materials'
import { laundryBasket } from '../pieces/bathroom'
import { boxingRing, punchBag, ringBell } from '../pieces/boxing'
import { clock, doormat, inlay, plant } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import { shoes } from '../pieces/household'
import {
  floorFan,
  gymBall,
  juiceDesk,
  lockers,
  scales,
  skippingRope,
  slatBench,
  waterCooler,
  yogaMat,
} from '../pieces/locker-room'
import { row } from '../pieces/adapted-pieces'
import {
  clubWall,
  cones,
  factoryWindow,
  heronMural,
  mirrorWall,
  rower,
  rubber,
  spinBike,
  sprintTrack,
  treadmill,
} from '../pieces/workout'
import { benchPress, dumbbellRack, kettlebells, liftingPlatform, plateTree, squatRack } from '../pieces/iron'
import { hiddenLight } from '../pieces/lamps'
import type { Place } from '../place'

const maple = planks(ramps.woodPale, 140, 8)

export const gym: Place = {
  w: 864,
  h: 608,
  rooms: [
    { x: 16, y: 16, w: 440, h: 576, floor: maple, wall: clubWall },
    { x: 456, y: 16, w: 392, h: 576, floor: rubber, wall: clubWall },
    { x: 16, y: 336, w: 176, h: 256, floor: tiles(ramps.tile, 16, ramps.plasterBlue, -0.5) },
    { x: 424, y: 336, w: 32, h: 256, floor: rubber },
    { x: 360, y: 592, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [384, 548] },
  targets: { ring_0: [708, 480], ring_1: [780, 468] },
  blocked: [[608, 548, 240, 44]],
  pieces: [
    // Upper left: treadmills and bikes at the windows
    ...row(3, 108, () => [[factoryWindow(), 28, 74]]),
    ...row(3, 108, () => [[treadmill(), 30, 156]]),
    ...row(2, 108, () => [[treadmill(), 30, 250]]),
    [spinBike('teal'), 246, 254],
    [spinBike('yellow'), 320, 254],
    [floorFan(), 336, 128],
    [heronMural(), 380, 93],
    [waterCooler(), 484, 118],
    [rower(), 356, 196],
    [gymBall('teal'), 408, 262],
    // Upper right: weights
    [mirrorWall(232), 516, 82],
    [dumbbellRack(), 530, 122],
    [plateTree(), 692, 122],
    [squatRack(), 756, 126],
    [liftingPlatform('orange'), 560, 226],
    [liftingPlatform('teal'), 660, 226],
    [benchPress(), 466, 242],
    [kettlebells(), 780, 232],
    [clock(), 488, 46],
    [inlay(176, 260), 16, 592],
    [sprintTrack(832), 16, 336],
    [cones(), 596, 300],
    // Lower right: boxing
    ...boxingRing(608, 400),
    [punchBag('leather'), 536, 416],
    [punchBag('jumper'), 456, 440],
    [punchBag('taped'), 476, 572],
    [ringBell(), 560, 584],
    [skippingRope(), 770, 268],
    // Lower left: lockers, exercise mats and the entrance
    [lockers(), 18, 428],
    [scales(), 156, 426],
    [slatBench(), 30, 512],
    [shoes(), 62, 534],
    [yogaMat('purple'), 210, 424],
    [yogaMat('teal'), 260, 424],
    [yogaMat('pink'), 310, 424],
    [gymBall('purple'), 366, 382],
    [juiceDesk(), 200, 544],
    [plant('palm', 'orange'), 18, 588],
    [laundryBasket(), 140, 586],
    [plant('snake', 'teal'), 408, 590],
    [hiddenLight(200), 724, 486],
    [hiddenLight(230), 656, 222],
    [hiddenLight(260), 176, 218],
    [hiddenLight(200), 280, 500],
    [hiddenLight(150), 500, 490],
    [doormat(), 360, 588],
    [streetDoor('orange', 'street'), 360, 608],
  ],
}
