/**
 * The keys of a resident's textures and animations in the city. The base sheet's key is the character key. The other
 * sheets' keys are `<character key>__bundle_<sheet>`. An animation's key is `<character key>_<animation>`, whatever its
 * sheet.
 */
import { keysOf } from '@/app/labels/keys-of'
import { cityCharacterAnims, type CityAnimation } from '../animations/city-animations'
import { performerTemplates } from '../animations/musicians-and-bathers'
import { animationBundles, type Bundle } from './sheet-layout'

export type PerformerName = keyof typeof performerTemplates
export type SheetName = Bundle | PerformerName | 'soak'

export const baseBundle = 'base'
const bundleKeySuffix = '__bundle_'

export const bundleSheetKey = (characterKey: string, sheet: SheetName | 'pool'): string =>
  sheet === baseBundle ? characterKey : characterKey + bundleKeySuffix + sheet

export const baseSheetKey = (sheetKey: string): string => sheetKey.split(bundleKeySuffix, 1)[0] ?? sheetKey

export const isSheetOfCharacter = (sheetKey: string, characterKey: string): boolean =>
  baseSheetKey(sheetKey) === characterKey

export const isPerformer = (name: string): name is PerformerName => Object.hasOwn(performerTemplates, name)

export function bundleForAnimation(animation: CityAnimation): Bundle {
  const bundle = keysOf(animationBundles).find((name) => {
    const animations: CityAnimation[] = animationBundles[name]
    return animations.includes(animation)
  })
  if (!bundle) throw new Error(`city character animation has no texture bundle: ${animation}`)
  return bundle
}

const longestFirst = keysOf(cityCharacterAnims).sort((a, b) => b.length - a.length)

/** Returns the animation that a suffix names: `lift_loop` for `lift_loop_right`, `phone` for `phone_out`. */
export function resolveCityAnimName(suffix: string): CityAnimation {
  const name = longestFirst.find((candidate) => suffix === candidate || suffix.startsWith(`${candidate}_`))
  if (!name) throw new Error(`unknown city character animation suffix: ${suffix}`)
  return name
}
