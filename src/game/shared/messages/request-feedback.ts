import { getCurrentScope, onScopeDispose } from 'vue'
import { capitalized } from '@/app/format/capitalized'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { useMessageOrNews } from '@/app/sending/news'
import { type OutcomeSteps, Unanswered } from '@/app/sending/unanswered'
import type { Say } from '@/game/navigation/toasts/replacing-toast'

export interface RequestFeedback<Receipt> extends Pick<OutcomeSteps<Receipt>, 'done' | 'next'> {
  action: string // a text key: "Send message" leads to the error text "Send message failed"
  /** A text key for the request's name. It is shown if the request is refused after the player has left the screen. */
  called?: string // default: `action`
  successText?: string | ((receipt: Receipt) => string) // shown on success; empty if the screen shows it anyway
  failed?(error: unknown): void // the request may still turn out to have succeeded
}

/** Shows the player how a request ended. */
export function useRequestFeedback(say: Say) {
  const show = useMessageOrNews(say)
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))

  return <Receipt>(
    sending: Promise<Receipt>,
    { action, called = action, successText = '', done, next, failed }: RequestFeedback<Receipt>,
  ): Promise<boolean> => {
    const place = location.href
    let isLate = false
    let requestName = capitalized(translate(called))
    const textFor = (receipt: Receipt) => (typeof successText === 'function' ? successText(receipt) : successText)
    return follow(sending, {
      done(receipt) {
        show(isLate ? '' : textFor(receipt), true)
        done(receipt)
      },
      next(receipt) {
        // Shows a late success. If the player has used the screen, `follow` announces it instead of calling `next`.
        if (isLate) show(textFor(receipt), true)
        next?.(receipt)
      },
      failed(error) {
        const isClear = isHere && location.href === place && !isLate
        if (error instanceof Unanswered) requestName = error.what
        isLate = true
        const text = actionErrorText(error, translate(action))
        show(isClear ? text : translate('common.news', { action: requestName, text }))
        failed?.(error)
      },
    })
  }
}
