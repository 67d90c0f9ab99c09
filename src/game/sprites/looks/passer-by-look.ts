import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog } from './appearance-catalogue'
import { hashString } from './appearance-layers'

/** Derives the look of a passer-by or shopkeeper from the id. It stays the same until the catalogue changes. */
export function appearanceFromActorId(actorId: string): Appearance {
  const hash = hashString(actorId)
  const pick = <Option>(options: readonly Option[], salt: number): Option => {
    const option = options[(hash + salt) % options.length]
    if (!option) throw new Error('actor appearance 缺少可选项')
    return option
  }
  const { bodies, eyes, outfits, hairstyles, accessories } = appearanceCatalog
  const [hair, outfit, accessory] = [pick(hairstyles, 3), pick(outfits, 11), pick(accessories, 17)]
  return {
    skin: pick(bodies, 1).id,
    eyes: pick(eyes, 5).id,
    hair_style: hair.style,
    hair_variant: pick(hair.variants, 7).variant,
    outfit_style: outfit.style,
    outfit_variant: pick(outfit.variants, 13).variant,
    accessory_style: accessory.style,
    accessory_variant: pick(accessory.variants, 19).variant,
  }
}
