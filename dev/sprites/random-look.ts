/*
 * Makes a resident's look at random from the appearance catalogue. Styles are picked first,
 * because each colour must come from the variants of its own style.
 */
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog } from '@/game/sprites/looks/appearance-catalogue'

const pick = <Option>(options: readonly Option[]): Option => options[Math.floor(Math.random() * options.length)]!

export function randomLook(): Appearance {
  const { bodies, eyes, hairstyles, outfits, accessories } = appearanceCatalog
  // About half of the looks get no accessory, and then both accessory fields are null.
  const [hair, outfit, accessory] = [pick(hairstyles), pick(outfits), Math.random() < 0.5 ? pick(accessories) : null]
  return {
    skin: pick(bodies).id,
    eyes: pick(eyes).id,
    hair_style: hair.style,
    hair_variant: pick(hair.variants).variant,
    outfit_style: outfit.style,
    outfit_variant: pick(outfit.variants).variant,
    accessory_style: accessory?.style ?? null,
    accessory_variant: accessory ? pick(accessory.variants).variant : null,
  }
}
