import type { Family } from './family'

/** Every family, loaded only by whoever draws it. What the first screens show comes first. */
export const FAMILIES: Record<string, () => Promise<Family>> = {
  fonts: async () => (await import('@/ui-kit/fonts/family')).fonts,
  icons: async () => (await import('./icons/family')).icons,
  skin: async () => (await import('./interface/family')).skin,
  night: async () => (await import('./interface/night')).night,
  residents: async () => (await import('./residents/family')).residents,
  scene: async () => (await import('./scene/family')).scene,
  'farm-wardrobe': async () => (await import('./farm-wardrobe/family')).farmWardrobe,
  animals: async () => (await import('./animals/family')).animals,
  furniture: async () => (await import('./furniture/family')).furniture,
  fields: async () => (await import('./farm/family')).fields,
  'city-map': async () => (await import('./city-map/family')).cityMap,
  places: async () => (await import('./places/family')).places,
}

/** The page can't be shown without these. */
export const FIRST_FAMILIES = ['fonts', 'icons', 'skin']
