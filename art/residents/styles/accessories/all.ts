import { BACKS } from './backs'
import type { Accessory } from '../../accessories'
import { FACES } from './faces'
import { HATS } from './hats'

/** Each under the word that its files carry. */
export const ACCESSORIES: Record<string, Accessory> = { ...BACKS, ...FACES, ...HATS }
