/** What the engine waits for before it starts. */
import { tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import { fontMetricsSample } from './pixel-text'

const FONT_PATIENCE_MS = 3000

/** Fails with the signal's reason when that aborts first. */
export function waitUntilVisible(signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const look = () => {
      if (document.hidden && !signal.aborted) return
      document.removeEventListener('visibilitychange', look)
      signal.removeEventListener('abort', look)
      if (signal.aborted) reject(signal.reason)
      else resolve()
    }
    document.addEventListener('visibilitychange', look)
    signal.addEventListener('abort', look)
    look()
  })
}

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
