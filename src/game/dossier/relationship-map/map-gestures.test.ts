import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useMapGestures } from './map-gestures'

/** A canvas half as large as the map, zoomed in on the middle half: one pixel is one unit of the map. */
function openMap() {
  vi.useFakeTimers()
  const canvas = document.createElement('div')
  canvas.getBoundingClientRect = () => new DOMRect(0, 0, 310, 380)
  canvas.setPointerCapture = vi.fn()
  const scope = effectScope()
  const map = scope.run(() => useMapGestures(() => canvas))!
  onTestFinished(() => {
    scope.stop()
    vi.useRealTimers()
  })
  map.zoom(0.5)

  const send = (type: 'pointerdown' | 'pointermove' | 'pointerup', clientX: number, clientY: number, more = {}) =>
    map.listeners[type](
      new PointerEvent(type, { pointerId: 1, pointerType: 'mouse', buttons: 1, clientX, clientY, ...more }),
    )
  const view = () => [map.viewport.value.x, map.viewport.value.y, map.viewport.value.width].map(Math.round)
  return { ...map, canvas, send, view }
}

test('a pointer that barely moves makes a click; a longer movement drags the map and is not a click', () => {
  const { send, view, hasMoved, canvas } = openMap()
  send('pointerdown', 100, 100)
  send('pointermove', 102, 102)
  expect(hasMoved.value).toBe(false)
  expect(canvas.setPointerCapture).not.toHaveBeenCalled()
  send('pointermove', 130, 80)
  expect(view()).toEqual([125, 210, 310])
  send('pointerup', 130, 80)
  expect(hasMoved.value).toBe(true)
  vi.runAllTimers()
  expect(hasMoved.value).toBe(false)
})

test.each([
  ['a right click', { button: 2 }, {}],
  ['a mouse button released outside the map', {}, { buttons: 0 }],
])('after %s, moving the mouse does not drag the map', (_, down, move) => {
  const { send, view } = openMap()
  send('pointerdown', 100, 100, down)
  send('pointermove', 150, 150, move)
  send('pointermove', 200, 200)
  expect(view()).toEqual([155, 190, 310])
})

test('a pinch zooms around the point between the fingers; the remaining finger continues to drag', () => {
  const { send, view } = openMap()
  const second = { pointerId: 2, pointerType: 'touch' }
  send('pointerdown', 80, 100)
  send('pointerdown', 120, 100, second)
  send('pointermove', 60, 100)
  send('pointermove', 140, 100, second)
  expect(view()).toEqual([255 - 50, 290 - 50, 155])
  send('pointerup', 140, 100, second)
  send('pointermove', 40, 100)
  expect(view()).toEqual([215, 240, 155])
})

test('the relationship map cannot be zoomed beyond its smallest and largest scale', () => {
  const { zoom, view } = openMap()
  zoom(0.01)
  expect(view()[2]).toBe(100)
  zoom(100)
  expect(view()).toEqual([-410, -503, 1440])
})
