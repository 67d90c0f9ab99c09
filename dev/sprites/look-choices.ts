/** The numbers that each field of a look can have; 0 stands for no accessory. */
import { keysOf } from '@/app/labels/keys-of'
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog, type LayerStyle } from '@/game/sprites/looks/appearance-catalogue'

const { bodies, eyes, hairstyles, outfits, accessories } = appearanceCatalog
const stylesOf = (list: LayerStyle[]) => list.map(({ style }) => style)
const variantsOf = (list: LayerStyle[], chosen: number | null) =>
  list.find(({ style }) => style === chosen)?.variants.map(({ variant }) => variant) ?? [0]

const CHOICES = {
  skin: () => bodies.map(({ id }) => id),
  eyes: () => eyes.map(({ id }) => id),
  hair_style: () => stylesOf(hairstyles),
  hair_variant: (look) => variantsOf(hairstyles, look.hair_style),
  outfit_style: () => stylesOf(outfits),
  outfit_variant: (look) => variantsOf(outfits, look.outfit_style),
  accessory_style: () => [0, ...stylesOf(accessories)],
  accessory_variant: (look) => variantsOf(accessories, look.accessory_style),
} satisfies Record<string, (look: Appearance) => number[]>

type LookField = keyof typeof CHOICES

export const LOOK_FIELDS = keysOf(CHOICES)

export const choicesFor = (look: Appearance, field: LookField): number[] => CHOICES[field](look)

/** Changes one field. If a new style doesn't exist in the chosen colour, it gets its first colour. */
export function changeLook(look: Appearance, field: LookField, value: number): Appearance {
  const changed = { ...look, [field]: value || null }
  for (const other of LOOK_FIELDS) {
    const choices = choicesFor(changed, other)
    if (!choices.includes(changed[other] ?? 0)) Object.assign(changed, { [other]: choices[0] || null })
  }
  return changed
}
