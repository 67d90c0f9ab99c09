/**
 * Works out the colour and strength of a scene's tint from the time of day and the weather, then
 * turns it into light or darkness for others to use. The time is interpolated between keyframes,
 * the weather is mixed in, and the result is capped and weakened indoors. `darknessOutside` undoes
 * that weakening, so it needs the same `outdoor` value as `sceneTint`.
 */
export interface Tint {
  color: number // 0xRRGGBB
  alpha: number
}

type TokenColors = (token: string) => number

const nightAlpha = 0.42
/**
 * Hours must ascend, because the first keyframe not before the given time ends the interval. The
 * first and last entries are equal, so nothing jumps at midnight.
 */
const daylightKeyframes: [hour: number, token: string, alpha: number][] = [
  [0, '--px-atmos-night', nightAlpha],
  [5, '--px-atmos-night', nightAlpha],
  [6.5, '--px-atmos-dawn', 0.18],
  [8, '--px-atmos-day', 0],
  [17, '--px-atmos-day', 0],
  [18.5, '--px-atmos-dusk', 0.2],
  [20.5, '--px-atmos-night', nightAlpha],
  [24, '--px-atmos-night', nightAlpha],
]

const weatherTints = new Map<string | null, [token: string, alpha: number]>([
  ['cloudy', ['--px-atmos-cloudy', 0.05]],
  ['rainy', ['--px-atmos-rain', 0.08]],
  ['stormy', ['--px-atmos-storm', 0.16]],
  ['snowy', ['--px-atmos-snow', 0.05]],
])

const strongestTint = 0.6
const indoorFactor = 0.5

function mixColor(a: number, b: number, part: number): number {
  return [16, 8, 0].reduce((color, shift) => {
    const [from, to] = [(a >> shift) & 0xff, (b >> shift) & 0xff]
    return color | (Math.round(from + (to - from) * part) << shift)
  }, 0)
}

export const mixTint = (a: Tint, b: Tint, part: number): Tint => ({
  color: mixColor(a.color, b.color, part),
  alpha: a.alpha + (b.alpha - a.alpha) * part,
})

/** Converts a clock time to hours: "18:30" is 18.5. */
export function parseClockHours(clock: string | null): number | null {
  const [hours = NaN, minutes = NaN] = clock ? clock.split(':').map(Number) : []
  return Number.isFinite(hours) && Number.isFinite(minutes) ? hours + minutes / 60 : null
}

function daylightTint(hours: number, colorOf: TokenColors): Tint {
  // Index 0 is skipped so that a keyframe always precedes the match: hour 0 gives index 1. Past 24
  // the result is -1, and plain daylight is returned below.
  const index = daylightKeyframes.findIndex(([hour], at) => at > 0 && hours <= hour)
  const [from, to] = [daylightKeyframes[index - 1], daylightKeyframes[index]]
  if (!from || !to || hours < 0) return { color: colorOf('--px-atmos-day'), alpha: 0 }
  const tintOf = ([, token, alpha]: typeof from) => ({ color: colorOf(token), alpha })
  return mixTint(tintOf(from), tintOf(to), (hours - from[0]) / (to[0] - from[0]))
}

export function sceneTint(hours: number, weather: string | null, outdoor: boolean, colorOf: TokenColors): Tint {
  let { color, alpha } = daylightTint(hours, colorOf)
  const [token, weatherAlpha = 0] = weatherTints.get(weather) ?? []
  alpha += weatherAlpha
  // The weather's share of the total alpha is its share of the colour: all of it at noon, when
  // daylight adds 0. Without a token this is skipped, which also avoids 0 / 0.
  if (token) color = mixColor(color, colorOf(token), weatherAlpha / alpha)
  // Halved after the cap, so that dividing by `indoorFactor` restores the outdoor alpha exactly.
  return { color, alpha: Math.min(strongestTint, alpha) * (outdoor ? 1 : indoorFactor) }
}

/** Returns how dark it is outside, from 0 to 1. Indoors the tint is weaker, so it is scaled up to the outdoor one. */
export const darknessOutside = ({ alpha }: Tint, outdoor: boolean): number =>
  Math.min(1, alpha / (outdoor ? 1 : indoorFactor) / nightAlpha)

const depthOfNight = 1.3
const hueStrength = 2
const tintBrightness = 1.5

/**
 * Converts a tint to the light that the picture is multiplied by. Painted over the picture, a tint would look like grey
 * haze; as light it leaves outlines dark and colours clear.
 */
export function lightOf({ color, alpha }: Tint): number {
  const channels = [16, 8, 0].map((shift) => (color >> shift) & 0xff)
  // A clear night gives 0.42 * 1.3 = 0.546; a stormy one would give 0.754 and is held at 0.64, so
  // over a third of the white light remains.
  const share = Math.min(0.64, alpha * depthOfNight)
  const grey = channels.reduce((sum, channel) => sum + channel) / 3
  return channels.reduce((light, channel) => {
    // Moving a channel away from the grey mean can take it below 0, hence the lower limit.
    const vivid = Math.max(0, grey + (channel - grey) * hueStrength) * tintBrightness
    return (light << 8) | Math.min(0xff, Math.round(0xff * (1 - share) + vivid * share))
  }, 0)
}
