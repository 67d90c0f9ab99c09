/** The tab keeps a resident in the making: a reload, a survey or a new sign-in in between takes nothing away. */
import { reactive, watch } from 'vue'
import type { RoleCreationRequest } from '@/app/api/roles'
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

interface KeptDraft {
  draft: ResidentDraft
  /** Once its resident has moved in. False if other choices are shown by now: they stay, for the next one. */
  forgetUnlessChanged(sent: RoleCreationRequest, shown: RoleCreationRequest): boolean
}

export function useKeptDraft(worldId: string): KeptDraft {
  const key = `role_draft.${storedUserId()}.${worldId}`
  const draft = reactive(readDraft(key))
  const stopKeeping = watch(draft, () => sessionStorage.setItem(key, JSON.stringify(draft)))
  return {
    draft,
    forgetUnlessChanged(sent, shown) {
      if (JSON.stringify(sent) !== JSON.stringify(shown)) return false
      stopKeeping()
      sessionStorage.removeItem(key)
      return true
    },
  }
}
