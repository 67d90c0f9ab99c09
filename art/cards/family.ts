/*
 * Declares one picture for the shared card back and one for each card in the sets. Each face comes
 * from cardFace through a callback, and the card's own data goes along with its picture.
 */
import { drawing, type Family } from '../family'
import { cardBack } from './back'
import { cardFace, type Card } from './card'
import { BEASTS } from './sets/beasts'
import { BIRDS } from './sets/birds'
import { CATS } from './sets/cats'
import { DOGS } from './sets/dogs'
import { MIDNIGHT_BITES } from './sets/midnight-bites'
import { WARDROBE } from './sets/wardrobe'

const FOLDER = 'public/assets/cards'
/**
 * Both levels of keys become part of the path, as in birds/owl.png, so renaming one moves its
 * file.
 */
const SETS: Record<string, Record<string, Card>> = {
  cats: CATS,
  dogs: DOGS,
  wardrobe: WARDROBE,
  birds: BIRDS,
  midnight_bites: MIDNIGHT_BITES,
  beasts: BEASTS,
}

/** The cards that residents collect. The backend decides which exist; a card without a drawing here shows its back. */
export const cards: Family = {
  name: 'cards',
  separateFolders: ['art/cards/sets'],
  pictures: () => [
    drawing(`${FOLDER}/card-back.png`, cardBack),
    ...Object.entries(SETS).flatMap(([set, faces]) =>
      Object.entries(faces).map(([key, card]) => ({
        ...drawing(`${FOLDER}/${set}/${key}.png`, () => cardFace(card)),
        data: card,
      })),
    ),
  ],
}
