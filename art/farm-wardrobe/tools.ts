/**
 * Tools have sheets of their own, which the scene shows in front of whoever works with them. One sheet serves all skin
 * colours, so it has holes where the hands are.
 */
import { sheetDirections, type Direction } from '../../src/game/sprites/animations/city-animations'
import { farmToolActions, type FarmAction, type FarmTool } from '../../src/game/sprites/farm/farm-catalogue'
import { BASE, DEEP, GLINT, LIGHT, clothRamp, inks } from '../residents/colours'
import { Layer, type Piece, type Pixels } from '../residents/layer'
import { limb, move, outline, points, spots, strand, type Mask, type Point } from '../residents/shape'
import { lay, type Strip } from '../residents/sheets'
import { slotOf, stamp } from '../residents/stamp'
import { onTool, toolFrames, type Grip, type ToolFrame } from './moves'

/** The row of the resident's feet, for each size of a tool's frame. */
const GROUND: Record<FarmTool['frameSize'], number> = { 96: 64, 160: 96 }

interface Drawing {
  ramps: string[] // the colours of the letters a, b, c …
  draw(brush: Brush, frame: ToolFrame): void
}

/** Draws one frame of a tool. Coordinates are those of the resident's frame, which is smaller. */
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

  /** Draws a shape through points like "4,1": 4 pixels along the shaft, 1 towards the edge that strikes. */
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

  /** Single pixels in one tone, without outline or light, such as drops. */
  dots(letter: string, tone: number, at: Point[]): void {
    const places = at.map(([x, y]): Point => [Math.round(x), Math.round(y)])
    if (places.length) this.lay(letter, spots(places), { flat: true, paint: () => tone })
  }

  /** Draws a light line with a dark lower edge, because it is too thin for an outline. */
  rod(letter: string, through: Point[]): void {
    this.line(letter, DEEP, ...through.map(([x, y]): Point => [x, y + 1]))
    this.line(letter, DEEP, ...through.map(([x, y]): Point => [x + 1, y]))
    this.line(letter, LIGHT, ...through)
  }

  picture(rows: string[], [x, y]: Point): void {
    this.layer.lay(stamp(rows, [Math.round(x) + this.dx, Math.round(y) + this.dy]))
  }

  line(letter: string, tone: number, ...through: Point[]): void {
    this.lay(letter, strand(through.map((at) => at.map((v) => v.toFixed(1)).join(',')).join(' ')), {
      flat: true,
      paint: () => tone,
    })
  }

  /** Cuts holes for the hands, so that they are seen in front of the tool. */
  hands(): void {
    for (const { hand } of this.frame.figure.arms) this.layer.hide(move(hand, this.dx, this.dy))
  }
}

/** Lumps of earth or wood that a blow throws up, `age` steps after it. */
function crumbs(brush: Brush, letter: string, [x, y]: Point, age: number): void {
  for (const [dx, dy] of points('-5,-5 5,-6 1,-8 7,-3'))
    brush.picture([letter.repeat(2), letter + letter.toUpperCase()], [x + dx * age * 0.8, y + (dy + 2 * age) * age])
}

const endOn = ({ turn }: Grip): boolean => Math.abs(turn) === 90

/** A streak of light behind the head of a swinging tool. */
function streak(brush: Brush, letter: string, grip: Grip): void {
  if (endOn(grip)) {
    const [x, y] = onTool(grip, 20)
    // No streak when the tool swings at the viewer: it would lie across the face.
    if (grip.turn > 0)
      for (const dx of [1, 4]) brush.line(letter, GLINT, [Math.floor(x) + dx, y - 12], [Math.floor(x) + dx, y - 5])
    return
  }
  for (const reach of [17, 20])
    brush.line(letter, GLINT, ...[14, 28, 42].map((back) => onTool({ ...grip, turn: grip.turn + back }, reach)))
}

const hoe: Drawing = {
  ramps: ['woodPale', 'steel', 'soil', 'white'],
  draw(brush, { grip, step }) {
    if (step === 5) streak(brush, 'd', grip)
    if (endOn(grip)) brush.part('b', '16,-3! 22,-4.6! 22,4.6! 16,3!')
    brush.shaft('a', -4, endOn(grip) ? 17 : 19)
    if (!endOn(grip)) brush.part('b', '17.4,-2! 21.4,-2! 22,4 19.4,11! 15.4,10! 17.8,4')
    if (step === 6 || step === 7) crumbs(brush, 'c', onTool(grip, 19, endOn(grip) ? 0 : 8), step - 5)
    brush.hands()
  },
}

const axe: Drawing = {
  ramps: ['wood', 'silver', 'red', 'woodPale'],
  draw(brush, { grip, step }) {
    if (step === 6) streak(brush, 'b', grip)
    brush.shaft('a', -4, 21)
    brush.part('b', '14,1! 18.6,1! 21.4,7.4! 16.4,8.6 11.4,7.4!')
    brush.part('c', '14,-2.6! 18.8,-2.6! 18.8,2.4! 14,2.4!')
    if (step === 7 || step === 8) crumbs(brush, 'd', onTool(grip, 16, 9), step - 6)
    brush.hands()
  },
}

/** Three jets of drops that fall further with every step; `way` gives a drop's place from its jet and age. */
function shower(brush: Brush, step: number, [x, y]: Point, way: (jet: number, age: number) => Point): void {
  if (step < 4 || step > 10) return
  const drops = [-1, 0, 1].flatMap((jet) => [0, 3, 6].map((ahead) => way(jet, ahead + ((step + jet) % 3))))
  brush.dots(
    'c',
    BASE,
    drops.map(([dx, dy]) => [x + dx, y + dy - 1]),
  )
  brush.dots(
    'c',
    GLINT,
    drops.map(([dx, dy]) => [x + dx, y + dy]),
  )
}

function canFromTheSide(brush: Brush, { grip, step }: ToolFrame): void {
  const tube = (path: string) =>
    limb(
      points(path).map(([along, aside]) => onTool(grip, along, aside)),
      1.5,
    ).mask
  brush.lay('a', tube('10,6 17,-0.6'), { lit: 0, dim: 0 })
  brush.lay('a', tube('3,6 -0.6,4 -0.6,-1 4,-1.6'), { lit: 0, dim: 0 })
  brush.part('a', '2.6,-2.4! 11,-2.4! 12,8.6! 1.6,8.6!', { lit: 2 })
  brush.part('b', '2.4,-3.6! 11.2,-3.6! 11.2,-0.6! 2.4,-0.6!', { dim: 0 })
  brush.part('b', '15,-1! 17,-4.6! 21,0.4! 17,1.6!', { dim: 0 })
  shower(brush, step, onTool(grip, 20, -1), (jet, age) => [jet + age * (0.56 + 0.4 * jet), 1 + age * (0.6 + age / 16)])
}

const CAN = [
  '..BBBBBBB..',
  '.Bb11111bB.',
  '.BbbbbbbbB.',
  '.0BBBBBBB0.',
  '.044333320.',
  '04433333220',
  '04433333220',
  '04433333220',
  '04333333220',
  '.022222220.',
  '..0000000..',
]
const ROSE = ['..BBB..', '.BbbbB.', 'BbBbBbB', 'BbbBbbB', '.BbbbB.', '..BBB..']
const ROSE_FROM_BEHIND = ['.BBBBB.', 'BbbbbbB', '.BbbbB.']
const spout = (length: number): string[] => Array.from({ length }, () => '030')

/** How many pixels of the spout can be seen: the further the can is tipped, the more. */
const tipped = ({ pitch }: Grip): number => Math.round(-pitch / 7)

function canFromTheFront(brush: Brush, { grip, step }: ToolFrame): void {
  const [x, y] = grip.at
  const out = tipped(grip)
  brush.picture(CAN, [x - 5, y])
  brush.picture(spout(out + 1), [x - 1, y + 6])
  brush.picture(ROSE, [x - 3, y + 5 + Math.round(1.4 * out)])
  shower(brush, step, [x, y + 19], (jet, age) => [jet * (2 + age / 3), age * (0.7 + age / 16)])
}

function canFromBehind(brush: Brush, { grip, step }: ToolFrame): void {
  const [x, y] = [grip.at[0] + 3, grip.at[1]]
  const out = 3 + (tipped(grip) >> 1)
  shower(brush, step, [x, y - out - 7], (jet, age) => [jet * (2 + age * 0.7), age * (age / 4 - 1.7)])
  brush.picture(spout(out), [x - 1, y - 3 - out])
  brush.picture(ROSE_FROM_BEHIND, [x - 3, y - 5 - out])
  brush.picture(CAN, [x - 5, y - 3])
}

const wateringCan: Drawing = {
  ramps: ['teal', 'gold', 'sky'],
  draw(brush, frame) {
    const drawCan = { side: canFromTheSide, front: canFromTheFront, back: canFromBehind }[frame.figure.view]
    drawCan(brush, frame)
    brush.hands()
  },
}

const ROD = 36
const WATER: Record<Direction, Point> = { right: [62, 65], up: [26, -2], left: [62, 65], down: [8, 98] }

/** A fish on the line. Its tail alternates between two drawings. */
const FISH_HEAD = [
  '...FF...',
  '..FffF..',
  '.FbEffF.',
  '.FbbffF.',
  'FbbbfffF',
  'FbbfffFF',
  'FbbffffF',
  '.FbfffF.',
  '.FbffF..',
]
const FISH_TAILS = [
  ['..FffF..', '..FfF...', '.FfffF..', 'FffFffF.', 'FFF.FFF.'],
  ['..FffF..', '...FfF..', '..FfffF.', '.FffFffF', '.FFF.FFF'],
]
const FLOAT = ['.c.', '.c.', 'ccc', 'ccc', 'bbb']

interface Fishing {
  out: number[] // at each step, where the end of the line is: 0 hangs from the rod, 1 is in the water
  bend: number // of the rod, in pixels
  bob?: number[] // how far the float is lifted by the water
  fish?: boolean
}

const rod = ({ out, bend, bob = [], fish = false }: Fishing): Drawing => ({
  ramps: ['wood', 'white', 'red', 'sky', 'steel', 'denim'],
  draw(brush, { grip, step, direction }) {
    const far = out[step]!
    const bow = direction === 'up' ? bend / 3 : bend // facing up, it bends away from the viewer
    const tip = onTool(grip, ROD - bend / 2, bow)
    const [wx, wy] = WATER[direction]
    const hanging: Point = [tip[0] + (step % 2) + (direction === 'up' ? 4 : 0), tip[1] + 9]
    const end: Point = [
      hanging[0] + (wx - hanging[0]) * far,
      hanging[1] + (wy - hanging[1]) * far - 60 * far * (1 - far) - (bob[step] ?? 0),
    ]
    if (far === 1 || (fish && far > 0.6)) ripples(brush, [wx, wy], step)
    const slack = bend < 6 ? 2 * far : 0
    brush.line('b', BASE, tip, [(tip[0] + end[0]) / 2, (tip[1] + end[1]) / 2 + slack], [end[0], end[1] - 2])
    brush.rod('a', [onTool(grip, 8), onTool(grip, 22, bow / 5), tip])
    brush.part('e', '4,1! 8.4,1! 8.4,5.4! 4,5.4!')
    brush.shaft('a', -6, 10)
    if (fish && far < 1) brush.picture([...FISH_HEAD, ...FISH_TAILS[step % 2]!], [end[0] - 3, end[1] - 2])
    else brush.picture(FLOAT, [end[0] - 1, end[1] - 3])
    if (bend > 6 && far > 0.6) crumbs(brush, 'd', [wx, wy], 1 + (step % 2))
    brush.hands()
  },
})

function ripples(brush: Brush, [x, y]: Point, step: number): void {
  const wide = 4 + (step % 3) * 2
  const ring = [-1, 1].flatMap((side) => [0, 1, 2].map((i): Point => [x + side * (wide - i), y + (i === 0 ? 1 : 2)]))
  brush.dots('d', LIGHT, ring)
}

const TOOLS: Partial<Record<FarmAction, Drawing>> = {
  farm_dig: hoe,
  farm_chopping: axe,
  farm_watering: wateringCan,
  farm_fishing_throw: rod({ out: [0, 0, 0, 0, 0.15, 0.45, 0.8, 1, 1], bend: 3 }),
  farm_fishing_idle: rod({ out: [1, 1, 1, 1, 1, 1], bend: 3, bob: [0, 0, 1, 1, 1, 0] }),
  farm_fishing_pull: rod({ out: [1, 1], bend: 12, bob: [-1, -2] }),
  farm_fishing_caught: rod({ out: [1, 0.7, 0.35, 0.1, 0, 0, 0, 0, 0], bend: 8, fish: true }),
}

/** Draws a tool's sheet: a row for each direction, a column for each step of the movement. */
export function toolSheet(action: FarmAction): { strip: Strip; colours: string[] } {
  const tool = farmToolActions[action]
  const drawing = TOOLS[action]
  if (!tool || !drawing) throw new Error(`There is no drawing of the tool for "${action}"`)
  const { frameSize: size, frames } = tool
  const drawn = toolFrames(action).map((frame) => ({
    x: frame.step * size,
    y: sheetDirections.indexOf(frame.direction) * size,
    pixels: drawTool(action, frame),
  }))
  return { strip: lay(frames * size, 4 * size, drawn, size), colours: inks(drawing.ramps.map(clothRamp)) }
}

export function drawTool(action: FarmAction, frame: ToolFrame): Pixels {
  const brush = new Brush(farmToolActions[action]!.frameSize, frame)
  TOOLS[action]!.draw(brush, frame)
  return brush.layer.finish()
}
