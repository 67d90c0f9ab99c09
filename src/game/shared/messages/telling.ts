import { getCurrentScope, onScopeDispose } from 'vue'
import { capitalized } from '@/app/format/capitalized'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { useWords } from '@/app/sending/news'
import type { Say } from '@/game/navigation/toasts/replaced-warning'

export interface Telling<Receipt> {
  action: string // key of the text for "… failed"
  called?: string // of the name that it goes by once the player has left, where that is another one
  said?: string // by a success that doesn't show by itself
  done(receipt: Receipt): void
  failed?(): void // perhaps not for good
}

/** Tells the player what becomes of something sent, and whoever has left the room meanwhile also what it was. */
export function useTelling(say: Say) {
  const words = useWords(say)
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))

  return <Receipt>(
    sending: Promise<Receipt>,
    { action, called = action, said = '', done, failed }: Telling<Receipt>,
  ): Promise<boolean> =>
    follow(sending, {
      done(receipt) {
        words(said, true)
        done(receipt)
      },
      failed(error) {
        const text = actionErrorText(error, translate(action))
        words(isHere ? text : translate('common.news', { action: capitalized(translate(called)), text }))
        failed?.()
      },
    })
}
