/** What happens at fixed times, such as paying the rent at midnight. */
import { CAMPAIGNS } from '../catalogue/weekly-events'
import { DAY, dayOf, HOUR, MINUTE } from '../ground/game-time'
import type { Attempt, Life, Stage } from '../ground/stage'
import { say } from '../ground/words'
import type { Resident } from '../memory'
import { catchUp } from './body/needs-and-skills'
import { recover } from './body/troubles'
import { takeCensus } from './console/census'
import { feedCats } from './home/cats'
import { PESTS_BELOW, RENT } from './home/housing'
import { serveDebts } from './money/debts'
import { forgetOldLines } from './money/ledger'
import { pay } from './money/purse'
import { orderDessert, serveOrders } from './phone/deliveries'
import { chatter } from './phone/texting-neighbours'
import { answerDeclutter } from './player/declutter'
import { handOverParcels } from './player/gifts'
import { answerSuggestion } from './player/outfit-suggestions'
import { closeDay } from './shops/takings'
import { tellCore, tellHousing, tellQuotes } from './shown/tell'
import { writeDiary } from './story/diary'
import { deleteOldEntries } from './story/story'
import { clearOut } from './things/bag'
import { announce, isOn } from './weekly-events'
import { sellHarvest } from './work/farm-sales'

const STEP = HOUR / 2
/**
 * Compared with `now` for equality in code that runs on full hours only, so it must stay a
 * multiple of `HOUR`.
 */
const CLOSING = 23 * HOUR
const PRACTICE_DAYS = 30

/**
 * These run on each pass of `keepBooks`, not on the half-hour grid, so they get no `now`.
 */
const ERRANDS = [answerSuggestion, answerDeclutter, serveOrders, handOverParcels]

/**
 * Each pass first makes up for all half hours that are due, one by one, and then runs the errands.
 * The yielded value is the wait until the next pass: with books kept until 10:00 and a clock at
 * 10:29, it is one minute instead of two.
 */
export function* keepBooks(stage: Stage, attempt: Attempt): Life {
  const { world } = stage
  for (;;) {
    // `keptUntil` is raised first. Otherwise a half hour would be repeated after an error.
    while (world.keptUntil + STEP <= world.time) runHalfHour(stage, (world.keptUntil += STEP), attempt)
    for (const run of ERRANDS) for (const me of Object.values(world.residents)) attempt(() => run(stage, me))
    yield Math.min(2 * MINUTE, world.keptUntil + STEP - world.time)
  }
}

/** Does what is due at `now`, a full or half hour. If the clock has jumped ahead, `world.time` is later. */
function runHalfHour(stage: Stage, now: number, attempt: Attempt) {
  const { world } = stage
  const each = (step: (me: Resident) => void) => {
    for (const me of Object.values(world.residents)) attempt(() => step(me))
  }
  // Comparing with the previous half hour finds both edges of a campaign, so `announce` runs when
  // it starts and again when it ends.
  for (const event of CAMPAIGNS)
    if (isOn(event, now) !== isOn(event, now - STEP)) attempt(() => announce(stage, event, now))
  each((me) => orderDessert(stage, me, now))
  each((me) => chatter(stage, me, now))
  // Half past ends here. Everything below is hourly, and the daily work relies on `now` being a
  // full hour.
  if (now % HOUR) return
  if (now % DAY === 0) attempt(() => forgetOldLines(world))
  attempt(() => takeCensus(world))
  // One attempt covers all of a resident's steps, so if one throws, the later ones are skipped for
  // that resident in this hour, while other residents have their own attempts.
  each((me) => {
    catchUp(world, me)
    if (now % DAY === CLOSING) for (const shop of me.shops) closeDay(stage, me, shop)
    // Has to come before `midnight`, which sets `hoursToday` back to zero an hour later.
    if (now % DAY === CLOSING) sellHarvest(stage, me, me.job?.hoursToday ?? 0)
    if (now % DAY === 0) midnight(stage, me, now)
    tellCore(stage, me)
  })
  attempt(() => tellQuotes(stage))
}

function midnight(stage: Stage, me: Resident, now: number) {
  const { world } = stage
  const { household, wearing, vitals } = me
  if (me.job) me.job.hoursToday = 0
  // Keeps 30 days, today included: on day 100, entries from day 71 onwards stay.
  me.practice = me.practice.filter(({ day }) => day > dayOf(now) - PRACTICE_DAYS)
  // Moves halfway towards 55, so 95 becomes 75 and 15 becomes 35.
  vitals.mood = (vitals.mood + 55) / 2 // extreme moods calm down overnight
  // The floor also lifts lower values: a home that the `pests` trouble put under `PESTS_BELOW` is
  // back at that value after midnight.
  household.cleanliness = Math.max(PESTS_BELOW, household.cleanliness - 6.3)
  wearing.cleanliness = Math.max(30, (wearing.cleanliness ?? 100) - 12.1)
  wearing.durability = Math.max(20, (wearing.durability ?? 100) - 1.1)
  writeDiary(world, me, now)
  deleteOldEntries(world, me)
  recover(me, now)
  feedCats(world, me, now)
  clearOut(world, me)
  serveDebts(stage, me, now)
  const notice = say("The day's rent has gone to the housing office.", '今天的房租已交给房管处。')
  if (!household.homeless) pay(stage, me, RENT, { kind: 'rent', party: 'housing_office', notice })
  tellHousing(stage, me)
}
