import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { apiErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { forOperator } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { type News, useMessageOrNews } from '@/app/sending/news'
import { Unanswered } from '@/app/sending/unanswered'

/** Late results that the layout shows. Each of them calls `readAgain`, because the open page's data may be outdated. */
export const lateNews = shallowRef<News[]>([])

interface Operation<Receipt> {
  about: string // names the action and its object, because the error may be shown on another page
  send(): Promise<Receipt>
  successText(receipt: Receipt): string
  /** Updates the page after a success. `busy` stays true until this has ended, except after a late success. */
  done(receipt: Receipt): unknown
}

/**
 * Runs the operations of a page. While one is running, others are ignored. The results are shown on that page, or by
 * the layout if the page is closed. `readAgain` reloads the data after a failure, because the operation may have taken
 * effect nevertheless.
 */
export function useOperation(readAgain: () => unknown = () => {}) {
  const busy = ref(false)
  const success = ref('')
  const problem = ref('')
  const say = useMessageOrNews((text, isGood) => {
    success.value = isGood ? text : ''
    problem.value = isGood ? '' : text
  })
  watch(lateNews, (now, before) => now.length >= before.length && readAgain())
  let isHere = true
  onScopeDispose(() => (isHere = false))

  async function operate<Receipt>({ about, send, successText, done }: Operation<Receipt>): Promise<void> {
    if (busy.value) return
    busy.value = true
    say('')
    // Removes the old message of an operation that is tried again.
    const rest = lateNews.value.filter(({ text }) => !text.startsWith(`${about}：`))
    if (rest.length < lateNews.value.length) lateNews.value = rest
    let failure = ''
    let shown: unknown
    try {
      await follow(send(), {
        done(receipt) {
          if (!failure) say(successText(receipt), true)
          else if (problem.value === failure) say('')
          shown = done(receipt)
        },
        // Shows the success of a request that first seemed to fail. `follow` calls `next` only if the operator has done
        // nothing else since. Otherwise, it announces the success itself.
        next: (receipt) => failure && say(successText(receipt), true),
        failed(error) {
          const isSilent = error instanceof Unanswered && error.lateOutcome && !apiErrorOf(error)?.detail
          if (isSilent && !isHere) return // the result will be announced once it is known
          failure = `${about}：${forOperator(() => apiErrorText(error))}`
          say(failure)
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
