/**
 * A resident in the making is kept until its game is open: a reload, a survey or a new sign-in in between takes nothing
 * away, and makes nobody twice.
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
    // left by another version of the client
  }
  return newDraft()
}

/** Somebody on the way to a city. */
export interface SentResident extends Newcomer {
  said: string // all that was sent
  arrivesBy: number // by this device's clock; later, the city will not take them in any more
}

/** Whom the player has sent to a city, which may have taken them in though nobody has heard of it. */
export function useNewcomer(worldId: string) {
  const key = `role_draft.${storedUserId()}.${worldId}`
  const sent = keptRef<SentResident | null>(`sent_${key}`, null)

  /** By then the player may be describing another one, here or in a form opened since. */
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
  // This form was opened again while its resident was on the way.
  watch(sent, (now, before) => now || before?.name !== draft.name.trim() || Object.assign(draft, newDraft()))

  let made = ''
  let isOpen = true
  onScopeDispose(() => {
    isOpen = false
    if (made) forget(made)
  })

  /** They have moved in. That is over once the next screen is open, or another one is being described. */
  function settle(name: string): void {
    made = name
    if (!isOpen || draft.name.trim() !== name) forget(name)
  }

  return { draft, sent, findMade, settle }
}
