import { expect, test } from 'vitest'
import { Canvas } from './canvas'
import { pack } from './colour'
import { readPng } from './read-png'

test.each([
  [2, 1, 'palette'],
  [4, 2, 'palette'],
  [5, 4, 'palette'],
  [17, 8, 'palette'],
  [256, 8, 'palette'],
  [257, 8, 'true colour'],
])('a picture with %i colours is saved as PNG with %i bits (%s), without loss', (count, depth, kind) => {
  const picture = new Canvas(21, 13) // rows that end in the middle of a byte
  picture.rect(0, 0, 21, 13, (x, y) => {
    const nth = (y * 21 + x + 1) % count
    return nth && pack([nth & 255, nth >> 8, 7], nth % 3 ? 1 : 0.4)
  })
  const file = picture.png()
  expect([file[24], file[25] === 3 ? 'palette' : 'true colour']).toEqual([depth, kind])
  expect(readPng(file).data).toEqual(picture.data)
})
