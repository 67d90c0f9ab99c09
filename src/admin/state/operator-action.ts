import { ref } from 'vue'
import { apiErrorText } from '@/app/http/error-text'
import { follow } from '@/app/sending/follow'
import { useWords } from '@/app/sending/news'

interface Operation<Receipt> {
  about: string // what is done to whom: its failure may be read on another page
  send(): Promise<Receipt>
  done(receipt: Receipt): unknown // the operation lasts until the page shows what came of it
  failed?(): unknown
}

/**
 * What an operator does on a page, one thing at a time. What became of it stands on that page, or in the frame once the
 * page is gone.
 */
export function useOperation() {
  const busy = ref(false)
  const success = ref('')
  const problem = ref('')
  const say = useWords((text, isGood) => {
    success.value = isGood ? text : ''
    problem.value = isGood ? '' : text
  })

  async function operate<Receipt>({ about, send, done, failed }: Operation<Receipt>): Promise<void> {
    if (busy.value) return
    busy.value = true
    say('')
    let shown: unknown
    try {
      await follow(send(), {
        done: (receipt) => (shown = done(receipt)),
        failed(error) {
          say(`${about}：${apiErrorText(error)}`)
          failed?.()
        },
      })
      await shown
    } finally {
      busy.value = false
    }
  }

  return { busy, success, problem, say, operate }
}
