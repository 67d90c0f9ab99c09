import { unzlibSync } from 'fflate'
import { expect, test } from 'vitest'
import { bubbleBaseInFrames, bubbleBaseRestFrame, cartFrames, emoteBubbleFrames } from '@/game/sprites/animations'
import { catAnims, catFile, dogAnims, dogFile } from '@/game/sprites/pet-catalogue'
import type { AnimationEntry } from '@/game/sprites/sheet-layout'
import { animals } from './animals/family'
import { cityMap } from './city-map/family'
import { fields } from './farm/family'
import type { Family } from './family'
import { furniture } from './furniture/family'
import { icons } from './icons/family'
import { skin } from './interface/family'
import { night } from './interface/night'
import { scene } from './scene/family'
import { BADGES, CROPS, ENTRANCE, FIELDS, FURNITURE, LIVESTOCK, PETS, PROPS, SCENE, type Sheets } from './sheets'

const shipped = (families: Family[]) =>
  families.flatMap((family) => family.pictures()).filter(({ files }) => files[0]!.startsWith('public/assets/'))

const sizeOf = (bytes: Uint8Array) => {
  const head = Buffer.from(bytes)
  return [head.readUInt32BE(16), head.readUInt32BE(20)]
}

test('every picture that the client can ask for is drawn, and no other', () => {
  const expected = [SCENE, BADGES, PETS, LIVESTOCK, FURNITURE, CROPS, FIELDS, PROPS, ENTRANCE].flatMap(Object.keys)
  const drawn = shipped([scene, icons, animals, furniture, fields, cityMap, skin, night]).flatMap(({ files }) => files)
  expect(drawn.toSorted()).toEqual(expected.map((file) => `public/assets/${file}`).toSorted())
})

test.each<[string, Family, Sheets]>([
  ['scene', scene, SCENE],
  ['badges', icons, BADGES],
  ['animals', animals, { ...PETS, ...LIVESTOCK }],
  ['furniture', furniture, FURNITURE],
  ['fields', fields, { ...CROPS, ...FIELDS }],
])('%s: files of the size that the client relies on', (_, family, sheets) => {
  const drawn = shipped([family]).flatMap((picture) => Object.entries(picture.draw()))
  expect(
    Object.fromEntries(drawn.map(([file, bytes]) => [file.slice('public/assets/'.length), sizeOf(bytes)])),
  ).toEqual(sheets)
})

test('nothing on the city map is larger than its place', () => {
  const tooLarge = shipped([cityMap]).filter((picture) =>
    Object.entries(picture.draw()).some(([file, bytes]) => {
      const [w, h] = sizeOf(bytes)
      const [room, height] = PROPS[file.slice('public/assets/'.length)]!
      return w! > room || h! > height
    }),
  )
  expect(tooLarge).toEqual([])
})

/** The lowest drawn row of a frame, or undefined when it is empty. Our files have a palette whose first colour is clear. */
function footOf(png: Uint8Array, left: number, top: number, size: number): number | undefined {
  const bytes = Buffer.from(png)
  const [width, depth] = [bytes.readUInt32BE(16), bytes[24]!]
  const at = bytes.indexOf('IDAT')
  const lines = unzlibSync(bytes.subarray(at + 4, at + 4 + bytes.readUInt32BE(at - 4)))
  const stride = Math.ceil((width * depth) / 8) + 1
  const ink = (x: number, y: number) => {
    const bit = x * depth
    return (lines[y * stride + 1 + (bit >> 3)]! >> (8 - depth - (bit & 7))) & ((1 << depth) - 1)
  }
  for (let y = size - 1; y >= 0; y--) for (let x = 0; x < size; x++) if (ink(left + x, top + y)) return y
  return undefined
}

function drawnFile(family: Family, name: string): Uint8Array {
  const picture = family.pictures().find(({ files }) => files.some((file) => file.endsWith(`/${name}`)))!
  return Object.entries(picture.draw()).find(([file]) => file.endsWith(`/${name}`))![1]
}

const played = (animations: Record<string, AnimationEntry>) =>
  Object.values(animations)
    .flatMap((entry) => Object.values(entry))
    .flatMap(({ row, start = 0, frames }) => Array.from({ length: frames }, (_, i) => [start + i, row] as const))
const ranch = (walk: number) =>
  [1, walk].flatMap((row) => Array.from({ length: 24 }, (_, column) => [column, row] as const))
const numbered = (frames: number[], columns: number) =>
  frames.map((frame) => [frame % columns, Math.floor(frame / columns)] as const)

test.each([
  [catFile('kitkat'), animals, 64, 48, played(catAnims)],
  [dogFile, animals, 64, 64, played(dogAnims)],
  ['chicken_young.png', animals, 32, 30, ranch(2)],
  ['chicken_adult.png', animals, 32, 30, ranch(2)],
  ['pig_young.png', animals, 64, 64, ranch(2)],
  ['pig_adult.png', animals, 64, 54, ranch(2)],
  ['cow_young.png', animals, 64, 64, ranch(2)],
  ['cow_adult.png', animals, 96, 74, ranch(3)],
  [
    'bubbles_32x32.png',
    scene,
    32,
    32,
    numbered([bubbleBaseInFrames, bubbleBaseRestFrame, Object.values(emoteBubbleFrames)].flat(3), 10),
  ],
  ['push_cart_items.png', scene, 64, 64, numbered(Object.values(cartFrames).flat(), 12)],
])('%s: every frame that is played is drawn, and stands where it should', (name, family, size, foot, frames) => {
  const png = drawnFile(family, name)
  const feet = frames.map(([column, row]) => footOf(png, column * size, row * size, size))
  expect(feet.filter((lowest) => lowest === undefined)).toEqual([])
  expect(Math.max(...feet.map((lowest) => lowest ?? 0))).toBe(foot - 1)
})
