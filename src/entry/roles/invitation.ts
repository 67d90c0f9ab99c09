/** The stored invitation code for a city. It lets a new resident in even if the city is full. */
import { reactive, ref } from 'vue'
import { checkAdmissionInvite, type AdmissionInviteCheck } from '@/app/api/invites'
import { clearWorldEntryRequest, readAdmissionInvite } from '@/app/session/kept-invites'
import { useErrorMessage } from '../shared/error-message'

export type Invitation = ReturnType<typeof useInvitation>

export function useInvitation(worldId: string) {
  const code = ref(readAdmissionInvite(worldId))
  const accepted = ref(false)
  const worldName = ref('')
  const { error, showError, showFailure, clearError } = useErrorMessage()

  /** Returns true if the player has already created a resident with this code. */
  async function check(): Promise<boolean> {
    const checked = code.value
    if (!checked) return false
    accepted.value = false
    clearError()
    try {
      const answer = await checkAdmissionInvite(checked)
      if (code.value !== checked) return false
      if (answer.world_id !== worldId) showError('pregame.invitation.wrong_world')
      else if (answer.used_role_id) {
        clearWorldEntryRequest(worldId)
        return true
      } else accept(answer)
    } catch (failure) {
      if (code.value === checked) showFailure(failure, 'pregame.invitation.check')
    }
    return false
  }

  /** Accepts an invitation that was checked. Its code must be stored already. */
  function accept({ world_name }: AdmissionInviteCheck): void {
    code.value = readAdmissionInvite(worldId)
    worldName.value = world_name
    accepted.value = true
    clearError()
  }

  function cancel(): void {
    clearWorldEntryRequest(worldId)
    code.value = null
    accepted.value = false
    clearError()
  }

  return reactive({ code, accepted, worldName, error, check, accept, cancel })
}
