import { seededRandom } from '@/game/core/testing/story-fixtures'

/** The number of faults in the trial of one seed. */
export const FAULTS_PER_SEED = 50

export type Chance = ReturnType<typeof createChance>

/** Random choices that are the same for the same seed. */
export function createChance(seed: number) {
  const roll = seededRandom(seed)
  const below = (limit: number): number => Math.floor(roll() * limit)
  return {
    roll,
    below,
    toss: (): boolean => roll() < 0.5,
    pick: <Choice>(choices: readonly Choice[]): Choice => choices[below(choices.length)]!,

    /** Deals without end, and every card once before any comes again. */
    *deal<Card>(cards: readonly Card[]): Generator<Card, never> {
      for (;;) {
        const deck = [...cards]
        while (deck.length > 0) yield* deck.splice(below(deck.length), 1)
      }
    },
  }
}
