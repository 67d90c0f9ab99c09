import { expect, test } from 'vitest'
import { performerTemplates } from '@/game/sprites/animations/musicians-and-bathers'
import { appearanceCatalog, portraitCatalog } from '@/game/sprites/looks/appearance-catalogue'
import { residents } from './family'

const BUNDLES: Record<string, string> = {
  base: '1024×192',
  phone: '384×64',
  read: '384×64',
  push_cart: '768×64',
  pickup: '1024×128',
  gift: '1024×128',
  lift: '1024×128',
  throw: '1024×128',
  renovation: '768×64',
  combat: '1024×128',
}
const sizes = new Map<string, string>()
const expectAt = (size: string, folder: string, files: string[]) =>
  files.forEach((file) => sizes.set(`public/assets/${folder}/${file}`, size))

const files = (entries: { file: string }[] | { variants: { file: string }[] }[]) =>
  entries.flatMap((entry) => ('file' in entry ? entry.file : entry.variants.map(({ file }) => file)))
const layers = {
  Bodies: files(appearanceCatalog.bodies),
  Eyes: files(appearanceCatalog.eyes),
  Outfits: files(appearanceCatalog.outfits),
  Hairstyles: files(appearanceCatalog.hairstyles),
  Accessories: files(appearanceCatalog.accessories),
}
for (const [folder, names] of Object.entries(layers)) {
  for (const [bundle, size] of Object.entries(BUNDLES))
    expectAt(size, `character_generator/bundles/${bundle}/${folder}`, names)
}
expectAt('64×64', 'portrait_generator/Skins', files(portraitCatalog.skins))
expectAt('64×64', 'portrait_generator/Eyes', files(portraitCatalog.eyes))
expectAt('64×64', 'portrait_generator/Hairstyles', files(portraitCatalog.hairstyles))
expectAt('64×64', 'portrait_generator/Accessories', files(portraitCatalog.accessories))
for (const [name, size] of Object.entries({ singing: '192×64', guitar: '768×64', percussion: '384×64' }))
  expectAt(size, 'character_performers', [`${name}-body.png`, `${name}-foreground.png`])
expectAt('192×64', 'character_soak', ['water.png'])
for (const { id: skin } of appearanceCatalog.bodies)
  for (const { id: eyes } of appearanceCatalog.eyes)
    expectAt('800×64', 'character_pool', [`pool_${skin}_${eyes}_${(skin + eyes) % 2}.png`])

const pictures = residents.pictures()

test('every resident picture that the client can request is drawn exactly once', () => {
  expect(sizes.size).toBe(4320 + 280 + 6 + 1 + 63)
  expect(pictures.flatMap((picture) => picture.files).toSorted()).toEqual([...sizes.keys()].toSorted())
  expect(Object.keys(performerTemplates)).toEqual(['singing', 'guitar', 'percussion'])
})

const kinds = ['Bodies', 'Eyes', 'Outfit_01', 'Hairstyle_27', 'Accessory_15', 'performers/guitar', 'soak', 'pool_1_1']
test.each(kinds)('the resident pictures of the kind %s have the sizes that the client expects', (kind) => {
  const picture = pictures.find((each) => each.files.some((file) => file.includes(kind)))!
  const drawn = Object.entries(picture.draw()).map(([file, bytes]) => {
    const head = Buffer.from(bytes)
    return [file, `${head.readUInt32BE(16)}×${head.readUInt32BE(20)}`]
  })
  expect(drawn).toEqual(picture.files.map((file) => [file, sizes.get(file)]))
})
