/** The tab keeps a resident in the making: a reload, a survey or a new sign-in in between takes nothing away. */
import { reactive, watch } from 'vue'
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

export function useKeptDraft(worldId: string): { draft: ResidentDraft; forgetDraft(): void } {
  const key = `role_draft.${storedUserId()}.${worldId}`
  const draft = reactive(readDraft(key))
  const stopKeeping = watch(draft, () => sessionStorage.setItem(key, JSON.stringify(draft)))
  return {
    draft,
    forgetDraft() {
      stopKeeping()
      sessionStorage.removeItem(key)
    },
  }
}
