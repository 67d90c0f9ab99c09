import { ref, shallowRef, watch } from 'vue'
import { apiErrorText } from '@/app/http/error-text'
import { forOperator } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { useWords } from '@/app/sending/news'
import { Unanswered } from '@/app/sending/unanswered'

/** Raised when the frame has told of something late: what a page shows may be from before. */
export const lateNewsCount = shallowRef(0)

interface Operation<Receipt> {
  about: string // what is done to whom: its failure may be read on another page
  send(): Promise<Receipt>
  done(receipt: Receipt): unknown // the operation lasts until the page shows what came of it
}

/**
 * What an operator does on a page, one thing at a time. What became of it stands on that page, or in the frame once the
 * page is gone. `readAgain` shows how things truly are after a failure, which may have taken effect.
 */
export function useOperation(readAgain: () => unknown = () => {}) {
  const busy = ref(false)
  const success = ref('')
  const problem = ref('')
  const say = useWords((text, isGood) => {
    success.value = isGood ? text : ''
    problem.value = isGood ? '' : text
  })
  let isOpen = false // the words are "nobody can tell yet"
  watch(lateNewsCount, () => {
    if (isOpen) say('')
    readAgain()
  })

  async function operate<Receipt>({ about, send, done }: Operation<Receipt>): Promise<void> {
    if (busy.value) return
    busy.value = true
    say('')
    let shown: unknown
    try {
      await follow(send(), {
        done: (receipt) => (shown = done(receipt)),
        failed(error) {
          isOpen = error instanceof Unanswered && !error.countsOnce
          say(`${about}：${forOperator(() => apiErrorText(error))}`)
          readAgain()
        },
      })
      await shown
    } finally {
      busy.value = false
    }
  }

  return { busy, success, problem, say, operate }
}
