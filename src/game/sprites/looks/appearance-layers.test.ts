/*
 * Checks the city catalogue and what is derived from it: layer files, keys, players' names for
 * styles, and the looks of passers-by. Several tests compare separately kept lists, so a style or
 * colour added to just one of them fails here. Others pin exact keys and hashes, which must stay
 * stable for a resident to keep the same look.
 */
import { expect, test } from 'vitest'
import type { Appearance } from '@/game/core/world/records'
import { portraitLayerUrls } from '../portraits/portraits'
import { stylingCatalogOptions } from '../styling-catalog/styling-options'
import { lookOf } from '../testing/engine'
import { appearanceCatalog, portraitCatalog, type LayerStyle } from './appearance-catalogue'
import { appearanceKey, appearanceLayerFiles, hashString, portraitKey } from './appearance-layers'
import { hairstyleDescriptions } from './hairstyle-names'
import { appearanceFromActorId } from './passer-by-look'

/**
 * The number of colours per style, in catalogue order, so that a mismatch shows at its style's
 * position.
 */
const coloursOf = (styles: readonly Pick<LayerStyle, 'variants'>[]) => styles.map(({ variants }) => variants.length)

// The 200 hair files are 26 styles with 7 colours and 3 styles with 6. A wrong count in the
// catalogue's tables changes one of these sums.
test('the catalogue has every look that the backend can send', () => {
  const { hairstyles, outfits, accessories } = appearanceCatalog
  const files = [hairstyles, outfits, accessories].map((styles) => styles.flatMap(({ variants }) => variants).length)
  expect(files).toEqual([200, 132, 84])
  const withoutPortrait = accessories.filter(
    ({ name }) => !portraitCatalog.accessories.some((one) => one.name === name),
  )
  expect(withoutPortrait.map(({ name }) => name)).toEqual(['Bee', 'Backpack', 'Gloves', 'Chef'])
})

test('every style and colour has a name for players', () => {
  const named = (part: 'skin' | 'eyes' | 'accessory') =>
    stylingCatalogOptions(part).map(({ variants }) => variants.length)
  expect(hairstyleDescriptions.map(({ colors }) => colors.length)).toEqual(coloursOf(appearanceCatalog.hairstyles))
  // The first accessory option has no counterpart in the catalogue, so it is skipped.
  expect(named('accessory').slice(1)).toEqual(coloursOf(appearanceCatalog.accessories))
  expect(named('skin')).toHaveLength(appearanceCatalog.bodies.length)
  expect(named('eyes')).toHaveLength(appearanceCatalog.eyes.length)
})

test('a resident is drawn from body, eyes, clothes, hair and accessory, in this order', () => {
  const look = lookOf({ eyes: 7, outfit_variant: 10, hair_style: 26, hair_variant: 7 })
  expect(appearanceLayerFiles({ ...look, accessory_style: 5, accessory_variant: 2 })).toEqual([
    ['Bodies', 'Body_32x32_01.png'],
    ['Eyes', 'Eyes_32x32_07.png'],
    ['Outfits', 'Outfit_01_32x32_10.png'],
    ['Hairstyles', 'Hairstyle_26_32x32_07.png'],
    ['Accessories', 'Accessory_05_Dino_Snapback_32x32_02.png'],
  ])
  expect(appearanceLayerFiles(look)).toHaveLength(4)
  // Each missing accessory value becomes X, and the portrait's key lacks the outfit pair 1-10.
  expect([appearanceKey(look), portraitKey(look)]).toEqual(['1-7-26-7-1-10-X-X', '1-7-26-7-X-X'])
})

// Accessory 7 is the balaclava by its position in the list, and 8 is the next hat, which keeps the
// hair. Each call gives the figure's result, then the portrait's.
test('a balaclava hides the hair, on the figure and in the portrait', () => {
  const layersWith = (accessory_style: number) => {
    const look = lookOf({ accessory_style, accessory_variant: 1 })
    return [appearanceLayerFiles(look), portraitLayerUrls(look)].map((layers) => layers.join().includes('Hairstyles'))
  }
  expect([...layersWith(7), ...layersWith(8)]).toEqual([false, false, true, true])
})

// Style 27 has six colours, so its variant 7 is unknown. An accessory style without a variant also
// fails, because null matches no entry.
test.each<[Partial<Appearance>, string]>([
  [{ skin: 12 }, 'body 12 not found'],
  [{ hair_style: 30 }, 'hair style 30 not found'],
  [{ hair_style: 27, hair_variant: 7 }, 'hair 27_7 not found'],
  [{ accessory_style: 5 }, 'accessory 5_null not found'],
])('an unknown value in an appearance throws: %j', (look, message) => {
  expect(() => appearanceLayerFiles(lookOf(look))).toThrow(message)
})

// For abc the hash goes from 97 to 97 * 31 + 98 = 3105, then to 3105 * 31 + 99 = 96354. Changing
// the hash would give passers-by other looks.
test.each([
  ['abc', 96_354, '2-5-20-7-6-4-4-2'],
  ['', 0, '2-6-4-1-12-2-18-2'],
])('the passer-by with the id "%s" always has the same look', (id, hash, key) => {
  expect([hashString(id), appearanceKey(appearanceFromActorId(id))]).toEqual([hash, key])
})

// This text hashes to -(2 ** 31), whose absolute value doesn't fit into a signed 32-bit integer.
// Math.abs has to come last, since another | 0 after it would make the result negative again.
test('a string hash is never negative, not even for the lowest 32-bit value', () => {
  expect(hashString('polygenelubricants')).toBe(2 ** 31)
})
