/** One room with its bathroom: a bed for one or two, and a table. Residents add the rest of the furniture. */
import type { MapRect } from '@/game/scene/map/map-data'
import { ramps } from '../../tools/palette'
import { papered, parquet, tiledWall, tiles } from '../materials'
import { laundryBasket, mirror, shower, toilet, towelRail, washbasin, washingMachine } from '../pieces/bathroom'
import { deskChair, doubleBed, singleBed, slippers, writingTable } from '../pieces/bedroom'
import { doormat, sideAirConditioner } from '../pieces/decor'
import { innerDoor, streetDoor } from '../pieces/doors'
import { bookPile, fairyLights } from '../pieces/household'
import { hiddenLight } from '../pieces/lamps'
import { tvFromBehind } from '../pieces/living'
import { bought, raised } from '../pieces/adapted-pieces'
import { partition } from '../pieces/walls'
import type { Piece, Place } from '../place'

/**
 * Describes a small home whose one room is split by a partition at y 160, with the bathroom above
 * and the bedroom below. The fixed pieces are placed first, and the `furniture` part then tells in
 * plain rectangles where residents may put their own. Those rectangles repeat the walls and
 * doorways of the layout, so both have to be changed together. This helper only keeps them short.
 */
const box = (x: number, y: number, width: number, height: number): MapRect => ({ x, y, width, height })
/**
 * Shared by the room and the strip at the front door, so the parquet runs on to the threshold.
 */
const floor = parquet(ramps.woodPale)

/**
 * The bathroom's tiles are a piece on the floor layer, laid over the parquet. Placed at 32, 160,
 * they cover y 64 to 160: from the foot of the 64 px wall to the partition.
 */
const bathFloor: Piece = {
  name: 'bath-floor',
  w: 192,
  h: 96,
  layer: 'floor',
  bare: true,
  // Draws in the piece's own coordinates, so it starts at 0, 0 and not at its place on the map.
  draw: (c) => c.rect(0, 0, 192, 96, tiles(ramps.tile, 16, ramps.plasterBlue)),
}

// The scene shows one of these beds. Both use the poses of the double bed: a single sleeper lies at `bed_2`.
const forTwo = doubleBed('blue', { requires_bed_capacity: 2 })
/**
 * The two overrides must follow the spread, or the single bed's own spots and footprint would win.
 */
const forOne = { ...singleBed('blue', { requires_bed_capacity: 1 }), spots: [], footprint: undefined }

/**
 * Depth decides what hangs in front: the fairy lights count as 114 + 46.05 = 160.05, between the
 * partition at 160 and the pictures at 160.1. The gate's two points lie on either side of the
 * partition, and each is the centre of a 24 px box in `doors`: 35 + 12 = 47 and 164 + 12 = 176.
 * The floor area begins at y 160, which keeps residents' furniture out of the bathroom.
 */
export const bedroom: Place = {
  w: 256,
  h: 384,
  foreground: true,
  rooms: [
    { x: 32, y: 0, w: 192, h: 352, high: 64, floor, wall: tiledWall(ramps.teal, ramps.cream) },
    { x: 96, y: 352, w: 64, h: 32, floor },
  ],
  spawn: { main: [124, 320] },
  gates: [
    {
      name: 'bathroom',
      sides: [
        [47, 176],
        [48, 140],
      ],
    },
  ],
  pieces: [
    // Upper part: the bathroom
    [bathFloor, 32, 160],
    [mirror(42), 42, 42],
    [towelRail('yellow', 'white'), 92, 44],
    [washbasin(), 34, 80],
    [toilet(), 96, 82],
    [bought(washingMachine(), 'washing_machine'), 131, 80],
    [shower(), 176, 86],
    [partition(192, papered(ramps.plaster), [0, 32, 58]), 32, 160],
    [innerDoor('white', 32, 58), 32, 160, 'bathroom_door'],
    [hiddenLight(280), 128, 110],
    // Lower part: the bedroom
    [raised(fairyLights(152), 46.05), 70, 114], // in front of the wall, but behind pictures on it
    [raised(sideAirConditioner(), 50), 32, 262],
    [writingTable(), 74, 182, 'desk'],
    [deskChair('yellow'), 90, 216, 'desk_seat'],
    [forTwo, 149, 238, 'bed'],
    [forOne, 180, 238, 'bed_single'],
    [slippers(), 204, 258],
    [bookPile(), 70, 348],
    [hiddenLight(340), 128, 260],
    [tvFromBehind(), 162, 352],
    [laundryBasket(), 34, 352],
    [doormat(), 104, 368],
    [streetDoor('teal', 'main_door', 64), 96, 384],
  ],
  furniture: {
    width: 256,
    height: 384,
    floorAreas: { main: [box(32, 160, 192, 192)] },
    wallAreas: [
      { room: 'main', bounds: box(72, 100, 56, 48), depth: 160.1 },
      { room: 'main', bounds: box(144, 100, 72, 48), depth: 160.1 },
    ],
    walls: [
      box(0, 0, 32, 352),
      box(224, 0, 32, 384),
      box(0, 352, 96, 32),
      box(160, 352, 64, 32),
      box(32, 0, 192, 64),
      box(64, 128, 160, 32),
    ],
    doors: [box(35, 164, 24, 24), box(36, 128, 24, 24), box(115, 364, 24, 24)],
  },
}
