import { expect, test, vi } from 'vitest'
import { desktopZoomFor, framedPhoneZoom } from './phone-zoom'

test.each([
  ['as tall as the window', 1920, 1080, 1080 / 812],
  ['never more than twice its designed size', 3000, 2000, 2],
  ['never wider than a third of the window', 1100, 1000, 1],
  ['never smaller than its designed size', 1280, 720, 1],
])('the phone column is %s (window: %i × %i)', (_, width, height, zoom) => {
  expect(desktopZoomFor(width, height)).toBeCloseTo(zoom, 6)
})

test.each([
  ['is not zoomed in a window as narrow as a phone', 480, 1800, NaN, 1],
  ['fills the window height except for the margins', 800, 1000, NaN, 968 / 812],
  ['that is 700 px wide fills the window width except for the margins', 800, 1000, 700, 768 / 700],
])('a framed phone %s', (_, innerWidth, innerHeight, ownWidth, zoom) => {
  vi.stubGlobal('innerWidth', innerWidth)
  vi.stubGlobal('innerHeight', innerHeight)
  expect(framedPhoneZoom(ownWidth)).toBeCloseTo(zoom, 6)
})
