/** The life of one resident, from its arrival to the day it moves away. */
import type { Doing, Plan, Resident, World } from '../memory'
import { AFTER_BREAKS, AROUND, AT_HOME, BREAKS } from '../texts/around'
import { isPastime, pastimes, type Pastime, type PastimeName } from '../texts/personas'
import { DIMENSIONS } from '../texts/personality'
import { MOODS } from '../texts/replies'
import { callName, fill, say, type Pair } from '../words'
import { between } from './chance'
import { DAY, HOUR, MINUTE } from './game-time'
import { choose, isBreak, placeFor } from './hours'
import { answerPlayer, unread } from './letters'
import { resume, tellDoing } from './pauses'
import { STREET } from './places'
import { pay } from './purse'
import { isAdrift } from './spots'
import { next, PACE, type Life, type Stage } from './stage'
import { newId, newTold, openCard, remember, write } from './story'
import { company, talk } from './talk'
import { act, confide, tellStatus } from './visible'
import { goTo, leaveCity, rise, settle } from './ways'

/** All that it has in hand is in its memory, so a life that was stopped at any moment goes on from there. */
export function* live(stage: Stage, me: Resident): Life {
  // What is in hand comes first: a resident told to leave still passes through carryOn or
  // carryOut, which stop early and clear doing or plan, and only then does the loop end. Nothing
  // new is decided after that, since decide needs leaving to be false.
  while (me.doing || me.plan || !me.leaving) {
    if (me.doing) yield* carryOn(stage, me, me.doing)
    else if (me.plan) yield* carryOut(stage, me, me.plan)
    else if (unread(me).length) yield* answerPlayer(stage, me)
    else yield* decide(stage, me)
  }
  yield* moveAway(stage, me)
}

const MOMENT = 5 * PACE // how soon a resident notices what goes on around it

/** Whatever the hour, first comes the new home. */
function whatNext(world: World, me: Resident): { name: PastimeName; until: number } | null {
  if (me.persona !== 'newcomer' || me.turns['did unpack']) return choose(world, me)
  // Marked when it is chosen, not when it is finished, so unpacking isn't picked here a second
  // time.
  me.turns['did unpack'] = world.time
  return { name: 'unpack', until: world.time + DAY }
}

/** Thinks of something to do. */
function* decide(stage: Stage, me: Resident): Life {
  const { world } = stage
  const { locale } = world
  const chosen = whatNext(world, me)
  // The wait hands control back to live, which looks for messages before it tries again.
  if (!chosen) return yield MOMENT
  const { name, until } = chosen
  const pastime = pastimes[name]
  // The words are drawn once and travel from the plan to the activity, so the reason, the start
  // and the end all speak of the same things.
  const words = { name: callName(me.name, locale), ...chooseWords(me, name, pastime) }
  const reason = fill(next(me, `why ${name}`, pastime.why), words)[locale]
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title: pastime.title, initiator: me })
  write(stage, me, card, { decision: { reason, mood: next(me, 'moods', moodsOf(me, world.time))[locale] } })
  // Stored before the first yield, so a life stopped during the pause finds its plan and carries
  // it out.
  me.plan = { pastime: name, card: card.card_id, latest: until, words }
  confide(stage, me, 'thought', reason, 1800)
  yield 2 * PACE
}

/** Goes there, finds a spot, and begins. */
function* carryOut(stage: Stage, me: Resident, plan: Plan): Life {
  const name = plan.pastime
  if (isPastime(name)) {
    // Player and city can change while it walks, so leaving is asked again after each step that
    // takes time.
    yield* goTo(stage, me, placeFor(me, name), plan.card)
    if (!me.leaving) yield* settle(stage, me, pastimes[name])
    if (!me.leaving) begin(stage, me, name, plan)
  }
  // Cleared at the very end, so that a life stopped on the way sets out again from where it
  // stands.
  me.plan = null
}

function begin(stage: Stage, me: Resident, name: PastimeName, { card, latest, words }: Plan) {
  const { world } = stage
  const { minutes, start, icon } = pastimes[name]
  const [least, most] = minutes ?? [5, DAY / MINUTE]
  const wanted = world.time + (minutes ? between(world, least, most) : most) * MINUTE
  // The next part of the day cuts the activity short, but not below its least time. With 20 to 40
  // minutes and 35 drawn, a limit 25 minutes ahead gives 25, and one 10 minutes ahead gives 20.
  // Pastimes without minutes simply run up to the limit.
  const until = Math.max(world.time + least * MINUTE, Math.min(wanted, latest))
  me.doing = { ...newTold(world, card), pastime: name, words, since: world.time, until, pausedUntil: null }
  // finish notes the time of a break. If there was none, the default lies a day before the start
  // of time, which is too long ago to count.
  const isBack = world.time - (me.turns[`break ${name}`] ?? -DAY) < 3 * HOUR
  const line = isBack ? next(me, 'after breaks', AFTER_BREAKS) : next(me, `start ${name}`, start)
  tellDoing(stage, me, 'start', fill(line, words))
  tellStatus(stage, me)
  if (icon) act(stage, me, [{ scene: me.scene, bubble: { icon }, duration_ms: 1500 }])
}

function chooseWords(me: Resident, name: string, { words = {} }: Pastime): Record<string, Pair> {
  return Object.fromEntries(Object.entries(words).map(([key, choices]) => [key, next(me, `${key} ${name}`, choices)]))
}

function moodsOf(me: Resident, time: number): Pair[] {
  const hour = (time % DAY) / HOUR
  const own = characterOf(me).flatMap(({ mood }) => mood ?? [])
  // From 4 to 9 the early moods stand alone. At other hours the resident's own join in, and 03:00
  // still counts as late.
  return hour >= 4 && hour < 9 ? MOODS.early : [...own, ...(hour >= 9 && hour < 19 ? MOODS.day : MOODS.late)]
}

/** What its player chose for its character. */
const characterOf = ({ tags }: Resident) =>
  Object.entries(tags).flatMap(([key, value]) =>
    typeof value === 'string' ? (DIMENSIONS[key]?.options[value]?.card ?? []) : [],
  )

const TO_NOBODY = say('{name}, to nobody in particular: {quote}', '{name}自言自语：{quote}')

/**
 * Fills in the quote but puts {name} back as it was, because carryOn fills that in later from the
 * words of the activity.
 */
const mutterings = (me: Resident): Pair[] =>
  characterOf(me).flatMap(({ quotes }) => quotes.map((quote) => fill(TO_NOBODY, { quote, name: '{name}' })))

/** Goes on until it is done, with an eye on the phone and on whoever sits near. */
function* carryOn(stage: Stage, me: Resident, doing: Doing): Life {
  const { world } = stage
  const name = doing.pastime
  if (!isPastime(name)) return void (me.doing = null) // remembered by an older city
  const pastime = pastimes[name]
  const asleep = pastime.body === 'sleep'
  const rest = () => (asleep ? between(world, 90, 150) : between(world, 24, 46)) * MINUTE
  let nextLine = world.time + rest()
  // A paused activity doesn't end when its time is up; it is resumed first. Leaving ends it even
  // during a pause.
  while ((world.time < doing.until || doing.pausedUntil !== null) && !me.leaving) {
    if (doing.pausedUntil !== null) {
      if (world.time >= doing.pausedUntil) resume(stage, me, doing)
      else yield Math.min(doing.pausedUntil - world.time, MOMENT)
      continue
    }
    // A sleeper neither talks nor answers, so messages wait until live finds them after waking.
    const other = asleep ? null : company(world, me)
    if (!asleep && unread(me).length) yield* answerPlayer(stage, me)
    else if (other) yield* talk(stage, me, other)
    else if (isAdrift(world, me)) yield* settle(stage, me, pastime)
    else {
      // Nothing new is told in the last 8 minutes, where the closing line follows soon.
      if (world.time >= nextLine && doing.until - world.time > 8 * MINUTE) {
        const line = whatHappens(world, me, name, pastime)
        if (line) tellDoing(stage, me, 'tick', fill(line, doing.words))
        // Set even if there was nothing to tell, otherwise it would look again at every moment.
        nextLine = world.time + rest()
      }
      // Waits no longer than a moment, to notice messages and company in time, and at least 1, so
      // that a fraction left over can't make it wait for next to nothing.
      yield Math.min(MOMENT, Math.max(1, doing.until - world.time))
    }
  }
  finish(stage, me, doing, name)
}

/** What it does itself and what goes on around it, in turns. */
function whatHappens(world: World, me: Resident, name: string, { along = [], body }: Pastime): Pair | null {
  const hour = (world.time % DAY) / HOUR
  const lively = body !== 'sleep' && hour > 7 && hour < 22
  const around = !lively ? [] : [...((me.place === me.home ? AT_HOME : AROUND[me.place]) ?? []), ...mutterings(me)]
  if (!along.length && !around.length) return null
  // Without anything around, it tells what the resident does; without lines of its own, what goes
  // on around it. The choice is drawn only if there are both.
  const own = !around.length || (along.length && next(me, `own ${name}`, [true, false]))
  return own ? next(me, `along ${name}`, along) : next(me, `around ${me.place}`, around)
}

function finish(stage: Stage, me: Resident, doing: Doing, name: PastimeName) {
  const { world } = stage
  const pastime = pastimes[name]
  // A pastime without set minutes may have stopped just for a break. The time noted here lets
  // begin greet the return within three hours with a line of its own.
  const goesOn = !pastime.minutes && isBreak(me, name, world.time)
  if (goesOn) me.turns[`break ${name}`] = world.time
  const line = goesOn ? next(me, 'breaks', BREAKS) : next(me, `end ${name}`, pastime.end)
  tellDoing(stage, me, 'complete', fill(line, doing.words))
  const hours = (world.time - doing.since) / HOUR
  if (pastime.price) {
    const price = Math.round(between(world, ...pastime.price))
    // The resident's name is a plain string and is passed over, so the purchase is called after
    // the first thing chosen, or after the pastime if nothing was.
    const [chosen] = Object.values(doing.words).filter((word) => typeof word !== 'string')
    const bought = fill(chosen ?? pastime.title, {})
    pay(stage, me, doing, -price, [{ name: bought, quantity: 1, subtotal: price, direction: 'expense' }])
  }
  // An hour or less earns nothing. Four and a half hours at 20 an hour pay 90, with pauses counted
  // as work.
  if (pastime.wage && hours > 1) {
    const wage = Math.round(hours * pastime.wage)
    pay(stage, me, doing, wage, [{ name: say('Wages', '工钱'), quantity: 1, subtotal: wage, direction: 'income' }])
    remember(stage, me, { group: 'work', text: pastime.title })
  }
  // Cleared before the status is told, so that it no longer names the finished activity.
  me.doing = me.aside = null
  tellStatus(stage, me)
  rise(stage, me)
}

/** Somebody's player has said goodbye: packs, and takes the next ride out of the city. */
function* moveAway(stage: Stage, me: Resident): Life {
  const { world } = stage
  const title = say('Moving away', '搬走')
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  write(stage, me, card, {
    decision: {
      reason: say('Two bags, and thank you for everything.', '两个包，谢谢这里的一切。')[world.locale],
      mood: say('wistful', '不舍')[world.locale],
    },
  })
  // No plan is kept for this walk: as long as leaving is set and nothing is in hand, live leads
  // straight back here.
  yield* goTo(stage, me, STREET, card.card_id)
  yield* leaveCity(stage, me)
}
