import { expect, test } from 'vitest'
import { desktopZoomFor } from './wide-layout'

test.each([
  ['as tall as the window', 1920, 1080, 1080 / 812],
  ['never more than twice', 3000, 2000, 2],
  ['never wider than a third of the window', 1100, 1000, 1],
  ['never smaller than designed', 1280, 720, 1],
])('the phone column is %s (%i × %i)', (_, width, height, zoom) => {
  expect(desktopZoomFor(width, height)).toBeCloseTo(zoom, 6)
})
