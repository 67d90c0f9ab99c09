import type * as Phaser from 'phaser'
import { resolveTokenColor } from '@/ui-kit/tokens/read-tokens'
import type { Size } from '../../camera/zoom'
import { depths } from '../../engine/depths'

type Camera = Phaser.Cameras.Scene2D.Camera
type Emitter = Phaser.GameObjects.Particles.ParticleEmitter

interface Fall {
  texture: string
  token: string
  size: Size
  lifespan(map: Size): number // ms until the slowest drop or flake has left the map
  motion(map: Size, camera: Camera): Phaser.Types.GameObjects.Particles.ParticleEmitterConfig
}

const drift = 120 // px; drops start up to this far right of the view, because the wind carries them to the left

/**
 * Raindrops fall only where the camera looks. Snow covers the whole map: it falls so slowly that the camera would
 * otherwise move on to places without snow.
 */
function xOfDrop({ scrollX, width, zoom }: Camera, map: Size): number {
  const [middle, reach] = [scrollX + width / 2, width / zoom / 2]
  const [left, right] = [Math.max(0, middle - reach), Math.min(map.width, middle + reach) + drift]
  return left + Math.random() * (right - left)
}

const rain: Fall = {
  texture: 'atmos_rain_streak',
  token: '--px-atmos-rain-drop',
  size: { width: 2, height: 12 },
  lifespan: ({ height }) => ((height + 72) / 560) * 1000,
  motion: (map, camera) => ({
    x: { onEmit: () => xOfDrop(camera, map) },
    y: { min: -72, max: -16 }, // so that the drops of one burst don't form a row
    speedY: { min: 560, max: 680 },
    speedX: { min: -90, max: -60 },
    alpha: { min: 0.45, max: 0.75 },
    scale: [1.5, 2, 2.5], // large, because there are only a few drops
    rotate: 7, // degrees, so that a drop points where it falls
  }),
}

const snow: Fall = {
  texture: 'atmos_snow_flake',
  token: '--px-atmos-day',
  size: { width: 3, height: 3 },
  lifespan: ({ height }) => ((height + 8) / 42) * 1000,
  motion: ({ width }) => ({
    x: { min: 0, max: width + 60 },
    y: -8,
    speedY: { min: 42, max: 78 },
    speedX: { min: -24, max: 24 },
    alpha: { min: 0.5, max: 0.9 },
    scale: [1, 1, 5 / 3], // some flakes look nearer
  }),
}

const falls = new Map<string | null, [fall: Fall, everyMs: number, quantity: number]>([
  ['rainy', [rain, 90, 2]],
  ['stormy', [rain, 30, 4]],
  ['snowy', [snow, 120, 1]],
])

function makeEmitter(scene: Phaser.Scene, map: Size, fall: Fall): Emitter {
  const { texture, token, size } = fall
  const canvas = scene.textures.exists(texture) ? null : scene.textures.createCanvas(texture, size.width, size.height)
  if (canvas) {
    canvas.context.fillStyle = resolveTokenColor(token)
    canvas.context.fillRect(0, 0, size.width, size.height)
    canvas.refresh()
  }
  const config = { ...fall.motion(map, scene.cameras.main), lifespan: fall.lifespan(map), emitting: false }
  return scene.add.particles(0, 0, texture, config).setDepth(depths.weather)
}

/** Returns a function that sets the weather. With `underway`, rain or snow fills the view at once. */
export function createPrecipitation(
  scene: Phaser.Scene,
  map: Size,
): (weather: string | null, underway: boolean) => void {
  const emitters = new Map<Fall, Emitter>()
  let current: string | null = null
  return (weather, underway) => {
    if (weather === current) return
    current = weather
    for (const emitter of emitters.values()) emitter.stop()
    const falling = falls.get(weather)
    if (!falling) return
    const [fall, everyMs, quantity] = falling
    const emitter = emitters.get(fall) ?? makeEmitter(scene, map, fall)
    emitters.set(fall, emitter)
    emitter.setFrequency(everyMs, quantity).start()
    if (underway) emitter.fastForward(fall.lifespan(map), everyMs)
  }
}
