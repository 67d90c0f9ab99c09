/** Limits how often a password or a code can be guessed. */
import { refuse } from '../ground/refusal'

export interface Guesses {
  count(secret: string): void // call it before checking a guess, or parallel guesses would pass the limit
  forgive(secret: string): void // the guess was right: resets the count
}

const MOST = 10
const WINDOW = 10 * 60_000

export function openGuesses(): Guesses {
  const made = new Map<string, { count: number; until: number }>()
  return {
    count(secret) {
      for (const [old, { until }] of made) if (until < Date.now()) made.delete(old)
      const { count, until } = made.get(secret) ?? { count: 0, until: Date.now() + WINDOW }
      if (count >= MOST) refuse(429, 'Too many tries. Please wait ten minutes.', '尝试次数过多，请十分钟后再试。')
      made.set(secret, { count: count + 1, until })
    },
    forgive: (secret) => void made.delete(secret),
  }
}
