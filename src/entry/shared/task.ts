/** One piece of work at a time, and what went wrong with it. */
import { ref, type Ref } from 'vue'
import { useComplaint, type Complaint } from './complaint'

interface Task extends Complaint {
  readonly busy: Readonly<Ref<boolean>>
  /** Does nothing while work is running. `action` is the key of the text that names it should it fail. */
  run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined>
}

export function useTask(): Task {
  const busy = ref(false)
  const complaint = useComplaint()

  async function run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined> {
    if (busy.value) return undefined
    busy.value = true
    complaint.clearError()
    try {
      return await work()
    } catch (failure) {
      complaint.showFailure(failure, action)
      return undefined
    } finally {
      busy.value = false
    }
  }

  return { ...complaint, busy, run }
}
