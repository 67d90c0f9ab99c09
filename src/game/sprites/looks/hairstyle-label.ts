import { currentLocale } from '@/app/messages/catalogue'
import { hairstyleDescriptions } from './hairstyle-names'

/** What players read about a hairstyle and its colour; the numbers are the resident's hair_style and hair_variant. */
export function hairstyleLabel(style: number, variant: number): { name: string; color: string; description: string } {
  const hair = hairstyleDescriptions.find(({ id }) => id === style)
  if (!hair) throw new Error(`Unknown hairstyle ${style}`)
  const colour = hair.colors.find(({ id }) => id === variant)
  if (!colour) throw new Error(`Unknown hair color ${style}/${variant}`)
  const locale = currentLocale()
  return { name: hair.name[locale], color: colour.name[locale], description: hair.description[locale] }
}
