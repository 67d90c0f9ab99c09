// The colours. A ramp is asked for a step, 0 (darkest) to 5 (lightest); halves lie between two steps.
import palette from '../palette.json'

export type Colour = number // 0xAABBGGRR, 0 is "nothing here"
export type Ramp = (step: number) => Colour

interface PaletteFile {
  ink: string
  ramps: Record<string, string[]>
  skins: Record<string, string[]>
  hair: Record<string, string[]>
}
const file: PaletteFile = palette

const rgb = (hex: string): number[] => [1, 3, 5].map((i) => parseInt(hex.slice(i, i + 2), 16))
const pack = ([r, g, b]: number[]): Colour => (0xff000000 | (b! << 16) | (g! << 8) | r!) >>> 0
const half = (a: number[], b: number[]): number[] => a.map((v, i) => Math.round((v + b[i]!) / 2))

// Every colour knows its ramp, so shadows, light and outlines can move along it.
const home = new Map<Colour, { shades: Colour[]; at: number }>()

export function makeRamp(hexes: string[]): Ramp {
  const shades: Colour[] = []
  hexes.map(rgb).forEach((c, i, all) => {
    if (i > 0) shades.push(pack(half(all[i - 1]!, c)))
    shades.push(pack(c))
  })
  shades.forEach((c, at) => {
    if (!home.has(c)) home.set(c, { shades, at })
  })
  return (step) => shades[Math.max(0, Math.min(shades.length - 1, Math.round(step * 2)))]!
}

const all = <T extends string>(group: Record<string, string[]>): Record<T, Ramp> =>
  Object.fromEntries(Object.entries(group).map(([name, hexes]) => [name, makeRamp(hexes)])) as Record<T, Ramp>

export type RampName =
  | 'grass'
  | 'leaf'
  | 'hedge'
  | 'soil'
  | 'sand'
  | 'asphalt'
  | 'stone'
  | 'plaza'
  | 'water'
  | 'brick'
  | 'roof'
  | 'wood'
  | 'woodPale'
  | 'woodDark'
  | 'plaster'
  | 'plasterBlue'
  | 'tile'
  | 'steel'
  | 'glass'
  | 'red'
  | 'orange'
  | 'yellow'
  | 'green'
  | 'teal'
  | 'blue'
  | 'navy'
  | 'purple'
  | 'pink'
  | 'cream'
  | 'white'
  | 'black'

export const ramps = all<RampName>(file.ramps)
export const skins = all<string>(file.skins)
export const hairs = all<string>(file.hair)
export const ink = pack(rgb(file.ink))

/** The same colour some steps lighter (+) or darker (-) on its own ramp. */
export function shade(colour: Colour, steps: number): Colour {
  const at = home.get(colour)
  if (!at) return colour
  return at.shades[Math.max(0, Math.min(at.shades.length - 1, at.at + Math.round(steps * 2)))]!
}

/** The outline colour of whatever this colour belongs to. */
export const darkest = (colour: Colour): Colour => home.get(colour)?.shades[0] ?? ink
