/** One piece of work at a time, and what went wrong with it. */
import { ref, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { useComplaint, type Complaint, type ExplainFailure } from './complaint'
import { rememberPlayer } from './screen-player'

export interface TaskOptions {
  forAnybody?: boolean
  explain?: ExplainFailure
}

interface Task extends Complaint {
  readonly busy: Readonly<Ref<boolean>>
  /** Does nothing while work is running. `action` is the key of the text that names it should it fail. */
  run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined>
}

/**
 * The work is done for the player who opened the screen. Should another tab have signed in somebody else, the account
 * page shows who that is. `forAnybody` is for screens that change, or show, who is signed in.
 */
export function useTask({ forAnybody = false, explain }: TaskOptions = {}): Task {
  const router = useRouter()
  const player = rememberPlayer()
  const busy = ref(false)
  const complaint = useComplaint(explain)

  async function run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined> {
    if (busy.value) return undefined
    busy.value = true
    complaint.clearError()
    try {
      if (forAnybody || !player.wasReplaced()) return await work()
      await router.replace({ name: 'account' }).catch(() => {}) // the application tells of it
      return undefined
    } catch (failure) {
      complaint.showFailure(failure, action)
      return undefined
    } finally {
      busy.value = false
    }
  }

  return { ...complaint, busy, run }
}
