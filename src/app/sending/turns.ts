import { createTurns } from '@/app/session/tab-turns'

const turns = new Map<string, ReturnType<typeof createTurns>>()
const underWay = new Map<string, number>() // of each errand: those who wait for its end on this page

/** Whoever is at it will tell. */
export const isUnderWay = (key: string): boolean => Boolean(underWay.get(key))

/** One at a time of the same errand, over all tabs. */
export function inTurn<Result>(key: string, job: () => Promise<Result>): Promise<Result> {
  const turn = turns.get(key) ?? createTurns({ name: key, guards: key })
  turns.set(key, turn)
  const count = (change: number) => void underWay.set(key, (underWay.get(key) ?? 0) + change)
  count(1)
  return turn(job).finally(() => count(-1))
}
