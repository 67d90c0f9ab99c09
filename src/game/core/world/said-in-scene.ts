/*
 * Keeps the latest lines of the viewer's scene as a list that Vue can watch. The record methods
 * all pass through `add`, which trims the text, numbers the line and cuts the list to its limit.
 * Each call of `createSceneStream` has its own list and counter.
 */
import { shallowRef } from 'vue'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import type { SceneDialogue } from '../playback/beats'

export type SceneLineKind = 'speech' | 'thought' | 'sms' | 'player_message' | 'player_gift' | 'arrival'

/** Something said or done in the viewer's scene. */
export interface SceneStreamLine {
  id: number // never used twice
  kind: SceneLineKind
  speakerId: string | null
  speakerName: string | null
  text: string
  time: string // game time, such as 08:00
}

const MOST_LINES = 40
const TONES = ['speech', 'thought', 'sms'] as const

export function createSceneStream() {
  const entries = shallowRef<readonly SceneStreamLine[]>([])
  let lastId = 0

  function add(kind: SceneLineKind, text: string, time: string, speakerId: string | null, speakerName: string | null) {
    const spoken = text.trim()
    if (!spoken) return
    lastId += 1
    const line = { id: lastId, kind, speakerId, speakerName, text: spoken, time }
    // A shallow ref notices only a new array, so the list is replaced; pushing to it would update
    // no watcher.
    entries.value = [...entries.value, line].slice(-MOST_LINES)
  }

  return {
    entries,
    recordDialogue(dialogue: Omit<SceneDialogue, 'audience'>, speakerName: string | undefined, time: string): void {
      // Without a name the line is reported and left out, and its tone isn't checked.
      if (speakerName === undefined) return reportDisplayGap('scene_stream.speaker', dialogue.speaker_id)
      // A missing tone counts as speech; a tone outside `TONES` throws before anything is added.
      const tone = TONES.find((known) => known === (dialogue.tone ?? 'speech'))
      if (!tone) throw new Error(`[sceneStream] 未覆盖的 dialogue tone: ${dialogue.tone}`)
      add(tone, dialogue.text, time, dialogue.speaker_id, speakerName)
    },
    recordPlayerMessage: (text: string, time: string): void => add('player_message', text, time, null, null),
    recordPlayerGift: (text: string, time: string): void => add('player_gift', text, time, null, null),
    recordArrival: (text: string, time: string): void => add('arrival', text, time, null, null),
    reset(): void {
      // `lastId` keeps counting, so ids from before the reset don't come back.
      entries.value = []
    },
  }
}
