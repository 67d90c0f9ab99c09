/** Loads code files: screens, surfaces, libraries. It never reloads the page itself, even if a file is missing. */
import { TooLate, withinLimit } from './time-limit'

const PATIENCE_MS = 20_000
const NEXT_TRY_MS = 1000
const STALL_MS = 5000 // without any data, for a file that nobody waits for yet

/**
 * Loads a code file, with a second try after a failure. After 20 s, throws `TooLate`. With `offerWayOn`, calls that
 * function instead and goes on waiting, because the file may still arrive on a slow connection.
 */
export async function loadCode<Code>(load: () => Promise<Code>, offerWayOn?: () => void): Promise<Code> {
  const arrival = load().catch(async () => {
    await new Promise((resolve) => setTimeout(resolve, NEXT_TRY_MS))
    return load()
  })
  try {
    return await withinLimit(PATIENCE_MS, () => arrival)
  } catch (error) {
    if (!offerWayOn || !(error instanceof TooLate)) throw error
    offerWayOn()
    return arrival
  }
}

/**
 * Downloads the code of later screens into the browser's cache, without running it. The build lists these files in the
 * page (`scripts/bundle/code-files.ts`). An `import()` would be risky here: if it never got an answer, the screen's own
 * `import()` would wait for the same request.
 */
export async function downloadCode(step: 'lobby' | 'creation' | 'game'): Promise<void> {
  const list = document.querySelector<HTMLMetaElement>(`meta[name=code-${step}]`)?.content
  const download = (file: string) =>
    withinLimit(STALL_MS, async (signal, moved) => {
      const { body } = await fetch(`${import.meta.env.BASE_URL}assets/${file}`, { signal, priority: 'low' })
      const reader = body?.getReader()
      while (reader && !(await reader.read()).done) moved()
    })
  await Promise.all(list?.split(' ').map(download) ?? []) // `npm run dev` has no list
}
