/** A text that is being sent stays in its input field until it has arrived. */
import type { Ref } from 'vue'
import { DELIVERED_ARGS, deliveredArgs } from '@/app/sending/after-reload'
import { keep } from '@/app/session/kept'
import type { DraftCapture } from '@/game/core/stores/player-drafts'

let isComposing = false
const compose = (runs: boolean) => () => (isComposing = runs)
window.addEventListener('compositionstart', compose(true), true)
window.addEventListener('compositionend', compose(false), true)

/** Calls `run` once the input method (IME) has finished the current word, or at the next click or key. */
function afterOpenWord(run: () => void): void {
  const waiting = new AbortController()
  function hear({ type, keyCode }: Event & { keyCode?: number }): void {
    if (keyCode === 229) return // a key that the IME handles
    waiting.abort()
    if (type === 'compositionend') setTimeout(run)
    else run()
  }
  for (const end of ['compositionend', 'click', 'keydown'])
    window.addEventListener(end, hear, { capture: true, signal: waiting.signal })
}

/** Removes a delivered text from its field. If an IME is composing a word there, waits until the word is finished. */
export function removeSentText(sent: DraftCapture<{ text: string }>): void {
  if (sent.clear() || !isComposing) return sent.takeOut()
  // If the page reloads meanwhile, the new page removes the text.
  keep(DELIVERED_ARGS, [...deliveredArgs, sent.value.text.trim()])
  afterOpenWord(() => {
    keep(DELIVERED_ARGS, null)
    sent.takeOut()
  })
}

/**
 * Adds a space when the text can't be sent yet, so that the text typed next doesn't join the last word. Does nothing
 * while an input method (IME) is composing a word: if the text changed, a phone's keyboard would insert the word again.
 */
export function keepWordsApart(text: Ref<string>): void {
  if (!isComposing && /\S$/.test(text.value)) text.value += ' '
}
