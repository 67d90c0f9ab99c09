/** Shows day, night and weather during a visit to a map. All its objects belong to the scene and end with it. */
import type * as Phaser from 'phaser'
import { colorTokenToInt } from '@/ui-kit/tokens/read-tokens'
import type { Size } from '../../camera/zoom'
import { depths } from '../../engine/depths'
import { webglOf } from '../../engine/renderer'
import type { SceneWorld } from '../../runtime/scene-deps'
import { lightsKey } from '../map-pictures'
import { darknessOutside, lightOf, mixTint, parseClockHours, sceneTint, type Tint } from './daylight'
import { createLamps } from './lamps'
import { createPrecipitation } from './precipitation'

const syncEveryMs = 2000
const blendMs = 1200

export function startAtmosphere(
  scene: Phaser.Scene & { assetKey: string; nightPictures: Phaser.GameObjects.Image[] },
  map: Size,
  outdoor: boolean,
  world: Pick<SceneWorld, 'gameTime' | 'weather'>,
): void {
  // With WebGL, the veil is an image: a rectangle would need another shader. A plain canvas can't tint images.
  const veil = webglOf(scene.game)
    ? scene.add.image(0, 0, '__WHITE').setDisplaySize(map.width, map.height)
    : scene.add.rectangle(0, 0, map.width, map.height)
  veil.setOrigin(0).setDepth(depths.tint).setBlendMode('MULTIPLY').setVisible(false)
  const turnLamps = createLamps(scene, map, lightsKey(scene.assetKey))
  const setWeather = createPrecipitation(scene, map)
  let shown: Tint | null = null
  let blend: Phaser.Tweens.Tween | null = null
  let known: string | null = null

  function show(tint: Tint): void {
    shown = tint
    if ('setTint' in veil) veil.setTint(lightOf(tint))
    else veil.setFillStyle(lightOf(tint))
    veil.setVisible(tint.alpha > 0)
    turnLamps(tint)
    for (const night of scene.nightPictures) night.setAlpha(darknessOutside(tint, outdoor))
  }

  function changeTo(tint: Tint): void {
    const from = shown
    if (!from) return show(tint)
    const change = { part: 0 }
    blend?.stop()
    const onUpdate = () => show(mixTint(from, tint, change.part))
    blend = scene.tweens.add({
      targets: change,
      part: 1,
      duration: blendMs,
      onUpdate,
      onComplete: () => (blend = null),
    })
  }

  function sync(): void {
    if (shown) turnLamps(shown) // the lamps' picture may have arrived meanwhile
    const { gameTime, weather } = world
    const time = gameTime?.modern_time ?? null
    const now = `${time}|${weather}`
    if (now === known) return
    setWeather(outdoor ? weather : null, known === null)
    known = now
    const hours = parseClockHours(time)
    if (hours !== null) changeTo(sceneTint(hours, weather, outdoor, colorTokenToInt))
  }

  sync()
  scene.time.addEvent({ delay: syncEveryMs, loop: true, callback: sync })
}
