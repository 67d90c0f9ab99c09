/*
 * Measures two costs of a generated story: adding one entry to a long log, and deriving the feed
 * of 3,000 entries. `measure` hands each case to `fastest` as a function that prepares data and
 * returns the code to time, so that the setup stays outside the clock. Each time is also divided
 * by another one from the same run, which makes the ratio depend less on the speed of the machine.
 */
import type { Figure } from '../../../../scripts/bench'
import { deriveFeed } from './feed'
import type { LogCard, LogEntry } from './log-records'
import { freshRoleLog, mergeLogBatch, trimLog } from './role-log'
import { activity, at, card, decision, notice, talk } from './story-fixtures'

/** Days of ten events with ten entries each, as the backend sends them. */
function story(length: number): { cards: LogCard[]; entries: LogEntry[] } {
  const cards: LogCard[] = []
  const entries = Array.from({ length }, (_, index): LogEntry => {
    const name = `e${Math.floor(index / 10)}`
    const time = at((index % 100) * 10, 1 + Math.floor(index / 100))
    const id = index + 1
    // Index 237 gives event `e23`, `at(370, 3)`, id 238 and part 7, which is a `tick`.
    const part = index % 10
    if (part === 0) cards.push(card(name, time))
    if (part === 0) return decision(id, name, time)
    if (part === 5) return notice(id, `notice${id}`, time)
    if (part < 4) return talk(id, name, time, `talk${part % 2}`)
    return activity(id, name, time, part === 9 ? 'complete' : 'tick')
  })
  return { cards, entries }
}

/** µs that something takes when nobody else is in the way. */
function fastest(tries: number, prepare: () => () => void): number {
  let best = Infinity
  for (let index = 0; index < tries; index++) {
    const run = prepare()
    const start = performance.now()
    run()
    best = Math.min(best, performance.now() - start)
  }
  return best * 1000
}

const ADDED = 100

/** A story of that length, to which more is added entry by entry. */
function growing(length: number): () => () => void {
  // Kept as text, so that each try parses its own objects and starts with a log that no earlier
  // try has filled.
  const text = JSON.stringify(story(length + ADDED))
  return () => {
    const { cards, entries }: ReturnType<typeof story> = JSON.parse(text)
    const log = freshRoleLog()
    mergeLogBatch(log, cards, entries.slice(0, length))
    return () => {
      for (const entry of entries.slice(length)) {
        // All cards went in with the first batch, so only the entry is passed here.
        log.liveEntryCount += mergeLogBatch(log, [], [entry])
        trimLog(log)
      }
    }
  }
}

export async function measure(): Promise<Figure[]> {
  // Taken in turns, so that a busy moment of the machine hits both alike.
  const growth = [growing(300), growing(3000)].map((prepare) => ({ prepare, best: Infinity }))
  for (let turn = 0; turn < 20; turn++) {
    // Each run adds 100 entries, so its time is divided by `ADDED` to get the cost of one.
    for (const story of growth) story.best = Math.min(story.best, fastest(10, story.prepare) / ADDED)
  }
  const [short = 0, long = 0] = growth.map(({ best }) => best)

  const { cards, entries } = story(3000)
  const byId = new Map(cards.map((card) => [card.card_id, card]))
  const text = JSON.stringify(entries)
  const parsing = fastest(50, () => () => JSON.parse(text))
  const deriving = fastest(50, () => {
    const parsed: LogEntry[] = JSON.parse(text)
    return () => deriveFeed((id) => byId.get(id) ?? card(id, at(0)), parsed)
  })
  return [
    {
      name: 'story: one more entry after 3,000, against after 300',
      value: long,
      unit: 'µs',
      ratio: long / short,
      limit: 1.3,
    },
    {
      name: 'story: feed of 3,000 entries, against parsing them',
      value: deriving,
      unit: 'µs',
      ratio: deriving / parsing,
      limit: 2,
    },
  ]
}
