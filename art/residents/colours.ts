/** Colours: every material is a ramp of six tones, from its outline to its glint. */
import palette from '../palette.json'

export const LINE = 0
export const DEEP = 1
export const SHADE = 2
export const BASE = 3
export const LIGHT = 4
export const GLINT = 5
export const TONES = 6
export type Ramp = readonly string[]

const channels = (colour: string) => [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16))
const hex = (colour: number[]) =>
  '#' +
  colour
    .map((c) =>
      Math.round(Math.min(255, Math.max(0, c)))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')

export function mix(from: string, to: string, share: number): string {
  const target = channels(to)
  return hex(channels(from).map((c, i) => c + (target[i]! - c) * share))
}

/** Outlines lean towards a deep plum, so that pale materials still stand out from the ground. */
const PLUM = '#2a1430'

/** The colours of a layer's pixels: clear, shadow, then the ramps one after the other. */
export const inks = (ramps: Ramp[]): string[] => ['#00000000', PLUM + '48', ...ramps.flat()]

const cloth = (tones: string[]): Ramp => [mix(tones[0]!, PLUM, 0.3), ...tones.slice(1)]

function skin(tones: string[]): Ramp {
  const [line = '', deep = '', shade = '', base = '', light = ''] = tones
  return [mix(line, PLUM, 0.35), mix(line, deep, 0.6), shade, base, light, mix(light, '#fff4e0', 0.4)]
}

/** Hair shines in its own colour: brighter, not greyer. */
function glow(colour: string, strength: number): string {
  const brighter = channels(colour).map((c) => c * (1 + 0.42 * strength) + 14 * strength)
  return mix(hex(brighter), '#fff1d8', 0.1 * strength)
}
function strands(tones: string[]): Ramp {
  const [line = '', shade = '', base = ''] = tones
  return [mix(line, PLUM, 0.5), mix(line, PLUM, 0.1), shade, base, glow(base, 0.6), glow(base, 1.3)]
}

/** The colours of cheeks and lips: the skin's, but redder. */
export const blush = (skin: Ramp): Ramp => skin.map((tone) => mix(tone, '#e0524e', 0.28))

const iris = (dark: string, mid: string, bright: string): Ramp => [
  palette.ink,
  mix(palette.ink, dark, 0.45),
  dark,
  mid,
  bright,
  '#ffffff',
]

const each = (ramps: Record<string, string[]>, make: (tones: string[]) => Ramp): Record<string, Ramp> =>
  Object.fromEntries(Object.entries(ramps).map(([name, tones]) => [name, make(tones)]))

/** Makes a ramp from one colour: dark tones lean towards plum, light ones towards a warm white. */
const dye = (base: string): Ramp => [
  mix(base, PLUM, 0.76),
  mix(base, PLUM, 0.52),
  mix(base, PLUM, 0.24),
  base,
  mix(base, '#fff3dc', 0.32),
  mix(base, '#fffaf0', 0.62),
]
const DYES = {
  mint: '#9ad9ba',
  khaki: '#b9a672',
  leaf: '#6fb04e',
  lavender: '#b6a2dc',
  periwinkle: '#8d97dd',
  sky: '#84c2ea',
  slate: '#5f7697',
  greyViolet: '#857b9c',
  taupe: '#8f7a6c',
  rose: '#d98fa0',
  roseRed: '#d3496b',
  magenta: '#c143a0',
  neon: '#9be33b',
  ochre: '#c8913c',
  beige: '#dcc7a0',
  auburn: '#9c4a2c',
  bark: '#6a452e',
  denim: '#5b80b0',
  gold: '#e6b63c',
  lime: '#d3dc74',
  beigeGrey: '#aa9c88',
  blueGrey: '#8a97a6',
  copper: '#cf7a42',
  orangeRed: '#e65a2e',
  silver: '#bcc3cc',
  blossom: '#f4b9b4',
  down: '#f9dc62',
}

const CLOTH: Record<string, Ramp> = {
  ...each(palette.ramps, cloth),
  ...Object.fromEntries(Object.entries(DYES).map(([name, base]) => [name, dye(base)])),
}
const SKIN = each(palette.skins, skin)
const HAIR = each(palette.hair, strands)

function named(ramps: Record<string, Ramp>, name: string): Ramp {
  const ramp = ramps[name]
  if (!ramp) throw new Error(`There is no colour "${name}"`)
  return ramp
}

const all = (colour: string): Ramp => Array.from({ length: TONES }, () => colour)
/** For colour versions in which a part of the drawing is invisible, or made of glass. */
const UNSEEN = { none: all('#00000000'), clear: all('#f4fcff70') }
const MATERIALS = { ...CLOTH, ...UNSEEN }

export const clothRamp = (name: string): Ramp => named(MATERIALS, name)
export const skinRamp = (skin: number): Ramp => named(SKIN, String(skin))

/** In the order of the eye numbers in a resident's look. */
const EYES = [
  iris('#4a2418', '#7d4327', '#b9733f'), // brown
  iris('#14503a', '#2f8a4e', '#7cc46a'), // green
  iris('#44461c', '#75782f', '#b0ad58'), // olive
  iris('#41385f', '#71669a', '#aea4cc'), // grey violet
  iris('#7a3d12', '#c47a1e', '#f2bb4a'), // amber
  iris('#1d3c7c', '#3a72c4', '#7fb8ee'), // blue
  iris('#125a72', '#2aa0b4', '#84e0e0'), // cyan
]
const NATURAL = ['golden brown', 'light brown', 'chestnut', 'dark brown', 'silver', 'ash brown', 'blue black']
const VIVID = ['pink', 'green', 'sky blue', 'royal blue', 'bright yellow', 'red']

export const eyeRamp = (eyes: number): Ramp => EYES[eyes - 1]!
export const hairRamp = (colour: number, vivid: boolean): Ramp =>
  named(HAIR, (vivid ? VIVID : NATURAL)[colour - 1] ?? '')
