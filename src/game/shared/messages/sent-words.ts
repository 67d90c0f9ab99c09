/** Words on their way stand in their field until they have arrived. */
import type { DraftCapture } from '@/game/core/stores/player-drafts'

let isComposing = false
const compose = (runs: boolean) => () => (isComposing = runs)
window.addEventListener('compositionstart', compose(true), true)
window.addEventListener('compositionend', compose(false), true)

/** Until a word is chosen, its field is the input method's alone. */
function onceChosen(act: () => void): void {
  if (isComposing) window.addEventListener('compositionend', () => setTimeout(act), { once: true })
  else act()
}

export function sentWords(sent: DraftCapture<{ text: string }>) {
  let takeOut = sent.textIn('text')
  return {
    leave: () =>
      onceChosen(() => {
        sent.clear()
        takeOut()
      }),
    /** Whoever writes on by now goes on with these words. */
    stay: () => void (takeOut = () => {}),
  }
}
