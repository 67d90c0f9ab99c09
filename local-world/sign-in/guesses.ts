/** Nobody may go on guessing a password or a code. */
import { refuse } from '../ground/refusal'

export interface Guesses {
  count(secret: string): void // before the guess is looked at, or many at once would all be let through
  forgive(secret: string): void // it was right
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
