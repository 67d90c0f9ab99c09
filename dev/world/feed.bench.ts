/*
 * Times two steps of the story code on made-up logs and reports each as a ratio of two times from
 * the same machine. One adds entries to a log that already holds many, against one that holds few;
 * the other derives the feed, against parsing the same data. Both go through `fastest`, which runs
 * each preparation untimed and times only the function it returns, so whatever must not count
 * belongs in the preparation.
 */
import { deriveFeedExperience } from '@/game/core/story/feed'
import { freshRoleLog, mergeLogPayload, trimLogCache } from '@/game/core/story/kept-story'
import type { LogCard, LogEntry } from '@/game/core/story/log-records'
import { activity, at, card, decision, notice, talk } from '@/game/core/testing/story-fixtures'
import type { Figure } from '../../scripts/bench'

/** Returns a log of `length` entries, similar to the city's: five for each event, and twenty events a day. */
function story(length: number): { cards: LogCard[]; entries: LogEntry[] } {
  const cards: LogCard[] = []
  // Even events run decision, start, talk, tick, complete; odd ones run decision, start, talk,
  // complete, then a notice under its own name. Index 7, for example, is the talk of `e1`, with id
  // 8, on day 1.
  const entries = Array.from({ length }, (_, index): LogEntry => {
    const name = `e${Math.floor(index / 5)}`
    const time = at((index % 100) * 10, 1 + Math.floor(index / 100))
    const id = index + 1
    const part = index % 5
    if (part === 0) cards.push(card(name, time))
    if (part === 0) return decision(id, name, time)
    if (part === 1) return activity(id, name, time, 'start')
    if (part === 2) return talk(id, name, time)
    if (part === 3) return activity(id, name, time, index % 10 === 3 ? 'tick' : 'complete')
    return index % 10 === 4 ? activity(id, name, time, 'complete') : notice(id, `notice${id}`, time)
  })
  return { cards, entries }
}

/** Prepares a run, and returns the function that is timed. */
type Preparation = () => () => void

/** The shortest time of each run, in µs. The runs take turns, so that a busy machine slows all alike. */
function fastest(turns: number, preparations: Preparation[]): number[] {
  const best = preparations.map(() => Infinity)
  for (let turn = 0; turn < turns; turn++) {
    for (const [index, prepare] of preparations.entries()) {
      const run = prepare()
      const start = performance.now()
      run()
      best[index] = Math.min(best[index]!, (performance.now() - start) * 1000)
    }
  }
  return best
}

const ADDED = 100

/** Prepares a story of that length. The timed run adds its last 100 entries one by one. */
function growing(length: number): Preparation {
  const { cards, entries }: ReturnType<typeof story> = JSON.parse(JSON.stringify(story(length)))
  const deltas = entries.slice(-ADDED).map((entry) => ({
    cards: cards.filter(({ card_id }) => card_id === entry.card_id),
    entries: [entry],
  }))
  return () => {
    const log = freshRoleLog()
    // The last 100 entries belong to the last 20 cards, so both are held back here and arrive only
    // with the deltas. This fits only while `length` is a multiple of 5.
    log.liveEntryCount = mergeLogPayload(log, cards.slice(0, -ADDED / 5), entries.slice(0, -ADDED))
    // Copied for each turn, before the clock starts, so that no turn gets delta objects that an
    // earlier one has handed to its log.
    const sent: typeof deltas = JSON.parse(JSON.stringify(deltas))
    return () => {
      for (const delta of sent) {
        log.liveEntryCount += mergeLogPayload(log, delta.cards, delta.entries)
        trimLogCache(log)
      }
    }
  }
}

function extending(): Figure {
  const [short = 0, long = 0] = fastest(300, [growing(300), growing(3000)])
  const name = 'story: one more entry at 3,000, against at 300'
  // Both runs add 100 entries, so the ratio needs no division, while the value is the time per
  // entry.
  return { name, value: long / ADDED, unit: 'µs', ratio: long / short, limit: 1.3 }
}

function deriving(): Figure {
  const text = JSON.stringify(story(3000))
  const parse = (): ReturnType<typeof story> => JSON.parse(text)
  const derive: Preparation = () => {
    const { cards, entries } = parse()
    return () => {
      const byId = new Map(cards.map((card) => [card.card_id, card]))
      deriveFeedExperience((id) => byId.get(id)!, entries)
    }
  }
  // The first preparation hands back `parse` itself, so there parsing is what is timed.
  const [parsing = 0, value = 0] = fastest(100, [() => parse, derive])
  return {
    name: 'story: feed of 3,000 entries, against parsing them',
    value,
    unit: 'µs',
    ratio: value / parsing,
    limit: 2,
  }
}

export const measure = async (): Promise<Figure[]> => [extending(), deriving()]
