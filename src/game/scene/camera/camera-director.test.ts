/*
 * Runs the real camera director and its gestures against a fake host, with a map of 960 by 640.
 * The helper fits the camera once and hands out the mutable view and stage, through which a test
 * resizes the canvas, moves the viewer or switches the layout. The director reads both through
 * callbacks, so a test then refits or updates the camera for the change to take effect.
 */
import { describe, expect, test, vi } from 'vitest'
import type { SceneCamera } from '@/game/core/world/scene-registry'
import type { MapPoint } from '../map/map-data'
import { SceneCameraDirector, type CameraFollowState } from './camera-director'

const map = { width: 960, height: 640 }

function shoot(view = { width: 320, height: 640 }, config: SceneCamera = { mode: 'follow' }, zoomEnabled = true) {
  const stage: { viewer: MapPoint | null; state?: CameraFollowState; wide: boolean } = {
    viewer: { x: 400, y: 300 },
    wide: false,
  }
  const camera = new SceneCameraDirector({
    config,
    zoomEnabled,
    viewSize: () => view,
    mapSize: () => map,
    pixelRatio: () => 2,
    isWideLayout: () => stage.wide,
    viewerPoint: () => stage.viewer,
    show() {},
    onStateChange: (state) => (stage.state = state),
  })
  camera.fitCameraToMap()
  const move = (id: number, x: number, y: number) => camera.gestures.move({ id, x, y, isDown: true })
  return { camera, gestures: camera.gestures, move, stage, view }
}

describe('following camera', () => {
  test('the followed actor stays on one screen pixel, and the map is aligned to whole pixels', () => {
    const { camera, stage } = shoot({ width: 375, height: 811 })
    for (let x = 400; x < 420; x += 0.97) {
      // A snapped x lies on a whole canvas pixel, so the rounding in worldToScreen cancels out and
      // the actor stays at floor(375 / 2) = 187.
      stage.viewer = { x: camera.snapToScreen(x), y: 300 }
      camera.updateFollowCamera(16)
      expect(camera.worldToScreen(stage.viewer.x, 0).x).toBeCloseTo(187, 6)
      expect(camera.worldToScreen(0, 0).x % 1).toBeCloseTo(0, 9)
    }
  })

  test('the camera glides to an actor who moved a little, jumps to one who moved far, and stays within the map', () => {
    const { camera, stage } = shoot()
    const after = (x: number | null, ms = 16) => {
      stage.viewer = x === null ? null : { x, y: 300 }
      camera.updateFollowCamera(ms)
      return Math.round(camera.view.center.x)
    }
    // In 16 ms a gait covers at most 2 + 16 * 0.25 = 6 map px, so the move of 40 leaves a lag of
    // 40 * exp(-16 / 120) = 35. The move of 460 is over 160 and jumps, but the map's edge holds
    // the centre at 960 - 320 / 2 = 800.
    expect([after(400), after(440), after(440, 900), after(900), after(null)]).toEqual([400, 405, 440, 800, 800])
  })

  test('the zoom buttons respect the zoom limits and do not stop following; a resize keeps the zoom', () => {
    const { camera, stage, view } = shoot({ width: 1280, height: 720 })
    expect(stage.state).toEqual({ available: false, following: false, canZoomIn: true, canZoomOut: false })
    camera.changeZoom(100)
    expect(stage.state).toEqual({ available: true, following: true, canZoomIn: false, canZoomOut: true })
    // viewSize returns this same object, so the next fit sees the new height and applies the
    // remembered zoomRatio, not the old zoom.
    view.height = 360
    camera.fitCameraToMap()
    expect(camera.view).toEqual({ zoom: 2.25, center: { x: 400, y: 300 } })
  })

  test('zooming with the wheel stops following until it is resumed; a reset also undoes the zoom', () => {
    const { camera, gestures, stage } = shoot()
    const next = () => {
      camera.updateFollowCamera(16)
      return [camera.view.center.x === 400, camera.zoom > 1, stage.state?.following]
    }
    gestures.wheel({ x: 0, y: 0 }, -100)
    expect(next()).toEqual([false, true, false])
    camera.resumeFollowCamera()
    expect(next()).toEqual([true, true, true])
    gestures.wheel({ x: 0, y: 0 }, -100)
    camera.resetFollowCamera()
    camera.fitCameraToMap()
    expect(next()).toEqual([true, false, true])
  })

  test('after zooming with the wheel, following can be resumed even if the whole map fits', () => {
    const { gestures, stage } = shoot({ width: 1280, height: 720 })
    // Nothing can be panned while the whole map fits, so `available` rests on following having
    // been switched off.
    for (const turn of [-100, 100]) gestures.wheel({ x: 0, y: 0 }, turn)
    expect(stage.state).toMatchObject({ available: true, following: false })
  })

  test('the city map fits a wide layout, and follows the viewer on a narrow one, until the player chooses a view', () => {
    const { camera, stage } = shoot(undefined, { mode: 'fit', allowOverview: true })
    const refit = (wide: boolean) => {
      stage.wide = wide
      camera.fitCameraToMap()
      return stage.state?.overview
    }
    expect([refit(false), refit(true), camera.zoom]).toEqual([false, true, 1 / 3])
    // Zooming counts as the player's choice, so the wide layout no longer decides. Following stays
    // off because the overview wasn't following.
    camera.changeZoom(1.25)
    expect([refit(true), stage.state?.following]).toEqual([false, false])
    camera.setOverview(false)
    expect([stage.state?.following, camera.zoom]).toEqual([true, expect.closeTo(1.25 / 3)])
    camera.setOverview(true)
    expect(refit(false)).toBe(true)
    camera.resetFollowCamera()
    expect(refit(false)).toBe(false)
  })
})

describe('camera gestures', () => {
  // The threshold is 8 CSS pixels times a pixel ratio of 2, so 16 canvas pixels: 15 is still a
  // tap, while 16 drags the centre from 400 to 384.
  test.each([
    ['that moves less than 8 CSS pixels is a tap', 15, false, 1, 400],
    ['that moves 8 CSS pixels or more drags the map', 16, false, 0, 384],
    ['whose touch is cancelled by the system is no tap', 0, true, 0, 400],
  ])('a finger %s', (_, dx, cancelled, taps, x) => {
    const { camera, gestures, move, stage } = shoot()
    const tap = vi.fn()
    camera.actorPointerDown(tap)
    gestures.down({ id: 1, x: 100, y: 100 })
    move(1, 100 + dx, 100)
    gestures.up({ id: 1, cancelled })
    // A camera that still followed would return to 400 here.
    camera.updateFollowCamera(16)
    expect([tap.mock.calls.length, camera.view.center.x, stage.state?.following]).toEqual([taps, x, x === 400])
  })

  test('a map narrower than the view is dragged only vertically, until the button is released', () => {
    const { camera, gestures, move } = shoot({ width: 2400, height: 640 })
    camera.changeZoom(2)
    gestures.down({ id: 1, x: 100, y: 100 })
    move(1, 300, 140)
    // A move without a pressed button cancels the drag, so y = 200 has no effect: the centre stays
    // at 300 - 40 / 2 = 280.
    gestures.move({ id: 1, x: 300, y: 200, isDown: false })
    expect(camera.view.center).toEqual({ x: 480, y: 280 })
  })

  test('a pinch zooms around the fingers; the remaining finger then drags without a jump', () => {
    const { camera, gestures, move } = shoot()
    const tap = vi.fn()
    camera.actorPointerDown(tap)
    gestures.down({ id: 1, x: 100, y: 300 })
    gestures.down({ id: 2, x: 200, y: 300 })
    gestures.down({ id: 3, x: 0, y: 0 })
    // The spread grows from 100 to 200, which doubles the zoom, and map x 340 stays under finger
    // 1.
    move(2, 300, 300)
    expect([camera.zoom, camera.worldToScreen(340, 300)]).toEqual([2, { x: 100, y: 300 }])
    gestures.up({ id: 2 })
    // After a pinch no threshold applies, so even 4 and 10 pixels move the map, counted from where
    // finger 1 was when the other was lifted.
    move(1, 104, 310)
    gestures.up({ id: 1 })
    expect([camera.worldToScreen(340, 300), tap.mock.calls]).toEqual([{ x: 104, y: 310 }, []])
  })

  test('the wheel zooms around the pointer, by a limited step', () => {
    const { camera, gestures } = shoot()
    gestures.wheel({ x: 60, y: 200 }, -1000)
    expect(camera.zoom).toBeCloseTo(Math.exp(0.4))
    // The pointer is over map x 400 - (160 - 60) = 300. Rounding to whole pixels may shift that by
    // half a pixel.
    expect(Math.abs(camera.worldToScreen(300, 200).x - 60)).toBeLessThan(0.51)
  })

  test('if zooming is disabled, a tap counts at once and a second finger is ignored', () => {
    const { camera, gestures, move } = shoot(undefined, undefined, false)
    const tap = vi.fn()
    camera.actorPointerDown(tap)
    expect(tap).toHaveBeenCalledOnce()
    for (const id of [1, 2]) gestures.down({ id, x: 100 * id, y: 100 })
    move(2, 300, 100)
    // Only finger 1 pans, and only sideways: 50 pixels to the left at zoom 1 move the centre from
    // 400 to 450.
    move(1, 50, 0)
    expect(camera.view).toEqual({ zoom: 1, center: { x: 450, y: 320 } })
  })
})
