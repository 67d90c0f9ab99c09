/** The door for code files: screens, surfaces, libraries. It never loads the page anew; only the player's press does. */
import { TooLate, withinLimit } from './time-limit'

const PATIENCE_MS = 20_000
const NEXT_TRY_MS = 1000

/**
 * A file that was lost is asked for once more; one that isn't there after 20 s is given up. Whoever has a screen to show
 * passes `offerWayOn`: it is called then, and the code is still taken should it come, over a slow line.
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
