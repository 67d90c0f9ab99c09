/*
 * Checks that a city appearance turns into the expected farm look, and that farm looks lead to
 * files in the farm catalogue. Each case starts from a few city values passed to lookOf, then runs
 * farmAppearanceFromCity and, for files, farmLayerUrls.
 */
import { expect, test } from 'vitest'
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog } from '../looks/appearance-catalogue'
import { hairstyleDescriptions } from '../looks/hairstyle-names'
import { lookOf } from '../testing/engine'
import { farmAppearanceFromCity, type FarmAppearance } from './farm-look'
import { farmLayerUrls } from './farm-sheets'

// Style 27 has its own colour list, so variant 4 reads index 3, blue. Style 3 lists just two
// colours, so variant 3 falls back to the common list and gets brown_hazel. In the last case the
// city accessory is dropped, because the hairstyle alone decides about a hat.
test.each<[Partial<Appearance>, Partial<FarmAppearance>]>([
  [
    { hair_style: 27, hair_variant: 4 },
    { hair_style: 'long', hair_variant: 'blue', accessory_style: 'straw_hat' },
  ],
  [{ hair_style: 29, hair_variant: 4 }, { hair_variant: 'gray' }],
  [{ hair_style: 3, hair_variant: 2 }, { hair_variant: 'blonde' }],
  [{ hair_style: 3, hair_variant: 3 }, { hair_variant: 'brown_hazel' }],
  [
    { hair_style: 20, eyes: 5, accessory_style: 4, accessory_variant: 1 },
    { hair_style: 'balding', eyes: 'orange', accessory_style: null },
  ],
])('the city look %j becomes the farm look %j', (city, farm) => {
  expect(farmAppearanceFromCity(lookOf(city))).toMatchObject(farm)
})

test('only city hairstyles outside the group "Short" become long hair on the farm', () => {
  const isLong = (hair_style: number) => farmAppearanceFromCity(lookOf({ hair_style })).hair_style === 'long'
  const long = hairstyleDescriptions.filter(({ id }) => isLong(id))
  expect(long).toEqual(hairstyleDescriptions.filter(({ group }) => group.en !== 'Short'))
})

test('every city hairstyle can be mapped to farm images', () => {
  const looks = appearanceCatalog.hairstyles.flatMap(({ style, variants }) =>
    variants.map(({ variant }) => lookOf({ hair_style: style, hair_variant: variant })),
  )
  // The 13 different outfit files are all the farm outfits: 3 braces, 4 dungarees, 3 laborer and 3
  // vest.
  const files = looks.flatMap((look) => farmLayerUrls(farmAppearanceFromCity(look)))
  expect(files).toContain('/assets/farm_generator/Hairstyles/Hairstyle_Short_Brown_Light.png')
  expect(new Set(files.filter((file) => file.includes('Outfit'))).size).toBe(13)
})

// Each value is one past the end of its table.
test.each([
  ['hair_style', 30],
  ['hair_variant', 8],
  ['eyes', 8],
])('an unknown value in a city look throws: %s %i', (field, value) => {
  expect(() => farmAppearanceFromCity(lookOf({ [field]: value }))).toThrow(`farm 映射缺 ${field}: ${value}`)
})
