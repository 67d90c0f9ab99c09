import { getCurrentScope, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { apiErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { forOperator } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { type News, useWords } from '@/app/sending/news'
import { Unanswered } from '@/app/sending/unanswered'

/** What the frame tells. Each is news to the page, too, which may show how things were before. */
export const lateNews = shallowRef<News[]>([])

interface Operation<Receipt> {
  about: string // what is done to whom: its failure may be read on another page
  send(): Promise<Receipt>
  said(receipt: Receipt): string // by a success
  done(receipt: Receipt): unknown // what is true from now on; the operation lasts until the page shows it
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
  watch(lateNews, (now, before) => now.length >= before.length && readAgain())
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))

  async function operate<Receipt>({ about, send, said, done }: Operation<Receipt>): Promise<void> {
    if (busy.value) return
    busy.value = true
    say('')
    const rest = lateNews.value.filter(({ text }) => !text.startsWith(`${about}：`))
    if (rest.length < lateNews.value.length) lateNews.value = rest // it is tried again
    let failure = ''
    let shown: unknown
    try {
      await follow(send(), {
        done(receipt) {
          if (!failure) say(said(receipt), true)
          else if (problem.value === failure) say('')
          shown = done(receipt)
        },
        next: (receipt) => failure && say(said(receipt), true), // else the frame tells what is known late
        failed(error) {
          const isSilent = error instanceof Unanswered && error.end && !apiErrorOf(error)?.detail
          if (isSilent && !isHere) return // its end is news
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
