/** The game's font comes by itself and in parts, and may come after what is written in it. */
import { tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import { fontMetricsSample } from './pixel-text'

const FONT_PATIENCE_MS = 3000

/** The engine draws a text once, in the letters that are there. A font that takes too long tells `onLate` when it has come. */
export async function waitForWebFont(onLate: () => void): Promise<void> {
  let patience: ReturnType<typeof setTimeout> | undefined
  const loaded = loadFont()
  const tooLong = new Promise<'late'>((resolve) => (patience = setTimeout(resolve, FONT_PATIENCE_MS, 'late')))
  if ((await Promise.race([loaded, tooLong])) === 'late') void loaded.then(onLate)
  clearTimeout(patience)
}

async function loadFont(): Promise<void> {
  try {
    await document.fonts.load(`12px ${tokenFontFamily()}`, `Dalmora 0123456789 ${fontMetricsSample}`)
    await document.fonts.ready
  } catch (error) {
    console.warn('webfont ready 等待失败（忽略）', error)
  }
}

const lettersHere = new Set<string>()

/** The font comes in parts, and a canvas keeps the letters that it was drawn in: `redraw` follows when others have come. */
export function onLateLetters(text: string, redraw: () => void): void {
  const letters = Array.from(text)
  if (letters.every((letter) => lettersHere.has(letter))) return // asking the browser takes as long as drawing the text
  const font = `12px ${tokenFontFamily()}`
  function areHere(): boolean {
    if (!document.fonts.check(font, text)) return false
    letters.forEach((letter) => lettersHere.add(letter))
    return true
  }
  if (areHere()) return
  const drawAnew = () => {
    if (areHere()) redraw()
  }
  document.fonts.load(font, text).then(drawAnew, () => {}) // without them, the system's letters stay
}
