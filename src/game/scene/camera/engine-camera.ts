/** Connects the camera director to the engine's camera, pointers and wheel. */
import * as Phaser from 'phaser'
import type { MapPoint } from '../map/map-data'
import type { PanZoomGestures } from './pan-zoom-gestures'

type Pointer = Phaser.Input.Pointer

/** `corner` is the canvas position of the map's upper left corner. */
export function placeCamera(camera: Phaser.Cameras.Scene2D.Camera, zoom: number, corner: MapPoint): void {
  // The engine zooms around the middle of the view.
  const scroll = (size: number, at: number) => (size / 2 - at) / zoom - size / 2
  camera.setZoom(zoom).setScroll(scroll(camera.width, corner.x), scroll(camera.height, corner.y))
}

export function listenForGestures(
  input: Phaser.Input.InputPlugin,
  gestures: PanZoomGestures,
  zooms: boolean,
): () => void {
  const listeners = Object.entries({
    pointerdown: (pointer: Pointer) => gestures.down(pointer),
    pointermove: (pointer: Pointer) => gestures.move(pointer),
    pointerup: ({ id, wasCanceled }: Pointer) => gestures.up({ id, cancelled: wasCanceled }),
    pointerupoutside: () => gestures.cancel(),
    gameout: () => gestures.cancel(),
    wheel: ({ x, y, deltaY }: Pointer) => zooms && gestures.wheel({ x, y }, deltaY),
  })
  for (const [event, listener] of listeners) input.on(event, listener)
  return () => {
    for (const [event, listener] of listeners) input.off(event, listener)
    gestures.cancel()
  }
}
