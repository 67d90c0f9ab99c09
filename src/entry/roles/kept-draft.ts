/**
 * Stores the draft of a new resident until the resident exists and the form is closed. The draft survives a reload, the
 * player survey and an expired session. The sent request is stored, too, so that the resident is not created twice.
 */
import { onScopeDispose, reactive, watch } from 'vue'
import { findNewcomer, type Newcomer, type RoleList } from '@/app/api/roles'
import { keep, keptRef, readKept } from '@/app/session/kept'
import { clearWorldEntryRequest } from '@/app/session/kept-invites'
import { storedUserId } from '@/app/session/session'
import { isOfferedLook } from '../appearance/look-rows'
import { newDraft, type ResidentDraft } from './resident-draft'

function readDraft(key: string): ResidentDraft {
  const draft: ResidentDraft = { ...newDraft(), ...readKept(key) }
  try {
    if (isOfferedLook(draft.appearance)) return draft
  } catch {
    // the draft is from another version of the client
  }
  return newDraft()
}

/** A resident whose creation was requested, and may not be confirmed yet. */
export interface SentResident extends Newcomer {
  requestJson: string // the whole request, to detect that the player sends the same one again
  arrivesBy: number // device time after which the request can no longer create the resident
}

/** The last resident that the player wanted to create in a city. It may exist even if no answer came. */
export function useNewcomer(worldId: string) {
  const key = `role_draft.${storedUserId()}.${worldId}`
  const sent = keptRef<SentResident | null>(`sent_${key}`, null)

  /** Forgets the invitation and the draft of this resident. If the player has begun another draft, that one stays. */
  function forget(name: string): void {
    clearWorldEntryRequest(worldId)
    if (readDraft(key).name.trim() === name) keep(key, null)
    if (sent.value?.name === name) sent.value = null
  }

  return { key, sent, forget, findMade: (list: RoleList) => sent.value && findNewcomer(list, sent.value) }
}

export type KeptDraft = ReturnType<typeof useKeptDraft>

export function useKeptDraft(worldId: string) {
  const { key, sent, forget, findMade } = useNewcomer(worldId)
  const draft = reactive(readDraft(key))
  watch(draft, () => keep(key, draft))
  // The player may open the form again while the resident is still being created. The form then shows the resident's
  // draft. When the resident exists, `sent` becomes null, and the form is emptied.
  watch(sent, (now, before) => now || before?.name !== draft.name.trim() || Object.assign(draft, newDraft()))

  let made = ''
  let isOpen = true
  onScopeDispose(() => {
    isOpen = false
    if (made) forget(made)
  })

  /** Call this when the resident exists. Its draft and invitation are deleted when the screen no longer shows them. */
  function settle(name: string): void {
    made = name
    if (!isOpen || draft.name.trim() !== name) forget(name)
  }

  return { draft, sent, findMade, settle }
}
