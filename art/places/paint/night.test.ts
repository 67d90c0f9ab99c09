import { expect, test } from 'vitest'
import { Canvas } from '../../tools/canvas'
import { ramps } from '../../tools/palette'
import { compose, paint } from '../compose'
import { layOut } from '../layout'
import { PLACES } from '../places'
import { paintLights, PALE_YELLOW } from './night'

test("a window's light does not wrap around to the opposite edge of the map", () => {
  const picture = new Canvas(20, 20)
  picture.rect(0, 0, 20, 20, ramps.yellow(5))
  const piece = { name: 'window', w: 20, h: 20, lit: true, draw() {} }
  const lights = paintLights({ ...PLACES.garden!, w: 200, h: 200 }, [{ piece, picture, x: 0, y: 100 }])
  const litColumns = [...lights.data].flatMap((light, at) => (light ? at % lights.w : []))
  expect(Math.max(...litColumns)).toBeGreaterThan(10)
  expect(Math.max(...litColumns)).toBeLessThan(50)
})

test('a lamp lights its own room, and not the next one', () => {
  const floor = () => 0
  const rooms = [0, 110].map((x) => ({ x, y: 0, w: 100, h: 200, floor }))
  const lamp = { name: 'lamp', w: 2, h: 2, glow: 300, draw() {} }
  const lights = paintLights({ w: 210, h: 200, rooms, pieces: [], spawn: { main: [50, 100] } }, [
    { piece: lamp, picture: new Canvas(2, 2), x: 80, y: 100 },
  ])
  expect([lights.get(49, 50) > 0, lights.get(60, 50) > 0]).toEqual([true, false])
})

test('no lit object glows over a large area at night', { timeout: 60_000 }, () => {
  const lit = Object.values(PLACES).flatMap((place) => layOut(place).standing.filter(({ piece }) => piece.lit))
  const glaring = [...new Set(lit.map(({ piece }) => piece))].filter(
    (piece) => paint(piece).data.filter((colour) => PALE_YELLOW.has(colour)).length > 12_000,
  )
  expect(glaring.map(({ name }) => name)).toEqual([])
})

test.each(['gym', 'restaurant', 'unit_two_bedroom'])(
  'at night in the %s, the patches of sunlight on the floor are covered completely',
  (asset) => {
    const { nights, pictures } = compose(PLACES[asset]!)
    const sunny = nights.filter(({ object }) => object.height > 100).map(({ object }) => pictures.get(object.file)!)
    const rims = sunny.map(({ w, h, data }) => data.filter((_, at) => at % w === w - 1 || at >= w * (h - 1)))
    expect(sunny.length).toBeGreaterThan(0)
    expect(rims.flatMap((rim) => [...rim]).filter(Boolean)).toEqual([])
  },
)
