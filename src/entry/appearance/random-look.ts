/*
 * Draws a random look from the options that the picker offers, taking each colour from the
 * variants of the style already drawn, so that the two always fit together.
 */
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog } from '@/game/sprites/looks/appearance-catalogue'
import { pickOne } from '../shared/pick-one'
import { creationOutfits } from './look-rows'

const { bodies, eyes, hairstyles, accessories } = appearanceCatalog

export function randomLook(): Appearance {
  const hair = pickOne(hairstyles)
  const outfit = pickOne(creationOutfits)
  // About 55% of looks get an accessory; otherwise its style and colour are both null.
  const accessory = Math.random() > 0.45 ? pickOne(accessories) : null
  return {
    skin: pickOne(bodies).id,
    eyes: pickOne(eyes).id,
    hair_style: hair.style,
    hair_variant: pickOne(hair.variants).variant,
    outfit_style: outfit.style,
    outfit_variant: pickOne(outfit.variants).variant,
    accessory_style: accessory && accessory.style,
    accessory_variant: accessory && pickOne(accessory.variants).variant,
  }
}
