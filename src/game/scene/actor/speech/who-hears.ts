/** Decides who may hear a line. Lines that the viewer can't hear are neither shown nor recorded. */
import type { SceneDialogue } from '@/game/core/playback/beats'
import type { SceneActor } from '../scene-actor'
import { showSpeechBubble } from './speech-bubbles'

function audienceOf({ audience }: SceneDialogue): SceneDialogue['audience'] {
  if (!audience) throw new Error('[dialogue] 缺少 audience')
  const kind: string = audience.kind
  if (audience.kind === 'place') {
    if (!audience.place_id) throw new Error('[dialogue] place audience 缺少 place_id')
  } else if (audience.kind === 'role_ids') {
    if (!audience.role_ids?.length) throw new Error('[dialogue] role_ids audience 缺少角色名单')
  } else throw new Error(`[dialogue] 未知 audience.kind: ${kind}`)
  return audience
}

function canViewerHearDialogue(dialogue: SceneDialogue, viewerId: string, viewerPlaceId: string | null): boolean {
  const audience = audienceOf(dialogue)
  if (audience.kind === 'role_ids') return audience.role_ids.includes(viewerId)
  if (!viewerPlaceId) throw new Error('[dialogue] place audience 需要当前 viewer 所在地点')
  return audience.place_id === viewerPlaceId
}

/** Whether a viewer who follows no resident may hear the line. */
const isPublicDialogue = (dialogue: SceneDialogue): boolean => audienceOf(dialogue).kind === 'place'

/** Shows a speech bubble, if the viewer may hear the words. The speaker may be another actor than `actor`. */
export function speakLine(actor: SceneActor, dialogue: SceneDialogue): void {
  const { speaker_id, text } = dialogue
  if (!speaker_id) throw new Error('[dialogue] 缺少 speaker_id')
  if (!actor.scene) return
  const { deps } = actor.scene
  const { world } = deps
  const viewerId = world.currentRoleId
  const isAudible = viewerId
    ? speaker_id === viewerId || canViewerHearDialogue(dialogue, viewerId, world.getActorPlaceId(viewerId))
    : isPublicDialogue(dialogue)
  if (!isAudible || world.isRoleBlocked(speaker_id)) return

  const speaker = speaker_id === actor.actorId ? actor : deps.getActor(speaker_id)
  if (!speaker?.sprite) return
  const tone = dialogue.tone ?? 'speech'
  showSpeechBubble(speaker, text, tone)
  world.recordSceneDialogue({ speaker_id, text, tone })
}
