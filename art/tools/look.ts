/** Enlarges drawings onto one sheet, to be looked at: nothing that ships uses this. */
import { mkdirSync, writeFileSync } from 'node:fs'
import { Canvas } from './canvas'

export const GRASS = 0xff73b58f
export const FLOOR = 0xff86b8de
export const LEATHER = 0xff4a2f18

export function look(
  name: string,
  pictures: Canvas[],
  { scale = 4, width = 1500, ground = GRASS, gap = 2 } = {},
): void {
  const wide = Math.floor(width / scale)
  let [x, y, high] = [gap, gap, 0]
  const places = pictures.map((picture) => {
    if (x + picture.w + gap > wide && x > gap) [x, y, high] = [gap, y + high + gap, 0]
    const place = { picture, x, y }
    x += picture.w + gap
    high = Math.max(high, picture.h)
    return place
  })
  const sheet = new Canvas(Math.max(...places.map((place) => place.x + place.picture.w)) + gap, y + high + gap)
  sheet.rect(0, 0, sheet.w, sheet.h, ground)
  for (const place of places) sheet.draw(place.picture, place.x, place.y)
  mkdirSync('.drawn/look', { recursive: true })
  writeFileSync(`.drawn/look/${name}.png`, sheet.scaled(scale).png())
}
