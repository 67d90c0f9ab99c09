import { seededRandom } from '@/game/core/testing/story-fixtures'

export const FAULTS_PER_SEED = 50

export type Chance = ReturnType<typeof createChance>

export function createChance(seed: number) {
  const roll = seededRandom(seed)
  const below = (limit: number): number => Math.floor(roll() * limit)
  return {
    roll,
    below,
    toss: (): boolean => roll() < 0.5,
    pick: <Choice>(choices: readonly Choice[]): Choice => choices[below(choices.length)]!,

    /** Yields the cards in random order, without end. No card comes again before all others have come. */
    *deal<Card>(cards: readonly Card[]): Generator<Card, never> {
      for (;;) {
        const deck = [...cards]
        while (deck.length > 0) yield* deck.splice(below(deck.length), 1)
      }
    },
  }
}
