/** Colours: every material is a ramp of six tones, from its outline (0) to its glint (5). */
import palette from '../palette.json'

export type Rgb = readonly number[]
interface PaletteFile {
  ramps: Record<string, string[]>
  skins: Record<string, string[]>
}
const file: PaletteFile = palette

export const rgb = (hex: string): Rgb => [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16))
const mix = (a: Rgb, b: Rgb, share: number): Rgb => a.map((v, i) => Math.round(v + (b[i]! - v) * share))

/** Outlines lean towards plum: pale things keep an edge on cream, and no outline is black. */
const PLUM = rgb('#2a1430')
const outlined = ([line, ...rest]: Rgb[]): Rgb[] => [mix(line!, PLUM, 0.35), ...rest]

const ramps: Record<string, Rgb[]> = {}
for (const [name, tones] of Object.entries(file.ramps)) ramps[name] = outlined(tones.map(rgb))
for (const [name, tones] of Object.entries(file.skins)) {
  const [line, ...rest] = tones.map(rgb)
  ramps[`skin${name}`] = outlined([line!, ...rest, mix(rest.at(-1)!, rgb('#fff4e0'), 0.4)])
}

const names = Object.keys(ramps)

/** The number of a ramp; a wrong name is reported with the ones that exist. */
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
