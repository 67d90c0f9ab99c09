/** A gym in an old factory: five treadmills, iron before a mirror, a ring, and a punching bag in a knitted jumper. */
import { ramps } from '../../tools/palette'
import { planks, tiles } from '../materials'
import { boxingRing, punchBag, ringBell } from '../pieces/boxing'
import { clock, doormat, plant } from '../pieces/decor'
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
import { row } from '../pieces/roles'
import {
  benchPress,
  clubWall,
  dumbbellRack,
  factoryWindow,
  heronMural,
  kettlebells,
  liftingPlatform,
  mirrorWall,
  plateTree,
  rubber,
  spinBike,
  sprintTrack,
  squatRack,
  treadmill,
} from '../pieces/workout'
import type { Place } from '../place'

const maple = planks(ramps.woodPale, 140, 8)

export const gym: Place = {
  w: 864,
  h: 608,
  rooms: [
    { x: 16, y: 16, w: 440, h: 576, floor: maple, wall: clubWall },
    { x: 456, y: 16, w: 392, h: 576, floor: rubber, wall: clubWall },
    { x: 16, y: 336, w: 440, h: 256, floor: tiles(ramps.tile, 16, ramps.plasterBlue, -0.5) },
    { x: 360, y: 592, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [384, 548] },
  targets: { ring_0: [700, 484], ring_1: [776, 456] },
  blocked: [[608, 548, 240, 44]],
  pieces: [
    // Running and riding, with a view
    ...row(3, 108, () => [[factoryWindow(), 28, 74]]),
    ...row(3, 108, () => [[treadmill(), 30, 156]]),
    ...row(2, 108, () => [[treadmill(), 30, 250]]),
    [spinBike('teal'), 246, 248],
    [spinBike('yellow'), 320, 248],
    [floorFan(), 346, 140],
    [heronMural(), 380, 93],
    [waterCooler(), 484, 118],
    [gymBall('teal'), 400, 240],
    // Iron
    [mirrorWall(232), 516, 82],
    [dumbbellRack(), 530, 122],
    [plateTree(), 692, 122],
    [squatRack(), 756, 126],
    [liftingPlatform('orange'), 560, 226],
    [liftingPlatform('teal'), 660, 226],
    [benchPress(), 466, 242],
    [kettlebells(), 780, 232],
    [clock(), 490, 46],
    [sprintTrack(832), 16, 336],
    // Boxing
    ...boxingRing(608, 400),
    [punchBag('leather'), 504, 410],
    [punchBag('jumper'), 504, 572],
    [punchBag('taped'), 420, 440],
    [ringBell(), 560, 584],
    [skippingRope(), 660, 262],
    // Changing, stretching, and the way in
    [lockers(), 18, 428],
    [scales(), 158, 426],
    [slatBench(), 30, 500],
    [shoes(), 60, 520],
    [yogaMat('purple'), 220, 420],
    [yogaMat('teal'), 270, 420],
    [gymBall('pink'), 320, 384],
    [juiceDesk(), 190, 546],
    [plant('palm', 'orange'), 18, 588],
    [plant('snake', 'teal'), 410, 590],
    [doormat(), 360, 588],
    [streetDoor('orange', 'street'), 360, 608],
  ],
}
