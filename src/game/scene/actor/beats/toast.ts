/*
 * Shows a beat's toast to the viewer, coloured by importance, and drops it if it concerns another
 * actor.
 */
import type { ActionBeat } from '@/game/core/playback/beats'
import { resolveSystemText } from '@/game/core/world/texts-in-two-languages'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import type { SceneActor } from '../scene-actor'

const TOAST_TONES = new Map([
  ['warn', 'red'],
  ['key', 'yellow'],
])

export function showToast(actor: SceneActor, { text, importance }: NonNullable<ActionBeat['toast']>): void {
  const viewerId = actor.deps?.world.currentRoleId
  // While no viewer is known, toasts of all actors pass.
  if (viewerId && viewerId !== actor.actorId) return
  // Missing or unlisted importance gives a neutral tone.
  const tone = TOAST_TONES.get(importance ?? '') ?? 'neutral'
  useNotifyStore().pushToast({ text: resolveSystemText(text), tone, importance: importance ?? undefined })
}
