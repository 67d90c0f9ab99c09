/**
 * One frame of one layer. Pieces are laid from back to front; parts of other layers are laid too, as hidden pieces, so
 * that a hand in front of a coat leaves a hole in the coat. Light, seams and outlines are worked out once, when
 * everything has its place.
 */
import { BASE, DEEP, LIGHT, LINE, SHADE, TONES } from './colours'
import { has, move, type Mask } from './shape'

/** 0 is clear, 1 a thin shadow on whatever lies below, then six tones for each ramp. */
export type Pixels = Uint8Array
const CLEAR = 0
const SHADOW = 1
const ink = (slot: number, tone: number) => 2 + slot * TONES + tone

/** Decides a pixel's final colour: a tone, a tone on another ramp, or null to leave it clear. */
export type Paint = (x: number, y: number, tone: number) => number | { slot: number; tone: number } | null

export interface Piece {
  mask: Mask
  slot: number // which of the layer's ramps
  lit?: number // how wide the light along the upper left edge is, in pixels
  dim?: number // how wide the shade along the lower right edge is
  seam?: 'all' | 'cast' // how a nearer piece's edge shows on this one: dark all round, or soft below and to the right
  hidden?: boolean
  casts?: boolean // throws a thin shadow on the layers below
  far?: boolean // on the side away from the light: one tone darker
  flat?: boolean // no outline, no light: every pixel is as it was painted
  seamless?: boolean // leaves no seam on the piece below it
  paint?: Paint
}

export const moved = ({ mask, paint, ...rest }: Piece, dx: number, dy: number): Piece => ({
  ...rest,
  mask: move(mask, dx, dy),
  paint: paint && ((x, y, tone) => paint(x - dx, y - dy, tone)),
})

export interface FrameSpec {
  width: number
  height: number
  mirrored?: boolean // drawn looking right, shown looking left; the light stays at the upper left
  grain?: number // how many pixels thick a line is
}

const SIDES = [
  [-1, 0],
  [0, -1],
  [1, 0],
  [0, 1],
] as const

export class Layer {
  private pieces: Piece[] = []
  private nearest: Uint8Array // 1 + index of the nearest piece
  private right: number // the x direction away from the light, before the picture is mirrored
  private grain: number

  constructor(private frame: FrameSpec) {
    this.nearest = new Uint8Array(frame.width * frame.height)
    this.right = frame.mirrored ? -1 : 1
    this.grain = frame.grain ?? 1
  }

  lay(piece: Piece): void {
    const { width, height } = this.frame
    const { left, top, cells } = piece.mask
    const z = this.pieces.push(piece)
    for (let i = 0; i < cells.length; i++) {
      if (!cells[i]) continue
      const x = left + (i % piece.mask.width)
      const y = top + Math.floor(i / piece.mask.width)
      if (x >= 0 && y >= 0 && x < width && y < height) this.nearest[y * width + x] = z
    }
  }

  hide(mask: Mask): void {
    this.lay({ mask, slot: 0, hidden: true })
  }

  /** The nearest piece at a pixel, as its index + 1; 0 if there is none. */
  private at(x: number, y: number): number {
    const { width, height } = this.frame
    return x < 0 || x >= width || y < 0 || y >= height ? 0 : this.nearest[y * width + x]!
  }

  private tone(piece: Piece, z: number, x: number, y: number): number {
    const { mask, lit = 1, dim = 1, seam = 'all' } = piece
    const { right, grain } = this
    let crease: number | undefined
    for (let reach = 1; reach <= grain; reach++)
      for (const [dx, dy] of SIDES) {
        const other = this.at(x + dx * reach, y + dy * reach)
        if (other === 0) return LINE
        const { hidden, seamless } = this.pieces[other - 1]!
        if (seamless) continue
        if (other < z && hidden) crease = DEEP
        if (other > z && (seam === 'all' || dx * right + dy < 0)) crease ??= seam === 'all' || hidden ? DEEP : SHADE
      }
    if (crease !== undefined) return crease
    for (let k = 1; k <= dim * grain; k++)
      if (!has(mask, x + (k + grain) * right, y) || !has(mask, x + k * right, y + k)) return SHADE
    for (let k = 1; k <= lit * grain; k++)
      if (!has(mask, x - (k + grain) * right, y) || !has(mask, x - k * right, y - k)) return LIGHT
    return BASE
  }

  private casts(x: number, y: number, z: number): boolean {
    const above = this.at(x, y)
    return above > z && !!this.pieces[above - 1]!.casts
  }

  private shaded(x: number, y: number, z: number): boolean {
    for (let reach = 1; reach <= this.grain; reach++)
      if (this.casts(x, y - reach, z) || this.casts(x - this.right * reach, y - reach, z)) return true
    return false
  }

  /** Whether a pixel is a single one, left over between hidden parts. */
  private isStrayPixel(x: number, y: number): boolean {
    for (let dy = -1; dy <= 1; dy++)
      for (let dx = -1; dx <= 1; dx++) {
        const z = dx || dy ? this.at(x + dx, y + dy) : 0
        if (z && !this.pieces[z - 1]!.hidden) return false
      }
    return true
  }

  private pixel(x: number, y: number, z: number): number {
    const piece = this.pieces[z - 1]!
    if (piece.hidden) return this.shaded(x, y, z) ? SHADOW : CLEAR
    const tone = piece.flat ? BASE : this.tone(piece, z, x, y)
    const turned = piece.far && tone > DEEP ? tone - 1 : tone
    const last = piece.paint ? piece.paint(x, y, turned) : turned
    if (last === null || (!piece.flat && this.isStrayPixel(x, y))) return CLEAR
    return typeof last === 'number' ? ink(piece.slot, last) : ink(last.slot, last.tone)
  }

  finish(): Pixels {
    const { width, height, mirrored } = this.frame
    const pixels = new Uint8Array(width * height)
    for (let y = 0; y < height; y++)
      for (let x = 0; x < width; x++) {
        const z = this.nearest[y * width + x]!
        if (z) pixels[y * width + (mirrored ? width - 1 - x : x)] = this.pixel(x, y, z)
      }
    return pixels
  }
}
