/** Words on their way stand in their field until they have arrived. */
import type { DraftCapture } from '@/game/core/stores/player-drafts'

let isComposing = false
const compose = (runs: boolean) => () => (isComposing = runs)
window.addEventListener('compositionstart', compose(true), true)
window.addEventListener('compositionend', compose(false), true)

export function sentWords(sent: DraftCapture<{ text: string }>) {
  let takeOut = sent.textIn('text')
  return {
    leave(): void {
      // A word that is being written behind them is the input method's alone, until it is chosen.
      if (!sent.clear() && isComposing)
        window.addEventListener('compositionend', () => setTimeout(takeOut), { once: true })
      else takeOut()
    },
    /** Whoever writes on by now goes on with these words. */
    stay: () => void (takeOut = () => {}),
  }
}
