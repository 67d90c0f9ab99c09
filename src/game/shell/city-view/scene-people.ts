import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { ActorState, Appearance, RolePresence } from '@/game/core/world/records'
import { roleTitleLabel } from '@/game/core/world/role-title'
import type { Localized } from '@/game/core/world/texts-in-two-languages'
import { catPortraitUrl } from '@/game/sprites/portraits/portraits'

/** The list shows this many people; the others are only counted. */
export const hudSceneListLimit = 10

export interface ScenePerson {
  id: string
  isRole: boolean
  name: string
  gender?: string
  appearance?: Appearance
  icon?: string // in place of a face, for an animal
  picture?: string // in place of the icon, for a cat
  title: string
  status: string
  activity?: string // not for residents: theirs changes often, so `HudPerson` reads it itself
}

const ANIMAL_ICONS = new Map<unknown, string>([
  ['cat', 'cat'],
  ['dog', 'paw'],
])

interface Company {
  scene: string | null
  viewerId: string | null
  presences: Record<string, RolePresence>
  actors: Record<string, Localized<ActorState>>
  placeToScene(placeId: string): string
}

const byName = (a: ScenePerson, b: ScenePerson) => a.name.localeCompare(b.name, 'zh-Hans-CN')

function titleLine(titles: string[] | null | undefined): string {
  const [first, ...more] = titles ?? []
  return first ? roleTitleLabel(first) + (more.length ? ` +${more.length}` : '') : ''
}

/** Lists who is in the scene: the player's resident, the other residents, then everybody else, such as pets. */
export function scenePeople({ scene, viewerId, presences, actors, placeToScene }: Company): ScenePerson[] {
  const inScene = translate('chrome.hud.in_scene')

  function standsHere({ place_id }: { place_id: string }): boolean {
    try {
      return placeToScene(place_id) === scene
    } catch {
      reportDisplayGap('hud.actor_place', place_id)
      return false
    }
  }

  const residents = Object.entries(presences)
    .filter(([id, presence]) => (scene ? presence.scene === scene : id === viewerId))
    .map(([id, { name, gender, appearance, titles }]) => {
      const status = id === viewerId ? translate('chrome.hud.current_marker') : inScene
      return { id, isRole: true, name, gender, appearance, title: titleLine(titles), status }
    })
    .sort((a, b) => Number(b.id === viewerId) - Number(a.id === viewerId) || byName(a, b))

  const figures = Object.entries(actors)
    .filter(([, actor]) => scene && actor.actor_kind !== 'role' && standsHere(actor))
    .map(([id, { display_name: name, actor_kind: kind, sprite_kind, sprite_variant, title }]) => {
      return {
        id,
        isRole: false,
        name,
        icon: ANIMAL_ICONS.get(sprite_kind),
        picture: sprite_kind === 'cat' && sprite_variant ? catPortraitUrl(sprite_variant) : undefined,
        title: '',
        status: kind === 'npc' ? 'NPC' : inScene,
        activity: title || inScene,
      }
    })
    .sort(byName)

  return [...residents, ...figures]
}
