// The colours. A ramp returns the colour of a step, from 0 (darkest) to 5 (lightest). Half steps are allowed.
import palette from '../palette.json'
import { colourOf, mix, pack, rgbOf, type Colour } from './colour'

export type { Colour }
export type Ramp = (step: number) => Colour

// The ramp of every colour, and the colour's place there: needed to find lighter, darker and outline colours.
const home = new Map<Colour, { shades: Colour[]; at: number }>()

export function makeRamp(hexes: string[]): Ramp {
  const shades: Colour[] = []
  hexes.map(rgbOf).forEach((c, i, all) => {
    if (i > 0) shades.push(pack(mix(all[i - 1]!, c, 0.5)))
    shades.push(pack(c))
  })
  shades.forEach((c, at) => {
    if (!home.has(c)) home.set(c, { shades, at })
  })
  return (step) => shades[Math.max(0, Math.min(shades.length - 1, Math.round(step * 2)))]!
}

const all = <T extends string>(group: Record<string, string[]>): Record<T, Ramp> =>
  Object.fromEntries(Object.entries(group).map(([name, hexes]) => [name, makeRamp(hexes)])) as Record<T, Ramp>

export type RampName = keyof typeof palette.ramps

export const ramps = all<RampName>(palette.ramps)
export const skins = all<string>(palette.skins)
export const hairs = all<string>(palette.hair)
const ink = colourOf(palette.ink)

/** The same colour some steps lighter (+) or darker (-) on its own ramp. */
export function shade(colour: Colour, steps: number): Colour {
  const at = home.get(colour)
  if (!at) return colour
  return at.shades[Math.max(0, Math.min(at.shades.length - 1, at.at + Math.round(steps * 2)))]!
}

/** The colour of the outline around parts that have this colour. */
export const darkest = (colour: Colour): Colour => home.get(colour)?.shades[0] ?? ink
