/*
 * Checks which drawing buffer size and pixel ratio come out for a parent element, with the device
 * pixel ratio and the CSS enlargement faked.
 */
import { expect, test, vi } from 'vitest'
import { computeCanvasSizing } from './canvas-sizing'

// Each row gives the device ratio, the client size, the CSS enlargement, then the expected width,
// height and ratio. In the second row 4096 / 2000 = 2.048 is below 3, so the GPU limit decides.
test.each([
  ['a phone', 3, [375, 812], 1, [1125, 2436, 3]],
  ['a parent larger than the GPU allows', 3, [2000, 1000], 1, [4096, 2048, 2.048]],
  ['a parent whose clientWidth and displayed width differ slightly', 1, [1000, 500], 1.003, [1000, 500, 1]],
  ['a parent enlarged by CSS', 2, [400, 800], 1.25, [1000, 2000, 2.5]],
  ['a hidden parent in a page zoomed out', 0.5, [0, 0], 1, [640, 480, 1]],
] as const)(
  'the canvas has a drawing buffer of the right size for %s',
  (_, ratio, [clientWidth, clientHeight], zoom, expected) => {
    vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValue(ratio)
    const getBoundingClientRect = () => ({ width: clientWidth * zoom, height: clientHeight * zoom })
    const parent = { clientWidth, clientHeight, getBoundingClientRect }
    const sizing = computeCanvasSizing(parent, { width: 640, height: 480 }, { width: 4096, height: 4096 })
    expect([sizing.renderWidth, sizing.renderHeight, sizing.pixelRatio]).toEqual(expected)
  },
)
