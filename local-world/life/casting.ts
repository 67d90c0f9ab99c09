/** The client dresses a figure by its id, so the id is chosen for the part. */
import { appearanceFromActorId } from '@/game/sprites/appearance'

const NATURAL_SKINS = 7
const PLAIN_ACCESSORIES = [3, 4, 8, 11, 14, 15] // no masks, antennae or police hats
const EVERYDAY = [1, 3, 4, 5, 11, 14, 20, 22, 24, 25] // outfits

/** The first id of that stem that looks like anybody, in one of these outfits. */
export function castAs(stem: string, outfits = EVERYDAY): string {
  for (let attempt = 0; attempt < 5000; attempt++) {
    const id = `${stem}_${attempt}`
    const { skin, outfit_style, accessory_style } = appearanceFromActorId(id)
    if (skin <= NATURAL_SKINS && outfits.includes(outfit_style) && PLAIN_ACCESSORIES.includes(accessory_style ?? 0))
      return id
  }
  return stem
}
