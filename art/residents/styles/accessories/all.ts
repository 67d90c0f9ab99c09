import { BACKS } from './backs'
import type { Accessory } from '../../accessories'
import { FACES } from './faces'
import { HATS } from './hats'

/** The keys are the accessories' names in `appearanceCatalog`. */
export const ACCESSORIES: Record<string, Accessory> = { ...BACKS, ...FACES, ...HATS }
