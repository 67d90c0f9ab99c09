/** One room with its bathroom: a bed for one or two, a table, and the rest is up to whoever lives here. */
import type { MapRect } from '@/game/scene/map/map-data'
import { ramps } from '../../tools/palette'
import { panelled, planks, tiledWall, tiles } from '../materials'
import type { Piece, Place } from '../place'
import { bathMat, mirror, shower, toilet, towelRail, washbasin, washingMachine } from '../pieces/bathroom'
import { deskChair, sharedBed, slippers, writingTable } from '../pieces/bedroom'
import { airConditioner, doormat } from '../pieces/decor'
import { innerDoor, streetDoor } from '../pieces/doors'
import { bought, tvFromBehind } from '../pieces/living'
import { partition } from '../pieces/walls'

const box = (x: number, y: number, width: number, height: number): MapRect => ({ x, y, width, height })
const floor = planks(ramps.wood, 72)
const bathTiles = tiles(ramps.tile, 16, ramps.plasterBlue)

const bathFloor: Piece = {
  name: 'bath-floor',
  w: 192,
  h: 96,
  layer: 'floor',
  bare: true,
  draw: (c) => c.rect(0, 0, 192, 96, bathTiles),
}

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
      door: 'bathroom_door',
      sides: [
        [47, 176],
        [48, 140],
      ],
    },
  ],
  pieces: [
    [bathFloor, 32, 160],
    [mirror(42), 42, 46],
    [towelRail('yellow', 'white'), 98, 44],
    [washbasin(), 34, 86],
    [toilet(), 96, 92],
    [bought(washingMachine(), 'washing_machine'), 130, 86],
    [shower(), 176, 90],
    [bathMat('pink'), 128, 116],
    [partition(192, panelled(ramps.plasterBlue), [0, 32, 62]), 32, 160],
    [innerDoor('white', 32, 62), 32, 160, 'bathroom_door'],
    [airConditioner(), 96, 114],
    [writingTable(), 72, 182, 'desk'],
    [deskChair('yellow'), 88, 206, 'desk_seat'],
    [sharedBed('blue', true), 148, 238, 'bed'],
    [sharedBed('blue', false), 179, 238, 'bed_single'],
    [slippers(), 122, 236],
    [tvFromBehind(), 162, 350],
    [doormat(), 104, 346],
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
