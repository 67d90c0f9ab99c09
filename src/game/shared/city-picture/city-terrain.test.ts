import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { cityProps } from './city-props'
import { paintCityTerrain } from './city-terrain'

function painting(): unknown[][] {
  const strokes: unknown[][] = []
  const note = (...stroke: unknown[]) => void strokes.push(stroke)
  paintCityTerrain({ rect: note, polygon: note, polyline: note, paving: note })
  return strokes
}

test('the city terrain is painted identically every time, in the colours defined by the style sheet', () => {
  const strokes = painting()
  expect(painting()).toEqual(strokes)
  const tufts = strokes.filter((stroke) => stroke.includes('tuft-dark')).map(([x, y]) => `${x},${y}`)
  expect(tufts.slice(0, 3)).toEqual(['652,720', '224,620', '928,1024'])
  const tokens = readFileSync('src/ui-kit/tokens/tokens.css', 'utf8').matchAll(/--px-map-city-([a-z-]+):/g)
  const used = strokes.flat().filter((part) => typeof part === 'string')
  expect(new Set(used)).toEqual(new Set([...tokens].map(([, name]) => name)))
})

test('the city scenery is sorted from back to front, and each object has its own scale', () => {
  const props = cityProps(() => ({ width: 10, height: 20 }))
  expect(props.every((prop, index) => prop.foot >= (props[index - 1]?.foot ?? 0))).toBe(true)
  expect(props.filter(({ name }) => name === 'carrot').at(-1)).toEqual({
    name: 'carrot',
    x: 1355,
    foot: 819,
    w: 14,
    h: 28,
  })
})
