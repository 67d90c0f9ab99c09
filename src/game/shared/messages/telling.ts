/** Tells the player what becomes of something sent: at once, or as soon as it is known. */
import { getCurrentScope, onScopeDispose } from 'vue'
import { capitalized } from '@/app/format/capitalized'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { useWords } from '@/app/sending/news'

/** An empty text takes back the last warning. */
export type Say = (text: string, isGood?: boolean) => void

export interface Telling<Receipt> {
  action: string // key of the text for "… failed"
  called?: string // of the name that it goes by later on, where that is another one
  said?: string // by a success; without it only one that comes late says so
  done(receipt: Receipt): void
  failed?(): void // perhaps not for good
}

/** What it gives answers whether it is done by now. Out of sight, also a success is told that else shows by itself. */
export function useTelling(say: Say, isInSight = (): boolean => true) {
  const words = useWords(say)
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))

  return function tell<Receipt>(
    sending: Promise<Receipt>,
    { action, called = action, said = '', done, failed }: Telling<Receipt>,
  ): Promise<boolean> {
    let isLate = false
    /** The player may think of something else by now. */
    const inContext = (text: string): string =>
      isLate || !isHere || !isInSight()
        ? translate('common.news', { action: capitalized(translate(called)), text })
        : text

    return follow(sending, {
      done(receipt) {
        words(said || (isLate || !isInSight() ? inContext(translate('common.done_after_all')) : ''), true)
        done(receipt)
      },
      failed(error) {
        words(inContext(actionErrorText(error, translate(action))))
        isLate = true
        failed?.()
      },
    })
  }
}
