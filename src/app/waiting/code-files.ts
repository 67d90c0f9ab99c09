/** Loads code files: screens, surfaces, libraries. It never reloads the page itself, even if a file is missing. */
import { TooLate, withinLimit } from './time-limit'

const PATIENCE_MS = 20_000
const NEXT_TRY_MS = 1000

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
