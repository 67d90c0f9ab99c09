/** Redraws texts on the canvas if their letters arrive late: the browser loads the game's font in parts, on demand. */
import { loadFont } from '@/app/waiting/files'
import { TooLate, withinLimit } from '@/app/waiting/time-limit'
import { tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import { fontMetricsSample } from './pixel-text'

const FONT_PATIENCE_MS = 3000

/** Waits for the font, but not for long. If it arrives later, calls `onLate`, which must measure the texts again. */
export async function waitForWebFont(onLate: () => void): Promise<void> {
  const arrival = loadFont(`12px ${tokenFontFamily()}`, `Dalmora 0123456789 ${fontMetricsSample}`)
  await withinLimit(FONT_PATIENCE_MS, () => arrival).catch((error) => {
    if (error instanceof TooLate) arrival.then(onLate, () => {})
  })
}

const lettersHere = new Set<string>()

/** If the font's part with these letters is not loaded yet, loads it and then calls `redraw`. */
export function onLateLetters(text: string, redraw: () => void): void {
  const letters = Array.from(text)
  if (letters.every((letter) => lettersHere.has(letter))) return // the browser's own check is slow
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
  loadFont(font, text).then(drawAnew, () => {}) // if that fails, the text stays in a system font
}
