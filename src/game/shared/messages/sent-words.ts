/** Words on their way stand in their field until they have arrived. */
import { ARRIVED, arrivals } from '@/app/sending/after-reload'
import { keep } from '@/app/session/kept'
import type { DraftCapture } from '@/game/core/stores/player-drafts'

let isComposing = false
const compose = (runs: boolean) => () => (isComposing = runs)
window.addEventListener('compositionstart', compose(true), true)
window.addEventListener('compositionend', compose(false), true)

/** Once the open word is finished, or something is pressed: then it counts as it stands. */
function afterOpenWord(run: () => void): void {
  const waiting = new AbortController()
  function hear({ type, keyCode }: Event & { keyCode?: number }): void {
    if (keyCode === 229) return // the input method's own
    waiting.abort()
    if (type === 'compositionend') setTimeout(run)
    else run()
  }
  for (const end of ['compositionend', 'click', 'keydown'])
    window.addEventListener(end, hear, { capture: true, signal: waiting.signal })
}

/** Once they have arrived. A word that is being written behind them is the input method's alone. */
export function takeSentWordsOut(sent: DraftCapture<{ text: string }>): void {
  if (sent.clear() || !isComposing) return sent.takeOut()
  keep(ARRIVED, [...arrivals, sent.value.text.trim()]) // should the page end before
  afterOpenWord(() => {
    keep(ARRIVED, null)
    sent.takeOut()
  })
}
