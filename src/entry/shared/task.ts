/** One piece of work at a time, and what went wrong with it. */
import { computed, ref, shallowRef, type Ref } from 'vue'
import { actionErrorText } from '@/app/api/error-text'
import { translate } from '@/app/messages/catalogue'
import { GuestSessionError } from '@/app/session/guest-session'

export interface Task {
  readonly busy: Readonly<Ref<boolean>>
  readonly error: Readonly<Ref<string>> // follows the player's language; empty while nothing is wrong
  /** Does nothing while work is running. `action` is the key of the text that names it should it fail. */
  run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined>
  complain(key: string): void
  explainFailure(failure: unknown, action: string): void
  forgive(): void
}

export function useTask(): Task {
  const busy = ref(false)
  const explain = shallowRef<() => string>(() => '')

  async function run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined> {
    if (busy.value) return undefined
    busy.value = true
    forgive()
    try {
      return await work()
    } catch (failure) {
      explainFailure(failure, action)
      return undefined
    } finally {
      busy.value = false
    }
  }

  function explainFailure(failure: unknown, action: string): void {
    explain.value = () =>
      failure instanceof GuestSessionError ? failure.message : actionErrorText(failure, translate(action))
  }
  const complain = (key: string): void => void (explain.value = () => translate(key))
  const forgive = (): void => void (explain.value = () => '')

  return { busy, error: computed(() => explain.value()), run, complain, explainFailure, forgive }
}
