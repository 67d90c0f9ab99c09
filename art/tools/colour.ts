/** Colours as text, as three channels, and as the one number that a canvas keeps. */
export type Colour = number // 0xAABBGGRR, 0 is "nothing here"
export type Rgb = readonly [red: number, green: number, blue: number]

const byte = (value: number): number => Math.max(0, Math.min(255, Math.round(value)))

export const pack = ([r, g, b]: Rgb, alpha = 1): Colour =>
  ((byte(alpha * 255) << 24) | (byte(b) << 16) | (byte(g) << 8) | byte(r)) >>> 0
export const unpack = (colour: Colour): Rgb => [colour & 255, (colour >> 8) & 255, (colour >> 16) & 255]

/** Reads "#rrggbb". */
export function rgbOf(hex: string): Rgb {
  const value = parseInt(hex.slice(1, 7), 16)
  return [value >> 16, (value >> 8) & 255, value & 255]
}
export const colourOf = (hex: string, alpha = 1): Colour => pack(rgbOf(hex), alpha)

export const mix = (from: Rgb, to: Rgb, share: number): Rgb => [
  from[0] + (to[0] - from[0]) * share,
  from[1] + (to[1] - from[1]) * share,
  from[2] + (to[2] - from[2]) * share,
]
