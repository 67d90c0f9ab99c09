import type { AnimationEntry, AnimationSpec } from '../animations/city-animations'
import { registerAnim, type SpriteScene } from '../animations/engine-animations'
import { ensureFileTexture } from '../engine-textures'
import type { ComposeInterest } from '../sheets/sheet-compositor'
import {
  catAnims,
  catFile,
  catVariants,
  dogAnims,
  dogFile,
  petFrameSize,
  petSheetColumns,
  type CatVariant,
} from './pet-catalogue'

function knownCat(variant: string): CatVariant {
  const cat = catVariants.find((known) => known === variant)
  if (!cat) throw new Error(`Unknown cat appearance: ${variant}`)
  return cat
}

export const catTextureKey = (variant: string): string => `pet_cat_${knownCat(variant)}`
export const dogTextureKey = 'farm_dog_basenji_brown'

/** Loads the sheet into the engine and returns its texture's key, or null if it is no longer wanted. */
export async function loadCatSheet(
  scene: SpriteScene,
  variant: string,
  requester: ComposeInterest = {},
): Promise<string | null> {
  return ensurePetSheet(scene, catTextureKey(variant), catFile(knownCat(variant)), requester, catAnims, catAnimKey)
}

export const loadFarmDogSheet = (scene: SpriteScene, requester: ComposeInterest = {}): Promise<string | null> =>
  ensurePetSheet(scene, dogTextureKey, dogFile, requester, dogAnims, (key, action, part) => `${key}_${action}_${part}`)

async function ensurePetSheet(
  scene: SpriteScene,
  key: string,
  file: string,
  requester: ComposeInterest,
  animations: Record<string, AnimationEntry>,
  animKey: (key: string, action: string, part: string) => string,
): Promise<string | null> {
  const frame = { frameWidth: petFrameSize, frameHeight: petFrameSize }
  if (!(await ensureFileTexture(scene, key, `characters/pets/${file}`, requester, frame))) return null
  for (const [action, entry] of Object.entries(animations))
    for (const [part, spec] of Object.entries(entry))
      registerAnim(scene, animKey(key, action, part), key, petFrames(spec), spec)
  return key
}

const petFrames = ({ row, start = 0, frames }: AnimationSpec) =>
  Array.from({ length: frames }, (_, i) => row * petSheetColumns + start + i)

/** Sleeping and sitting cats exist in one view only. A cat that should sit facing another way stands instead. */
export function catAnimKey(key: string, action: string, direction = 'down'): string {
  const known = action === 'eat' ? 'eat_drink' : action
  if (!Object.hasOwn(catAnims, known)) throw new Error(`Unsupported cat action: ${action}`)
  if (known === 'sleep' || (known === 'sit' && direction === 'down')) return `${key}_${known}`
  return `${key}_${known === 'sit' ? 'idle' : known}_${direction}`
}

/** Sleeping and happy dogs exist in one view only. A happy dog that faces another way just stands. */
export function dogAnimKey(key: string, action: string, direction = 'down'): string {
  const known = action === 'eat' ? 'eat_drink' : action
  if (!Object.hasOwn(dogAnims, known)) throw new Error(`[PetActorSprite] unsupported dog action: ${action}`)
  if (known === 'sleep') return `${key}_sleep_curl`
  if (known === 'happy') return direction === 'down' ? `${key}_happy_front` : `${key}_idle_${direction}`
  return `${key}_${known}_${direction}`
}
