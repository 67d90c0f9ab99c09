/** Frees the sheets of residents who are no longer shown: textures, animations and composed pictures. */
import { farmToolSheets } from '../farm/farm-catalogue'
import { farmSheetPrefix } from '../farm/farm-look'
import { forgetFarmSheet } from '../farm/farm-sheets'
import { characterSheetKeyPrefix } from '../looks/appearance-layers'
import { releaseCharacterSheet } from './character-sheets'
import { baseSheetKey } from './sheet-keys'

/** The parts of the engine's game object that the sweep uses. */
export interface SweptEngine {
  textures: { getTextureKeys(): string[]; remove(key: string): unknown }
  anims: { getAnimsFromTexture(key: string): string[]; remove(key: string): unknown }
}

/**
 * Removes the sheets of residents, unless the sheet itself or the resident's main sheet is `inUse`. Removes the farm
 * tools if nobody wears farm clothes. Returns the removed keys.
 */
export function sweepActorSheetTextures({ textures, anims }: SweptEngine, inUse: ReadonlySet<string>): string[] {
  const someoneFarms = [...inUse].some((key) => key.startsWith(farmSheetPrefix))
  const unused = textures.getTextureKeys().filter((key) => {
    if (inUse.has(key)) return false
    if (Object.hasOwn(farmToolSheets, key)) return !someoneFarms
    if (key.startsWith(farmSheetPrefix)) return true
    return key.startsWith(characterSheetKeyPrefix) && !inUse.has(baseSheetKey(key))
  })
  for (const key of unused) {
    for (const animation of anims.getAnimsFromTexture(key)) anims.remove(animation)
    textures.remove(key)
    if (key.startsWith(characterSheetKeyPrefix)) releaseCharacterSheet(key)
    if (key.startsWith(farmSheetPrefix)) forgetFarmSheet(key)
  }
  return unused
}
