/*
 * Checks the drawn pictures against what the client asks for. All families are loaded before the
 * tests are declared, and their pictures form one list of files. Some tests compare that list with
 * the client's tables and source code; others call `picture`, which draws a file on first use,
 * keeps its bytes and decodes them for measuring. The last test reads the drawing code itself as
 * text.
 */
import { readFileSync, readdirSync } from 'node:fs'
import { describe, expect, test, vi } from 'vitest'
import { BADGE_KEYS, badgeSize } from '@/game/core/playback/activity-badges'
import {
  bubbleBaseInFrames,
  bubbleBaseRestFrame,
  cartAnims,
  emoteBubbleFrames,
} from '@/game/sprites/animations/bubbles-and-cart'
import type { AnimationEntry } from '@/game/sprites/animations/city-animations'
import { catAnims, catFile, dogAnims, dogFile } from '@/game/sprites/pets/pet-catalogue'
import { ICON_REGISTRY } from '@/ui-kit/icons/icon-table'
import { FAMILIES } from './families'
import { drawChecked, loadFamily } from './family'
import { CARDS, CROPS, ENTRANCE, FIELDS, FURNITURE, LIVESTOCK, PETS, PROPS, SCENE } from './sheets'
import type { Canvas } from './tools/canvas'
import { readPng } from './tools/read-png'

vi.setConfig({ testTimeout: 120_000 }) // these tests draw pictures

const ASSETS = 'public/assets/'
const KIT = 'src/ui-kit/assets/'

const families = await Promise.all(Object.entries(FAMILIES).map(([name, module]) => loadFamily(name, module)))
/**
 * Keeps the family's name with each picture, since the comparison of sprite sheets leaves out
 * whole families by name.
 */
const pictures = families.flatMap((family) => family.pictures().map((picture) => ({ ...picture, family: family.name })))
const listed = pictures.flatMap(({ files }) => files)

/**
 * Encoded files by name. One picture can yield several files, so all of them are stored at once
 * and none of its files causes a second drawing.
 */
const drawn = new Map<string, Uint8Array>()
function picture(file: string): Canvas {
  if (!drawn.has(file)) {
    // `file` must be in `listed`; the lookup has no answer for other names.
    const made = drawChecked(pictures.find(({ files }) => files.includes(file))!)
    for (const [name, bytes] of Object.entries(made)) drawn.set(name, bytes)
  }
  return readPng(drawn.get(file)!)
}

/**
 * Finds the smallest box round the visible pixels of an area, measured from that area's corner.
 * `right` and `bottom` lie one past the last pixel, so a full cell of 32 gives 0 and 32. An area
 * with nothing visible gives undefined.
 */
function visibleBounds(c: Canvas, x = 0, y = 0, w = c.w, h = c.h) {
  const part = c.scaled(1, x, y, w, h)
  // Tests the top eight bits of a pixel, and 64 or less counts as empty. `>>>` keeps the result
  // positive: with `>>`, 0xFF000000 would give -1 and be missed.
  const spots = [...part.data.keys()].filter((i) => part.data[i]! >>> 24 > 64)
  if (!spots.length) return undefined
  // Indices run row by row, so the first and last spots give the top and bottom directly, while
  // left and right need every column. With `w` 32, index 70 is column 6 of row 2.
  const columns = spots.map((i) => i % w)
  return {
    left: Math.min(...columns),
    right: Math.max(...columns) + 1,
    top: Math.floor(spots[0]! / w),
    bottom: Math.floor(spots.at(-1)! / w) + 1,
  }
}

const sourcesBelow = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(ts|vue|css)$/.test(file) && !/\.(test|bench)\./.test(file))
    .map((file) => `${folder}/${file}`)

describe('the list of drawn files', () => {
  test('no file is drawn twice', () => {
    const seen = new Set<string>()
    // The left side is read before the file is added. A repeated file leaves the size as it was,
    // so the two sides are equal and the file is reported.
    expect(listed.filter((file) => seen.size === seen.add(file).size)).toEqual([])
  })

  test('every sprite sheet that the client can request is drawn, and no other', () => {
    // Pictures of these families would otherwise count as unexpected files, unless the lists below
    // name them.
    const checkedBeside = ['residents', 'farm-wardrobe', 'places']
    const files = pictures.filter(({ family }) => !checkedBeside.includes(family)).flatMap(({ files }) => files)
    const expected = [SCENE, PETS, LIVESTOCK, FURNITURE, CROPS, FIELDS, PROPS, ENTRANCE, CARDS]
    expect(files.filter((file) => file.startsWith(ASSETS) && file.endsWith('.png')).toSorted()).toEqual(
      expected.flatMap((sheets) => Object.keys(sheets).map((file) => ASSETS + file)).toSorted(),
    )
  })

  test('every picture that a page or the source code names is drawn', () => {
    // Finds paths that are written out in full. One that is put together from variables does not
    // match, as `$` and braces are not in the pattern.
    const named = ['index.html', ...sourcesBelow('src')].flatMap((file) =>
      [...readFileSync(file, 'utf8').matchAll(/\/assets\/([\w/-]+\.png)/g)].map(([, name]) => name),
    )
    // Shows that the search finds something; with an empty list the next check would pass without
    // testing anything.
    expect(named).toContain('ui/login_hero.png')
    expect(named.filter((name) => !listed.includes(ASSETS + name) && !listed.includes(KIT + name))).toEqual([])
  })

  test('every icon of the icon registry is drawn', () => {
    const asked = [...ICON_REGISTRY.values()].map((path) => path.replace('../assets/', KIT))
    expect(asked.filter((file) => !listed.includes(file))).toEqual([])
    const count = (folder: string) => listed.filter((file) => file.startsWith(`${KIT}${folder}/`)).length
    // The check above reports missing icons only. These totals also catch extra ones, and must be
    // changed whenever an icon is added or removed.
    expect(['icons', 'dock', 'items'].map(count)).toEqual([111, 6, 37])
  })
})

describe('picture sizes', () => {
  // `PROPS` is absent because its sizes are upper limits, which the next test checks.
  test.each(Object.entries({ SCENE, PETS, LIVESTOCK, FURNITURE, CROPS, FIELDS, ENTRANCE, CARDS }))(
    '%s: every sheet has the size that the client expects',
    (_, sheets) => {
      const sizes = Object.keys(sheets).map((file) => {
        const { w, h } = picture(ASSETS + file)
        return [file, [w, h]]
      })
      expect(Object.fromEntries(sizes)).toEqual(sheets)
    },
  )

  test('no picture on the city map is larger than the space reserved for it', () => {
    const tooLarge = Object.entries(PROPS).filter(([file, [width, height]]) => {
      const { w, h } = picture(ASSETS + file)
      return w > width || h > height
    })
    expect(tooLarge).toEqual([])
  })

  test('icons are 32 × 32 pixels, and their drawing nearly fills them', () => {
    const unfit = listed
      .filter((file) => /assets\/(icons|dock|items)\//.test(file))
      .filter((file) => {
        const icon = picture(file)
        // An icon with nothing visible has no bounds, so this line throws and the test fails. Only
        // the longer side has to reach 24 pixels, so a narrow icon passes.
        const { left, right, top, bottom } = visibleBounds(icon)!
        return icon.w !== 32 || icon.h !== 32 || Math.max(right - left, bottom - top) < 24
      })
    expect(unfit).toEqual([])
  })
})

describe('sprite sheet frames', () => {
  type Cell = readonly [column: number, row: number]
  // Lists each cell that the animations show: row 2, start 4 and 3 frames give [4, 2], [5, 2] and
  // [6, 2].
  const played = (animations: Record<string, AnimationEntry>) =>
    Object.values(animations)
      .flatMap((entry) => Object.values(entry))
      .flatMap(({ row, start = 0, frames }) => Array.from({ length: frames }, (_, i): Cell => [start + i, row]))
  const rows = (columns: number, ...numbers: number[]) =>
    numbers.flatMap((row) => Array.from({ length: columns }, (_, column): Cell => [column, row]))
  // Turns frame numbers into cells: 68 in ten columns is [8, 6].
  const numbered = (frames: number[], columns: number) =>
    frames.map((frame): Cell => [frame % columns, Math.floor(frame / columns)])
  const bubbles = [bubbleBaseInFrames, bubbleBaseRestFrame, Object.values(emoteBubbleFrames)].flat(3)

  // `foot` is counted from the top of a frame and lies one past the lowest pixel, so 31 means that
  // row 30 is the last one in use.
  test.each<[file: string, width: number, height: number, foot: number, frames: Cell[]]>([
    [`characters/pets/${catFile('kitkat')}`, 64, 64, 48, played(catAnims)],
    [`characters/pets/${dogFile}`, 64, 64, 64, played(dogAnims)],
    ['farm/ranch/chicken_young.png', 32, 32, 30, rows(24, 1, 2)],
    ['farm/ranch/chicken_adult.png', 32, 32, 30, rows(24, 1, 2)],
    ['farm/ranch/pig_young.png', 64, 64, 64, rows(24, 1, 2)],
    ['farm/ranch/pig_adult.png', 64, 64, 54, rows(24, 1, 2)],
    ['farm/ranch/cow_young.png', 64, 64, 64, rows(24, 1, 2)],
    ['farm/ranch/cow_adult.png', 96, 96, 74, rows(24, 1, 3)],
    ['ui/bubbles_32x32.png', 32, 32, 32, numbered(bubbles, 10)],
    ['ui/badges.png', badgeSize, badgeSize, 24, rows(BADGE_KEYS.length, 0)],
    ['ui/badge_bar.png', 16, 2, 2, rows(17, 0)],
    ['characters/push_cart_items.png', 64, 64, 64, numbered(Object.values(cartAnims).flat(), 12)],
    ['characters/char_01.png', 32, 64, 64, rows(6, 2)],
    ['sprites/pickup_items.png', 32, 32, 31, numbered([2, 16, 84, 96, 112, 139], 10)],
    ...Object.keys(CROPS).map((file): [string, number, number, number, Cell[]] => [
      file,
      16,
      32,
      29,
      numbered([3, 6], 7),
    ]),
  ])('%s: no frame in use is empty, and the lowest pixel is at the expected height', (file, w, h, foot, frames) => {
    const sheet = picture(ASSETS + file)
    const feet = frames.map(([column, row]) => visibleBounds(sheet, column * w, row * h, w, h)?.bottom)
    // Has to precede the maximum: an empty frame would turn it into NaN and hide the cause.
    expect(feet).not.toContain(undefined)
    // The lowest frame decides, so others may end higher.
    expect(Math.max(...feet.map(Number))).toBe(foot)
  })

  test('every emote except the blank one is animated', () => {
    const sheet = picture(`${ASSETS}ui/bubbles_32x32.png`)
    const looks = (frames: number[]) =>
      new Set(numbered(frames, 10).map(([x, y]) => sheet.scaled(1, x * 32, y * 32, 32, 32).data.join())).size
    // A set of the frames' pixels holds one entry when they all look alike. `blank` has to stay
    // still as well, since the list must match exactly.
    const still = Object.entries(emoteBubbleFrames).filter(([, frames]) => looks(frames) < 2)
    expect(still.map(([name]) => name)).toEqual(['blank'])
  })

  test('the envelope icon of a text message is not cut off at its edges', () => {
    // Frame 68, the first envelope, starts at 8 × 32 = 256 and 6 × 32 = 192. The expected box is
    // the whole bubble, whose corner `bubble` puts at (2, 2).
    const envelope = visibleBounds(picture(`${ASSETS}ui/bubbles_32x32.png`), 256, 192, 32, 32)
    expect(envelope).toEqual({ left: 2, top: 2, right: 30, bottom: 32 })
  })

  test.each([
    ['wall_picture', 12, 4, 40, 20],
    ['table_lamp', 4, 0, 24, 34],
    ['jointed_lamp', 0, 34, 30, 34],
    ['aquarium', 10, 10, 44, 44],
  ])('the %s picture lies in the area that the client cuts out, and touches its lower edge', (name, x, y, w, h) => {
    const { left, right, top, bottom } = visibleBounds(picture(`${ASSETS}furniture/${name}.png`))!
    // Three sides may keep a distance, but the bottom must be exact: 4 + 20 = 24 for the wall
    // picture.
    expect([left >= x, right <= x + w, top >= y, bottom]).toEqual([true, true, true, y + h])
  })
})

test('drawing code uses no maths functions whose results differ between machines', () => {
  // Powers of 2 and 3 are allowed: `x ** 2` passes, while `x ** 2.5` and `x ** n` are reported.
  const unsteady = /Math\.(?:a?sin|a?cos|a?tan2?|hypot|pow|exp|log2?|cbrt|random)\(|[\w)\]] \*\* (?![23]\b(?!\.))/
  // The one exception is the module from which drawings such as the spiral take `sin` and `cos`.
  const files = sourcesBelow('art').filter((file) => file !== 'art/tools/maths.ts')
  expect(files.filter((file) => unsteady.test(readFileSync(file, 'utf8')))).toEqual([])
})
