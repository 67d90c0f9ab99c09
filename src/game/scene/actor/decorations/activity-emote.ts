/** Shows or removes the emote above an actor's head. The emote belongs to the current action, such as a workout. */
import type { StandingBody } from '@/game/core/playback/beats'
import type { SceneActor } from '../scene-actor'
import { watchesAnimal } from '../work-poses'
import { clearBubble, showBubble } from './emote-or-item'

export function setBodyEmote(
  actor: SceneActor,
  body: StandingBody | null,
  icon: string | null | undefined,
  during: 'beat' | 'state',
): void {
  if (icon) showBubble(actor, icon, { transient: fadesByItself(body, during) })
  else clearBubble(actor)
}

function fadesByItself(body: StandingBody | null, during: 'beat' | 'state'): boolean {
  switch (body?.action) {
    case 'workout':
      return true
    case 'farm_work':
      return !watchesAnimal(body)
    case 'fishing':
    case 'traveling':
      return false
    default:
      return during === 'beat'
  }
}
