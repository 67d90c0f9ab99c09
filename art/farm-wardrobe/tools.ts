/**
 * Tools have sheets of their own, which the scene shows in front of whoever works with them. One sheet serves every skin,
 * so a tool leaves the hands free that hold it.
 */
import { farmToolActions, type FarmAction, type FarmTool } from '../../src/game/sprites/farm-catalogue'
import { directions, type Direction } from '../../src/game/sprites/sheet-layout'
import { BASE, DEEP, GLINT, LIGHT, SHADE, clothRamp, inks } from '../residents/colours'
import { Layer, type Piece, type Pixels } from '../residents/layer'
import { boxOf, fill, limb, move, outline, spots, strand, type Mask, type Point } from '../residents/shape'
import { lay, type Strip } from '../residents/sheets'
import { slotOf, stamp } from '../residents/stamp'
import { onTool, toolFrames, type ToolFrame } from './moves'

/** The feet stand in the middle, this many rows below the upper edge. */
const GROUND: Record<FarmTool['frameSize'], number> = { 96: 64, 160: 96 }

interface Drawing {
  ramps: string[] // a, b, c …
  draw(brush: Brush, frame: ToolFrame): void
}

/** Lays pieces in a resident's own coordinates, on the tool's larger frame. */
class Brush {
  readonly layer: Layer
  private readonly dx: number
  private readonly dy: number

  constructor(
    size: FarmTool['frameSize'],
    private readonly frame: ToolFrame,
  ) {
    this.layer = new Layer({ width: size, height: size, mirrored: frame.direction === 'left' })
    this.dx = size / 2 - 16
    this.dy = GROUND[size] - 64
  }

  lay(letter: string, mask: Mask, more: Partial<Piece> = {}): void {
    this.layer.lay({ mask: move(mask, this.dx, this.dy), slot: slotOf(letter), ...more })
  }

  /** A shape told along the tool and towards its edge: "0,0 4,1 …". */
  part(letter: string, text: string, more?: Partial<Piece>): void {
    const turned = text.replace(/(-?[\d.]+),(-?[\d.]+)/g, (_, along, aside) =>
      onTool(this.frame.grip, Number(along), Number(aside))
        .map((v) => v.toFixed(1))
        .join(','),
    )
    this.lay(letter, outline(turned), { dim: 1, ...more })
  }

  shaft(letter: string, from: number, to: number, thick = 1.5): void {
    const { grip } = this.frame
    this.lay(letter, limb([onTool(grip, from), onTool(grip, to)], thick).mask, { lit: 0, dim: 0 })
  }

  /** Pixels that keep their colour: drops, crumbs, a line. */
  dots(letter: string, tone: number, at: Point[]): void {
    const places = at.map(([x, y]): Point => [Math.round(x), Math.round(y)])
    if (places.length) this.lay(letter, spots(places), { flat: true, paint: () => tone })
  }

  /** Two pixels thick, dark below: too thin for an outline. */
  rod(letter: string, through: Point[]): void {
    this.line(letter, DEEP, ...through.map(([x, y]): Point => [x, y + 1]))
    this.line(letter, LIGHT, ...through)
  }

  picture(rows: string[], [x, y]: Point): void {
    const piece = stamp(rows, [Math.round(x) + this.dx, Math.round(y) + this.dy])
    this.layer.lay(piece)
  }

  line(letter: string, tone: number, ...through: Point[]): void {
    this.lay(letter, strand(through.map((at) => at.map((v) => v.toFixed(1)).join(',')).join(' ')), {
      flat: true,
      paint: () => tone,
    })
  }

  /** Where the fingers close round the tool. */
  hands(): void {
    for (const arm of this.frame.figure.arms) {
      const fist = fill(boxOf(arm.mask), (x, y) => (arm.along(x, y) ?? 0) > 0.75)
      this.layer.hide(move(fist, this.dx, this.dy))
    }
  }
}

/** Lumps that a blow throws up; they fall back soon. */
function crumbs(brush: Brush, letter: string, [x, y]: Point, age: number): void {
  const lumps = [
    [-4, -3],
    [4, -4],
    [0, -6],
    [6, -2],
  ].map(([dx = 0, dy = 0]): Point => [x + dx * age, y + dy * age + 2 * age * age])
  const right = lumps.map(([dx, dy]): Point => [dx + 1, dy])
  brush.dots(letter, SHADE, [...lumps, ...right])
  brush.dots(letter, LIGHT, lumps)
}

const hoe: Drawing = {
  ramps: ['woodPale', 'steel', 'soil'],
  draw(brush, frame) {
    if (frame.step === 6 || frame.step === 7) crumbs(brush, 'c', onTool(frame.grip, 20, 6), frame.step - 5)
    brush.shaft('a', -7, 19)
    brush.part('b', '17.6,-1.4! 21.4,-1.4! 22.4,7.4! 16.6,7.4!')
    brush.hands()
  },
}

const axe: Drawing = {
  ramps: ['wood', 'steel', 'red', 'woodPale'],
  draw(brush, frame) {
    if (frame.step === 7 || frame.step === 8) crumbs(brush, 'd', onTool(frame.grip, 16, 7), frame.step - 6)
    brush.shaft('a', -6, 19)
    brush.part('c', '13.6,-2.6! 18.4,-2.6! 18.4,2! 13.6,2!')
    brush.part('b', '13.6,1! 18.4,1! 20.6,7.4! 16,8.4 11.4,7.4!')
    brush.hands()
  },
}

const wateringCan: Drawing = {
  ramps: ['teal', 'steel', 'sky'],
  draw(brush, frame) {
    const { grip, step } = frame
    brush.lay('a', limb([onTool(grip, 3, 9), onTool(grip, 13.4, 2.6)], 1.5).mask)
    brush.lay('a', limb([onTool(grip, -5, 9), onTool(grip, -6, 1), onTool(grip, 0, -1), onTool(grip, 4, 3)], 1).mask)
    brush.part('a', '-5,3! 5,3! 5.6,12.4! -5.6,12.4!', { lit: 2 })
    brush.part('b', '12,-0.6! 15,1! 16.4,4.6! 13,4!')
    if (step >= 4 && step <= 11) {
      const [x, y] = onTool(grip, 16, 4)
      const outwards = grip.flipped ? -1 : 1
      const drops = Array.from({ length: 8 }, (_, i): Point => {
        const age = (i * 3 + step * 2) % 8
        return [x + outwards * ((i % 3) * 2 + age * 0.6), y + age * (1 + age / 8)]
      })
      const tails = drops.map(([dx, dy]): Point => [dx, dy - 1])
      brush.dots('c', BASE, tails)
      brush.dots('c', GLINT, drops)
    }
    brush.hands()
  },
}

const ROD = 40
const WATER: Record<Direction, Point> = { right: [62, 63], up: [42, 4], left: [62, 63], down: [7, 88] }

/** A fish on the line, kicking. */
const FISH = [
  ['..FF..', '.FffF.', 'FfFffF', 'FffffF', 'FfbbfF', 'FfbbfF', '.FffF.', '..FF..', '.FffF.', 'FfFFfF'],
  ['..FF..', '.FffF.', 'FffFfF', 'FffffF', 'FfbbfF', 'FfbbfF', '.FffF.', '..FF..', '.FffF.', '.FFfF.'],
]
const FLOAT = ['.c.', 'ccc', 'bbb', '.b.']

interface Fishing {
  out: number[] // at each step, where the end of the line is: 0 hangs from the rod, 1 is in the water
  bend: number // of the rod, in pixels
  bob?: number[] // how far the float is lifted by the water
  fish?: boolean
}

const rod = ({ out, bend, bob = [], fish = false }: Fishing): Drawing => ({
  ramps: ['wood', 'white', 'red', 'sky', 'steel', 'orange'],
  draw(brush, frame) {
    const { grip, step, direction } = frame
    const far = out[step]!
    const tip = onTool(grip, ROD - bend / 2, bend)
    const [wx, wy] = WATER[direction]
    const hanging: Point = [tip[0] + (step % 2), tip[1] + (fish ? 13 : 8)]
    const end: Point = [
      hanging[0] + (wx - hanging[0]) * far,
      hanging[1] + (wy - hanging[1]) * far - 60 * far * (1 - far) - (bob[step] ?? 0),
    ]
    if (far > 0.6 && (fish || far === 1)) ripples(brush, [wx, wy], step)
    const slack = bend < 6 ? 4 * far : 0
    brush.line('b', SHADE, tip, [(tip[0] + end[0]) / 2, (tip[1] + end[1]) / 2 + slack], [end[0], end[1] - 2])
    brush.rod('a', [onTool(grip, 8), onTool(grip, 24, bend / 5), tip])
    brush.shaft('a', -6, 9)
    brush.part('e', '3,1! 7,1! 7,5! 3,5!')
    if (fish) brush.picture(FISH[step % 2]!, [end[0] - 3, end[1] - 2])
    else brush.picture(FLOAT, [end[0] - 1, end[1] - 2])
    brush.hands()
  },
})

/** Rings on the water, wider and wider. */
function ripples(brush: Brush, [x, y]: Point, step: number): void {
  const wide = 4 + (step % 3) * 2
  const ring = [-1, 1].flatMap((side) => [0, 1, 2].map((i): Point => [x + side * (wide - i), y + (i === 0 ? 1 : 2)]))
  brush.dots('d', LIGHT, ring)
}

export const TOOLS: Partial<Record<FarmAction, Drawing>> = {
  farm_dig: hoe,
  farm_chopping: axe,
  farm_watering: wateringCan,
  farm_fishing_throw: rod({ out: [0, 0, 0, 0, 0.15, 0.45, 0.8, 1, 1], bend: 3 }),
  farm_fishing_idle: rod({ out: [1, 1, 1, 1, 1, 1], bend: 3, bob: [0, 0, 1, 1, 1, 0] }),
  farm_fishing_pull: rod({ out: [1, 1], bend: 12, bob: [-1, -2] }),
  farm_fishing_caught: rod({ out: [1, 0.7, 0.35, 0.1, 0, 0, 0, 0, 0], bend: 8, fish: true }),
}

/** A row for each direction, a column for each step of the body. */
export function toolSheet(action: FarmAction): { strip: Strip; colours: string[] } {
  const tool = farmToolActions[action]
  const drawing = TOOLS[action]
  if (!tool || !drawing) throw new Error(`Nobody has drawn the tool of "${action}" yet`)
  const { frameSize: size, frames } = tool
  const drawn = toolFrames(action).map((frame) => ({
    x: frame.step * size,
    y: directions.indexOf(frame.direction) * size,
    pixels: drawTool(action, frame),
  }))
  return { strip: lay(frames * size, 4 * size, drawn, size), colours: inks(drawing.ramps.map(clothRamp)) }
}

export function drawTool(action: FarmAction, frame: ToolFrame): Pixels {
  const brush = new Brush(farmToolActions[action]!.frameSize, frame)
  TOOLS[action]!.draw(brush, frame)
  return brush.layer.finish()
}
