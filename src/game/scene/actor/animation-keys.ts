import type { Direction } from '@/game/core/playback/beats'
import { sheetDirections } from '@/game/sprites/animations/city-animations'
import { farmCharacterAnims } from '@/game/sprites/farm/farm-catalogue'
import type { ActorLook } from '@/game/sprites/looks/actor-look'
import { catAnimKey, dogAnimKey } from '@/game/sprites/pets/pets'
import type { SceneActor } from './scene-actor'

type Wardrobe = 'city' | 'farm' | 'cat' | 'dog'

export const wardrobeOf = (look: ActorLook): Wardrobe => ('kind' in look ? look.kind : (look.wardrobe ?? 'city'))

export const shownWardrobe = (actor: SceneActor): Wardrobe => wardrobeOf(actor.shown?.look ?? actor.appearance)

export const isPet = (actor: SceneActor): boolean => 'kind' in (actor.shown?.look ?? actor.appearance)

const FARM_ACTIONS = new Map([
  ['idle', 'farm_idle'],
  ['walk', 'farm_walk'],
  ['gift', 'farm_play'],
  ['pick_up', 'farm_pick_up'],
])

export function animationKey(look: ActorLook, sheetKey: string, action: string, direction: Direction): string {
  switch (wardrobeOf(look)) {
    case 'cat':
      return catAnimKey(sheetKey, action, direction)
    case 'dog':
      return dogAnimKey(sheetKey, action, direction)
    case 'farm': {
      const farmAction = FARM_ACTIONS.get(action) ?? action
      if (!Object.hasOwn(farmCharacterAnims, farmAction))
        throw new Error(`[CharacterActorSprite] farm wardrobe 不支持动作: ${action}`)
      return `${sheetKey}_${farmAction}_${direction}`
    }
    case 'city':
      return action === 'sleep' ? `${sheetKey}_sleep_single` : `${sheetKey}_${action}_${direction}`
  }
}

/** Returns the key of an animation on the shown sheet. Suffixes are, for example, `phone_loop` and `pool_left`. */
export const sheetAnimKey = (actor: SceneActor, suffix: string): string =>
  `${actor.shownSheetKey ?? actor.sheetKey}_${suffix}`

/** Returns the playing animation's key without the sheet's key in front, such as `walk_left`. */
export function animationSuffix({ sprite, shownSheetKey }: SceneActor): string | null {
  const key = sprite?.anims.currentAnim?.key
  return shownSheetKey && key?.startsWith(`${shownSheetKey}_`) ? key.slice(shownSheetKey.length + 1) : null
}

export function currentDirection({ sprite }: SceneActor): Direction {
  const key = sprite?.anims.currentAnim?.key ?? ''
  return sheetDirections.find((direction) => key.endsWith(direction)) ?? 'down'
}

export function standIdle(actor: SceneActor, direction = currentDirection(actor)): void {
  if (actor.sprite) actor.keepAnim(actor.animKey('idle', direction))
}

/** Like `standIdle`, but does nothing if the actor's sheets are missing, where `standIdle` throws. */
export function comeToRest(actor: SceneActor, direction = currentDirection(actor)): void {
  if (actor.scene?.anims.exists(actor.animKey('idle', direction))) standIdle(actor, direction)
}
