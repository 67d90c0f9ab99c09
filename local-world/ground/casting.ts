/** The client dresses a figure by its id, so the id is chosen for the part. */
import type { Appearance } from '@/game/core/world/records'
import { hairstyleDescriptions } from '@/game/sprites/looks/hairstyle-names'
import { appearanceFromActorId } from '@/game/sprites/looks/passer-by-look'

const NATURAL_SKINS = 7
const PLAIN_ACCESSORIES = [3, 4, 8, 11, 14, 15] // no masks, antennae or police hats
const EVERYDAY = [1, 3, 4, 5, 11, 14, 20, 22, 24, 25] // outfits

const hairColourOf = ({ hair_style: style, hair_variant: variant }: Appearance) =>
  hairstyleDescriptions[style - 1]?.colors.find(({ id }) => id === variant)?.name.en

/** The first id of that stem that looks like anybody, in one of these outfits; whoever is known by its hair has that. */
export function castAs(stem: string, outfits = EVERYDAY, hairColour?: string): string {
  for (let attempt = 0; attempt < 5000; attempt++) {
    const id = `${stem}_${attempt}`
    const look = appearanceFromActorId(id)
    const { skin, outfit_style, accessory_style } = look
    const isEveryday = skin <= NATURAL_SKINS && PLAIN_ACCESSORIES.includes(accessory_style ?? 0)
    if (isEveryday && outfits.includes(outfit_style) && (!hairColour || hairColourOf(look) === hairColour)) return id
  }
  return stem
}
