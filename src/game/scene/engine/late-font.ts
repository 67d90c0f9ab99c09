/** The game's font comes by itself and in parts, and may come after what is written in it. */
import { loadFont } from '@/app/waiting/files'
import { TooLate, withinLimit } from '@/app/waiting/time-limit'
import { tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import { fontMetricsSample } from './pixel-text'

const FONT_PATIENCE_MS = 3000

/** The engine draws a text once, in the letters that are there. A font that takes too long tells `onLate` when it has come. */
export async function waitForWebFont(onLate: () => void): Promise<void> {
  const arrival = loadFont(`12px ${tokenFontFamily()}`, `Dalmora 0123456789 ${fontMetricsSample}`)
  await withinLimit(FONT_PATIENCE_MS, () => arrival).catch((error) => {
    if (error instanceof TooLate) arrival.then(onLate, () => {})
  })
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
  loadFont(font, text).then(drawAnew, () => {}) // without them, the system's letters stay
}
