/*
 * Checks the farm wardrobe's pictures against the catalogue and against what the game asks for.
 * The list of pictures is made once and shared by the tests, which is cheap because nothing is
 * drawn until `draw` is called. Only the tests of sizes and tools really draw; the others compare
 * file names.
 */
import { expect, test } from 'vitest'
import { keysOf } from '@/app/labels/keys-of'
import { farmToolActions } from '@/game/sprites/farm/farm-catalogue'
import { farmAppearanceFromCity } from '@/game/sprites/farm/farm-look'
import { farmLayerUrls } from '@/game/sprites/farm/farm-sheets'
import { hypot } from '../tools/maths'
import { farmWardrobe } from './family'
import { toolFrames } from './moves'
import { drawTool } from './tools'

const pictures = farmWardrobe.pictures()
const TOOLS = {
  farm_dig: '864×384',
  farm_watering: '1344×384',
  farm_chopping: '960×384',
  farm_fishing_throw: '1440×640',
  farm_fishing_idle: '960×640',
  farm_fishing_pull: '320×640',
  farm_fishing_caught: '1440×640',
}

test('every file of the farm wardrobe is drawn exactly once', () => {
  const files = pictures.flatMap((picture) => picture.files)
  // The total and the number of distinct names must agree, so a file listed twice fails even if
  // the total is right.
  expect([files.length, new Set(files).size]).toEqual([87, 87])
})

test.each(Object.entries({ 'Eyes/Eyes_Blue': '1792×768', ...TOOLS }))('%s.png is %s pixels large', (name, size) => {
  const picture = pictures.find(({ files }) => files.some((file) => file.endsWith(`/${name}.png`)))
  // A PNG's header stores the width at byte 16 and the height at byte 20, both big-endian, so
  // nothing needs decoding.
  const head = Buffer.from(Object.values(picture!.draw())[0]!)
  expect(`${head.readUInt32BE(16)}×${head.readUInt32BE(20)}`).toBe(size)
})

test.each(keysOf(farmToolActions))('%s: in every frame the tool is in a hand and not cut off', (action) => {
  const size = farmToolActions[action]!.frameSize
  const [left, top] = size === 96 ? [32, 0] : [64, 32] // where the scene puts the body in a tool's frame
  const edge = (i: number) => [i % size, Math.floor(i / size)].some((at) => at === 0 || at === size - 1)
  const amiss = toolFrames(action).filter((frame) => {
    const tool = drawTool(action, frame)
    const hands = frame.figure.arms.map(({ path }) => path.at(-1)!)
    // True if the centre of pixel `i` is less than 4 pixels from the end of an arm. Arms aren't
    // mirrored in the pose, so facing left a hand at x = 10 is looked for at 32 - 10 = 22, plus
    // `left`.
    const held = (i: number) =>
      hands.some(([x, y]) => {
        const column = left + (frame.direction === 'left' ? 32 - x : x)
        return hypot((i % size) + 0.5 - column, Math.floor(i / size) + 0.5 - top - y) < 4
      })
    return !tool.some((ink, i) => ink > 1 && held(i)) || tool.some((ink, i) => ink > 1 && edge(i))
  })
  expect(amiss.map(({ direction, step }) => `${direction} ${step}`)).toEqual([])
})

test('for every look that a resident can have in the city, the farm sprites are drawn', () => {
  const drawn = new Set(pictures.flatMap((picture) => picture.files.map((file) => file.replace('public', ''))))
  // Goes through every hair style and variant, 26 × 7 + 3 × 6 = 200 looks. Skin and eyes only
  // cycle along, so each value occurs but not each combination.
  for (let style = 1; style <= 29; style++)
    for (let variant = 1; variant <= (style < 27 ? 7 : 6); variant++) {
      const look = { skin: 1 + (style % 9), eyes: 1 + (variant % 7), hair_style: style, hair_variant: variant }
      const clothes = { outfit_style: 1, outfit_variant: 1, accessory_style: null, accessory_variant: null }
      for (const url of farmLayerUrls(farmAppearanceFromCity({ ...look, ...clothes }))) expect(drawn).toContain(url)
    }
})
