/** Finds suitable ids for figures in a scene, because the client derives a figure's look from its id. */
import type { Appearance } from '@/game/core/world/records'
import { hairstyleDescriptions } from '@/game/sprites/looks/hairstyle-names'
import { appearanceFromActorId } from '@/game/sprites/looks/passer-by-look'

const NATURAL_SKINS = 7
const PLAIN_ACCESSORIES = [3, 4, 8, 11, 14, 15] // no masks, antennae or police hats
const EVERYDAY = [1, 3, 4, 5, 11, 14, 20, 22, 24, 25] // outfit numbers

const hairColourOf = ({ hair_style: style, hair_variant: variant }: Appearance) =>
  hairstyleDescriptions[style - 1]?.colors.find(({ id }) => id === variant)?.name.en

/** Finds an id that begins with `stem` and gives an ordinary look, with one of these outfits and this hair colour. */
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
