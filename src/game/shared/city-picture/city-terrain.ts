/** Paints the ground of the city map, the same every time. Later strokes cover earlier ones. */
import { keysOf } from '@/app/labels/keys-of'
import {
  worldMapDistricts,
  worldMapHeight,
  worldMapNodes,
  worldMapRoads,
  worldMapWidth,
  type MapPoint,
} from '@/game/core/world/city-map-layout'
import { pointAlongLine } from '@/game/core/world/map-travel'
import { farmBeds } from './city-props'
import type { Brush } from './terrain-brush'

const tuftSeed = 20260927

/** Points from a list of x, y, x, y, … */
const line = (...numbers: number[]): MapPoint[] =>
  numbers.flatMap((x, index): MapPoint[] => (index % 2 ? [] : [[x, numbers[index + 1]!]]))

const times = (count: number) => Array.from({ length: count }, (_, index) => index)

// prettier-ignore
const lawns: [colour: string, outline: MapPoint[]][] = [
  ['lawn-north', line(0,0, 730,0, 730,52, 530,52, 530,100, 64,100, 64,324, 0,324)],
  ['lawn-residential', line(0,477, 91,477, 91,535, 55,535, 55,1004, 433,1004, 433,1120, 0,1120)],
  ['lawn-park', line(515,826, 656,826, 656,804, 878,804, 878,842, 1068,842, 1068,1071, 990,1071, 990,1120, 515,1120)],
  ['lawn-farm', line(1166,425, 1600,425, 1600,1120, 1190,1120, 1190,990, 1166,990)],
]

// prettier-ignore
const river = line(-40,426, 240,426, 340,402, 414,380, 674,380, 776,414, 954,414, 1070,370, 1380,370, 1500,410, 1640,410)

// prettier-ignore
const pondBank = line(
  827,840, 920,840, 920,852, 956,852, 956,874, 979,874, 979,924, 967,924, 967,951,
  931,951, 931,964, 848,964, 848,952, 819,952, 819,922, 807,922, 807,869, 827,869,
)

// prettier-ignore
const parkPath = line(576,1060, 751,1060, 751,993, 789,993, 789,811, 1009,811, 1009,1010, 1042,1010)

export function paintCityTerrain(brush: Brush): void {
  for (const paint of [grass, riverBed, courts, homes, farm, park, roads, bridges, crossings]) paint(brush)
}

function hedge({ rect }: Brush, left: number, y: number, blocks: number): void {
  for (const x of times(blocks).map((block) => left + 15 * block)) {
    rect(x, y, 14, 13, 'hedge-shadow')
    rect(x + 1, y - 3, 12, 12, 'hedge')
    rect(x + 3, y - 3, 6, 3, 'hedge-light')
  }
}

function fence({ rect }: Brush, left: number, y: number, sections: number): void {
  for (const x of times(sections).map((section) => left + 17 * section)) {
    rect(x, y + 5, 18, 4, 'fence-shadow')
    rect(x, y + 14, 18, 4, 'fence-shadow')
    rect(x, y, 4, 24, 'fence')
    rect(x, y, 2, 19, 'fence-light')
  }
}

function court({ rect, paving }: Brush, x: number, y: number, width: number, height: number): void {
  rect(x - 3, y - 3, width + 6, height + 6, 'court-edge')
  paving(x, y, width, height)
  rect(x, y + height - 2, width, 2, 'court-shade')
}

function grass({ rect, polygon }: Brush): void {
  rect(0, 0, worldMapWidth, worldMapHeight, 'grass')
  for (const [colour, outline] of lawns) polygon(outline, colour)
  let state = tuftSeed
  const somewhere = (length: number) => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    return Math.floor(((state / 2 ** 32) * length) / 4) * 4
  }
  for (let tuft = 0; tuft < 230; tuft++) {
    const [x, y] = [somewhere(worldMapWidth), somewhere(worldMapHeight)]
    rect(x, y, 3, 5, 'tuft-dark')
    rect(x + 5, y - 3, 3, 8, 'tuft-light')
  }
}

function riverBed({ rect, polyline }: Brush): void {
  polyline(river, 96, 'river-bank')
  polyline(river, 86, 'shore')
  polyline(river, 72, 'river-edge')
  polyline(river, 62, 'water')
  const course = river.map(([x, y]) => ({ x, y }))
  for (const k of times(90)) {
    const { x, y } = pointAlongLine(course, (k + 0.2) / 90)!
    rect(x - 7, y + ((k % 3) - 1) * 16, 10 + (k % 4) * 4, 2, k % 2 ? 'ripple-dark' : 'ripple-light')
  }
}

function courts(brush: Brush): void {
  court(brush, 69, 29, 378, 276)
  court(brush, 548, 37, 504, 267)
  court(brush, 1167, 29, 337, 276)
  hedge(brush, 552, 293, 12)
  hedge(brush, 884, 293, 10)
  hedge(brush, 1174, 292, 7)
  hedge(brush, 1380, 292, 7)
  court(brush, 548, 452, 508, 288)
  hedge(brush, 551, 728, 9)
  hedge(brush, 933, 728, 8)
  brush.paving(775, 690, 88, 53)
  brush.rect(770, 689, 4, 48, 'plaza-rail')
  brush.rect(863, 689, 4, 48, 'plaza-rail')
}

function homes(brush: Brush): void {
  brush.paving(81, 679, 350, 34)
  brush.paving(235, 709, 34, 174)
  brush.paving(85, 856, 345, 26)
  brush.rect(93, 535, 150, 131, 'garden-west')
  brush.rect(274, 507, 150, 161, 'garden-east')
  hedge(brush, 97, 672, 7)
  hedge(brush, 294, 673, 8)
  hedge(brush, 88, 879, 7)
  hedge(brush, 305, 879, 7)
  fence(brush, 100, 515, 7)
  fence(brush, 294, 495, 7)
}

function farm(brush: Brush): void {
  brush.polyline(line(1285, 515, 1285, 611, 1370, 611, 1370, 879), 20, 'farm-path')
  brush.polyline(line(1182, 605, 1488, 605), 20, 'farm-path')
  for (const { x, y, width, height } of farmBeds) {
    brush.rect(x - 3, y - 3, width + 6, height + 6, 'bed-edge')
    brush.rect(x, y, width, height, 'soil')
    for (let furrow = y + 5; furrow < y + height; furrow += 9) brush.rect(x + 3, furrow, width - 6, 2, 'furrow')
  }
  fence(brush, 1184, 849, 10)
  fence(brush, 1401, 849, 5)
  fence(brush, 1487, 625, 1)
}

function park({ rect, polygon, polyline }: Brush): void {
  const water = pondBank.map(([x, y]): MapPoint => [892 + (x - 892) * 0.88, 902 + (y - 902) * 0.83])
  polygon(pondBank, 'pond-bank')
  polygon(water, 'pond')
  for (const k of times(16)) rect(840 + ((37 * k) % 111), 868 + ((19 * k) % 70), 10 + (k % 4) * 3, 2, 'pond-ripple')
  polyline(parkPath, 15, 'park-path-edge')
  polyline(parkPath, 9, 'park-path')
}

/** Lengthens a road by `more` at both ends, so that two roads that meet at a corner leave no notch. */
function lengthened([[ax, ay], [bx, by]]: [MapPoint, MapPoint], more: number): MapPoint[] {
  const [dx, dy] = [Math.sign(bx - ax) * more, Math.sign(by - ay) * more]
  return line(ax - dx, ay - dy, bx + dx, by + dy)
}

function roads({ polyline }: Brush): void {
  const ways = worldMapRoads.map(([from, to, kind]) => {
    const ends: [MapPoint, MapPoint] = [worldMapNodes[from], worldMapNodes[to]]
    return { kind, ends }
  })
  function pave(colour: string, mainWidth: number): void {
    for (const { kind, ends } of ways.filter((way) => way.kind !== 'path')) {
      const width = kind === 'main' ? mainWidth : mainWidth - 8
      polyline(lengthened(ends, Math.floor(width / 2)), width, colour)
    }
  }
  pave('road-shoulder', 48)
  pave('curb-edge', 42)
  pave('curb', 38)
  for (const { ends } of ways.filter(({ kind }) => kind === 'path')) {
    polyline(ends, 21, 'trail-edge')
    polyline(ends, 15, 'trail')
  }
  for (const district of keysOf(worldMapDistricts)) {
    const [{ door }, node] = [worldMapDistricts[district], worldMapNodes[district]]
    const way: MapPoint[] = [door, [door[0], node[1]], node]
    if (district === 'outdoor') polyline(way, 12, 'park-path')
    else polyline(way, 18, 'door-path')
  }
  pave('asphalt', 27) // painted after the footpaths, so that they end where the asphalt begins
  for (const { kind, ends } of ways) if (kind === 'main') polyline(ends, 2, 'road-dash', [14, 18])
}

function bridges({ rect }: Brush): void {
  for (const [middle, y] of line(480, 380, 1120, 370))
    for (const x of [middle - 24, middle + 24]) {
      rect(x - 2, y - 51, 4, 102, 'bridge-shadow')
      rect(x - 1, y - 51, 2, 102, 'bridge-rail')
      for (const post of times(4)) {
        rect(x - 4, y - 51 + 34 * post, 8, 6, 'bridge-post')
        rect(x - 3, y - 52 + 34 * post, 6, 3, 'bridge-light')
      }
    }
}

function crossings({ rect }: Brush): void {
  for (const node of ['w', 'e', 'nw', 'ne'] as const) {
    const [x, y] = worldMapNodes[node]
    const aside = node === 'e' ? -39 : 27 // no road leads east from node `e`
    for (const stripe of times(5)) {
      rect(x - 11 + 5 * stripe, y + 27, 3, 12, 'crossing')
      rect(x + aside, y - 11 + 5 * stripe, 12, 3, 'crossing')
    }
  }
}
