import { type InjectionKey, type Ref, onScopeDispose, provide, shallowRef } from 'vue'
import { copyText } from '../widgets/clipboard'

const SHOWN_MS = 1500

interface CopyFeedback {
  last: Readonly<Ref<{ id: string; copied: boolean } | null>>
  copyToClipboard(id: string): Promise<void>
}

export const copyFeedbackKey: InjectionKey<CopyFeedback> = Symbol('copy-feedback')

/** Shared by all copy buttons of a page: only the button of the last copied id shows whether copying worked. */
export function provideCopyFeedback(): void {
  const last = shallowRef<CopyFeedback['last']['value']>(null)
  let timer: ReturnType<typeof setTimeout> | undefined
  let latest = 0

  function stop(): void {
    latest += 1
    clearTimeout(timer)
  }
  onScopeDispose(stop)

  async function copyToClipboard(id: string): Promise<void> {
    stop()
    const turn = latest
    const copied = await copyText(id)
    if (turn !== latest) return
    last.value = { id, copied }
    timer = setTimeout(() => (last.value = null), SHOWN_MS)
  }

  provide(copyFeedbackKey, { last, copyToClipboard })
}
