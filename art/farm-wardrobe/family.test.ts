import { expect, test } from 'vitest'
import { farmLayerUrls } from '@/game/sprites/farm-sheets'
import { farmAppearanceFromCity } from '@/game/sprites/farm-look'
import { farmWardrobe } from './family'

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

test('every file of the farm is drawn once', () => {
  const files = pictures.flatMap((picture) => picture.files)
  expect([files.length, new Set(files).size]).toEqual([87, 87])
})

test.each(Object.entries({ 'Eyes/Eyes_Blue': '1792×768', ...TOOLS }))('%s is %s pixels large', (name, size) => {
  const picture = pictures.find(({ files }) => files.some((file) => file.endsWith(`/${name}.png`)))
  const head = Buffer.from(Object.values(picture!.draw())[0]!)
  expect(`${head.readUInt32BE(16)}×${head.readUInt32BE(20)}`).toBe(size)
})

test('whatever a resident looks like in the city, its farm clothes are drawn', () => {
  const drawn = new Set(pictures.flatMap((picture) => picture.files.map((file) => file.replace('public', ''))))
  for (let style = 1; style <= 29; style++)
    for (let variant = 1; variant <= (style < 27 ? 7 : 6); variant++) {
      const look = { skin: 1 + (style % 9), eyes: 1 + (variant % 7), hair_style: style, hair_variant: variant }
      const clothes = { outfit_style: 1, outfit_variant: 1, accessory_style: null, accessory_variant: null }
      for (const url of farmLayerUrls(farmAppearanceFromCity({ ...look, ...clothes }))) expect(drawn).toContain(url)
    }
})
