/** Colours: every material is a ramp of six tones, from its outline (0) to its glint (5). */
import palette from '../palette.json'
import { mix, rgbOf, type Rgb } from '../tools/colour'

/** Mixed into every outline: pale icons then stand out on a cream background, and no outline is black. */
const PLUM = rgbOf('#2a1430')
const outlined = ([line, ...rest]: Rgb[]): Rgb[] => [mix(line!, PLUM, 0.35), ...rest]

const ramps: Record<string, Rgb[]> = {}
for (const [name, tones] of Object.entries(palette.ramps)) ramps[name] = outlined(tones.map(rgbOf))
for (const [name, tones] of Object.entries(palette.skins)) {
  const [line, ...rest] = tones.map(rgbOf)
  ramps[`skin${name}`] = outlined([line!, ...rest, mix(rest.at(-1)!, rgbOf('#fff4e0'), 0.4)])
}

const names = Object.keys(ramps)

export const rampOf = (name: string): number => {
  const at = names.indexOf(name)
  if (at < 0) throw new Error(`no colour "${name}"; there are: ${names.join(', ')}`)
  return at
}

/** Tones may lie between two steps of their ramp. */
export const colour = (ramp: number, tone: number): Rgb => {
  const tones = ramps[names[ramp]!]!
  const low = Math.min(Math.floor(tone), tones.length - 2)
  return mix(tones[low]!, tones[low + 1]!, tone - low)
}
