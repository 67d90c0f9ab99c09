/*
 * Gathers the outfits of four groups into one table by name, and fixes the order that gives them
 * their numbers. Because a number is a place in that list, adding a name anywhere but at the end
 * shifts the ones after it.
 */
import type { Outfit } from '../../outfits'
import { EVERYDAY } from './everyday'
import { SPECIAL_OCCASIONS } from './special-occasions'
import { SEASONS } from './seasons'
import { WORK } from './work'

/**
 * A name used in two groups keeps only the later drawing, with no error. Keys are plain strings,
 * so the compiler won't notice a name in the order below that has no outfit here.
 */
export const OUTFITS: Record<string, Outfit> = { ...EVERYDAY, ...WORK, ...SEASONS, ...SPECIAL_OCCASIONS }

/** In the order of the outfit numbers. New residents can't choose the ball gown or the velvet tailcoat. */
export const OUTFIT_ORDER = [
  'hoodie and jeans',
  'suit and tie',
  'summer dress',
  'dungarees',
  'striped top and pleated skirt',
  'kitchen whites',
  'football kit',
  'fur-trimmed coat',
  'cosy pyjamas',
  "shopkeeper's apron",
  'denim jacket',
  'evening gown',
  'school uniform',
  'tee and shorts',
  "doctor's coat",
  "officer's uniform",
  "builder's vest",
  'tracksuit',
  'raincoat and wellies',
  'check shirt and boots',
  'yukata',
  'patterned jumper and scarf',
  'biker jacket',
  'cardigan and pencil skirt',
  'trench coat',
  'beach shirt and flip-flops',
  'tutu',
  'new year jacket',
  'poncho',
  'waistcoat and bow tie',
  'ball gown',
  'velvet tailcoat',
  'bathrobe',
]
