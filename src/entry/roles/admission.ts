/** The invitation that lets a newcomer into a city, full or not, as this tab holds it. */
import { computed, ref, shallowRef } from 'vue'
import { actionErrorText } from '@/app/api/error-text'
import { checkAdmissionInvite, type AdmissionInviteCheck } from '@/app/api/invites'
import { translate } from '@/app/messages/catalogue'
import { clearWorldEntryRequest, readAdmissionInvite } from '@/app/routes/entry-links'

export function useAdmission(worldId: string) {
  const code = ref(readAdmissionInvite(worldId))
  const accepted = ref(false)
  const worldName = ref('')
  const explain = shallowRef<() => string>(() => '')

  /** True when the invitation has made its resident already: there is nothing left to create with it. */
  async function check(): Promise<boolean> {
    const checked = code.value
    if (!checked) return false
    accepted.value = false
    explain.value = () => ''
    try {
      const answer = await checkAdmissionInvite(checked)
      if (code.value !== checked) return false // given up, or another one is held by now
      if (answer.world_id !== worldId) explain.value = () => translate('pregame.invitation.wrong_world')
      else if (answer.used_role_id) {
        clearWorldEntryRequest(worldId)
        return true
      } else accept(answer)
    } catch (failure) {
      if (code.value === checked) explain.value = () => actionErrorText(failure, translate('pregame.invitation.check'))
    }
    return false
  }

  /** Takes what a check has confirmed; its code is stored by then. */
  function accept({ world_name }: AdmissionInviteCheck): void {
    code.value = readAdmissionInvite(worldId)
    worldName.value = world_name
    explain.value = () => ''
    accepted.value = true
  }

  function cancel(): void {
    clearWorldEntryRequest(worldId)
    code.value = null
    accepted.value = false
    explain.value = () => ''
  }

  return { code, accepted, worldName, error: computed(() => explain.value()), check, accept, cancel }
}
