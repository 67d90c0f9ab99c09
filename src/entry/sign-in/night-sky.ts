/** Stars, rain and sometimes a meteor over the sign-in page's street. Lengths are in CSS pixels, times in seconds. */

interface Star {
  x: number
  y: number
  size: number
  speed: number
  phase: number
  colour: string
}

interface Drop {
  x: number
  y: number
  length: number
  speed: number
}

interface Spark {
  x: number
  y: number
  life: number
}

export interface NightSky {
  width: number
  height: number
  time: number
  stars: Star[]
  drops: Drop[]
  splashes: Spark[]
  meteor: Spark | null
  untilMeteor: number
}

export interface SkyColours {
  stars: string[]
  rain: string
  splash: string
  meteor: string
}

const STARS = 26
const DROPS = 46 // on a phone; a wider screen has proportionally more
const PHONE_WIDTH = 375
const FIRST_METEOR = 4

const between = (low: number, high: number): number => low + Math.random() * (high - low)
const snap = (value: number, step: number): number => Math.floor(value / step) * step
const listOf = <Item>(length: number, make: () => Item): Item[] => Array.from({ length }, make)

export function openSky(width: number, height: number, skyRatio: number, colours: SkyColours): NightSky {
  return {
    width,
    height,
    time: 0,
    stars: listOf(STARS, () => ({
      x: snap(between(4, width - 4), 2),
      y: snap(between(4, height * skyRatio), 2),
      size: Math.random() < 0.3 ? 2 : 1,
      speed: between(0.6, 2.2),
      phase: between(0, 2 * Math.PI),
      colour: colours.stars[Math.floor(Math.random() * colours.stars.length)] ?? '',
    })),
    drops: listOf(DROPS * Math.max(1, Math.round(width / PHONE_WIDTH)), () => ({
      x: snap(between(0, width), 3),
      y: between(-height, height),
      length: snap(between(7, 15), 2),
      speed: between(240, 400),
    })),
    splashes: [],
    meteor: null,
    untilMeteor: FIRST_METEOR,
  }
}

export function shine(sky: NightSky, seconds: number): void {
  sky.time += seconds
  sky.untilMeteor -= seconds
  if (sky.meteor) {
    sky.meteor.life -= seconds
    sky.meteor.x -= 150 * seconds
    sky.meteor.y += 60 * seconds
    if (sky.meteor.life <= 0) sky.meteor = null
  } else if (sky.untilMeteor <= 0) {
    sky.meteor = { x: between(80, sky.width - 20), y: between(6, 40), life: 0.7 }
    sky.untilMeteor = between(5, 11)
  }
}

export function fall(sky: NightSky, seconds: number): void {
  for (const splash of sky.splashes) splash.life -= seconds
  // All splashes live equally long, so the oldest one, at the start of the list, ends first.
  while (sky.splashes[0] && sky.splashes[0].life <= 0) sky.splashes.shift()
  for (const drop of sky.drops) {
    drop.y += drop.speed * seconds
    if (drop.y <= sky.height - 6) continue
    sky.splashes.push({ x: drop.x, y: sky.height - 5, life: 0.18 })
    drop.y = between(-40, -10)
    drop.x = snap(between(0, sky.width), 3)
  }
}

export function drawStars(sky: NightSky, to: CanvasRenderingContext2D, colours: SkyColours): void {
  for (const { x, y, size, speed, phase, colour } of sky.stars) {
    to.globalAlpha = 0.25 + 0.75 * Math.abs(Math.sin(sky.time * speed + phase))
    to.fillStyle = colour
    to.fillRect(x, y, size, size)
  }
  if (sky.meteor) {
    const { x, y, life } = sky.meteor
    to.fillStyle = colours.meteor
    for (let i = 0; i < 7; i++) {
      to.globalAlpha = life * (1 - i / 7)
      to.fillRect(snap(x + 3 * i, 1), snap(y - 1.2 * i, 1), 2, 2)
    }
  }
  to.globalAlpha = 1
}

export function drawRain(sky: NightSky, to: CanvasRenderingContext2D, colours: SkyColours): void {
  to.fillStyle = colours.rain
  for (const { x, y, length } of sky.drops) to.fillRect(x, snap(y, 2), 1, length)
  to.fillStyle = colours.splash
  for (const { x, y } of sky.splashes) {
    to.fillRect(x - 2, y, 1, 1)
    to.fillRect(x + 2, y, 1, 1)
  }
}
