/** The tab keeps a resident in the making: a reload, a survey or a new sign-in in between takes nothing away. */
import { reactive, watch } from 'vue'
import type { RoleSummary } from '@/app/api/roles'
import { clearWorldEntryRequest } from '@/app/session/kept-invites'
import { storedUserId } from '@/app/session/session'
import { isOfferedLook } from '../appearance/look-rows'
import { newDraft, type ResidentDraft } from './resident-draft'

function readDraft(key: string): ResidentDraft {
  try {
    const draft: ResidentDraft = { ...newDraft(), ...JSON.parse(sessionStorage.getItem(key) ?? '{}') }
    return isOfferedLook(draft.appearance) ? draft : newDraft()
  } catch {
    return newDraft() // left by another version of the client
  }
}

export type KeptDraft = ReturnType<typeof useKeptDraft>

export function useKeptDraft(worldId: string) {
  const key = `role_draft.${storedUserId()}.${worldId}`
  const draft = reactive(readDraft(key))
  const stopKeeping = watch(draft, () => sessionStorage.setItem(key, JSON.stringify(draft)))

  /** Once its resident has moved in. By then the player may be describing another one, here or in a form opened since. */
  function forget(name: string): void {
    draft.sentBeside = null
    if (draft.name.trim() === name) stopKeeping()
    if (readDraft(key).name.trim() === name) sessionStorage.removeItem(key)
  }

  return {
    draft,
    forget,

    /** Whom the city has taken in since the draft was sent, though the page has never heard of it. Whoever is next is new. */
    takeMade(roles: RoleSummary[]): RoleSummary | undefined {
      const made = roles.find(
        ({ role_id, role_name, world_id }) =>
          world_id === worldId && role_name === draft.name.trim() && draft.sentBeside?.includes(role_id) === false,
      )
      if (made) {
        forget(made.role_name)
        clearWorldEntryRequest(worldId)
      }
      return made
    },

    /** For a form that was opened again while its resident was on the way, and has moved in since. */
    emptyIfMade(): void {
      if (draft.sentBeside && !sessionStorage.getItem(key)) Object.assign(draft, newDraft())
    },
  }
}
