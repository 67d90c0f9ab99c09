import { BACKS } from './backs'
import type { Accessory } from '../../accessories'
import { FACES } from './faces'
import { HATS } from './hats'

/** All accessories, by the name in their files. */
export const ACCESSORIES: Record<string, Accessory> = { ...BACKS, ...FACES, ...HATS }
