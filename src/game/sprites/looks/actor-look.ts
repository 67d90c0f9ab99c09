import type { ActorState, Appearance } from '@/game/core/world/records'
import { farmAppearanceFromCity } from '../farm/farm-look'
import { farmSheetKey } from '../farm/farm-sheets'
import { catTextureKey, dogTextureKey } from '../pets/pets'
import { characterSheetKey } from './appearance-layers'
import { appearanceFromActorId } from './passer-by-look'

export type ActorLook = Appearance | { kind: 'cat'; variant: string } | { kind: 'dog' }

/** A `RolePresence` has `appearance`. The record of the player's own resident has `basic_info.appearance` instead. */
interface LookRecord {
  basic_info?: { appearance?: Appearance | null }
  appearance?: Appearance | null
}

export function actorAppearance(
  actor: Pick<ActorState, 'actor_id' | 'actor_kind' | 'sprite_kind' | 'sprite_variant'>,
  role?: LookRecord | null,
): ActorLook {
  if (actor.actor_kind === 'role') {
    const look = role?.basic_info?.appearance ?? role?.appearance
    if (!look) throw new Error(`role actor 缺少 appearance: ${actor.actor_id}`)
    return look
  }
  if (actor.sprite_kind === 'cat') return { kind: 'cat', variant: actor.sprite_variant ?? '' }
  if (actor.sprite_kind === 'dog') return { kind: 'dog' }
  return appearanceFromActorId(actor.actor_id)
}

/** Returns the key of the texture that an actor's sprite shows. For a resident, this is the main sprite sheet. */
export function appearanceSheetKey(look: ActorLook): string {
  if ('kind' in look) return look.kind === 'cat' ? catTextureKey(look.variant) : dogTextureKey
  return look.wardrobe === 'farm' ? farmSheetKey(farmAppearanceFromCity(look)) : characterSheetKey(look)
}
