/** The module of every family of pictures, by the family's name. What the first screens show is drawn first. */
export const FAMILIES: Record<string, string> = {
  fonts: 'art/fonts/family.ts',
  icons: 'art/icons/family.ts',
  interface: 'art/interface/family.ts',
  night: 'art/night/family.ts',
  postcards: 'art/night/postcards.ts',
  residents: 'art/residents/family.ts',
  scene: 'art/scene/family.ts',
  'farm-wardrobe': 'art/farm-wardrobe/family.ts',
  animals: 'art/animals/family.ts',
  furniture: 'art/furniture/family.ts',
  fields: 'art/farm/family.ts',
  'city-map': 'art/city-map/family.ts',
  cards: 'art/cards/family.ts',
  places: 'art/places/family.ts',
  views: 'art/places/views.ts',
}

/** These draw files into src/, without which the client can't be built. */
export const FIRST_FAMILIES = ['fonts', 'icons', 'interface', 'night']
