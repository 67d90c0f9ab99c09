/** Runs a resident's pastime from beginning to end, and writes about it in the resident's story. */
import type { BubbleEmote } from '@/game/sprites/animations/bubbles-and-cart'
import { between } from '../../ground/chance'
import { DAY, HOUR, MINUTE, PACE } from '../../ground/game-time'
import { nextFor, type Life, type Stage } from '../../ground/stage'
import { callName, fill, inMoney, say, type Pair } from '../../ground/words'
import type { Doing, Plan, Resident, World } from '../../memory'
import { beginActivity, endActivity } from '../../state/body/needs-and-skills'
import { pay } from '../../state/money/purse'
import { postAbout } from '../../state/phone/moments'
import { tellStatus } from '../../state/shown/tell'
import { rememberOuting, rememberShift } from '../../state/story/highlights'
import { newActivityIds, type Lifecycle } from '../../state/story/story'
import { chosenDish } from '../../state/things/cooking'
import { buy } from '../../state/things/shopping'
import { payShift } from '../../state/work/wages'
import type { Pastime } from '../../texts/pastimes/pastime'
import { isPastime, pastimes, type PastimeName } from '../../texts/people/personas'
import { AFTER_BREAKS, AROUND, AT_HOME, BREAKS } from '../../texts/story/around'
import { CALLED_AWAY, RAINED_OFF } from '../../texts/story/news'
import { emote, floatSum, toast } from '../moving/bubbles'
import { takeSpot } from '../moving/moves'
import { passBy } from '../moving/passers-by'
import { isAdrift, isInTheWay } from '../moving/spots'
import { chatAsGuide, isListening, listenerOf, stopOf } from '../newcomers/tour'
import { answerPlayer, toAnswer } from '../player/answering'
import { holdCall, isOnCall } from '../player/calls'
import { playOut } from '../scripts/play-out'
import { ENTRY_WRITERS } from '../telling/kinds-of-entries'
import { readTheMorningPost } from '../telling/news'
import { hostOf } from '../together/company'
import { somebodyToTalkTo, talk } from '../together/talk'
import { isWet } from '../weather'
import { isBreak } from './hours'
import { mutterings } from './moods'
import { resume, writeDoing } from './pauses'

export const MOMENT = 5 * PACE // how soon a resident notices what goes on around it

export function begin(stage: Stage, me: Resident, name: PastimeName, plan: Plan) {
  const { world } = stage
  const { card, latest, words, onTour, script } = plan
  const pastime = pastimes[name]
  const { minutes, start, icon } = pastime
  const [least, most] = minutes ?? [5, DAY / MINUTE]
  const wanted = world.time + (minutes ? between(world, least, most) : most) * MINUTE
  const tourMinutes = stopOf(plan)?.minutes
  const until = tourMinutes
    ? world.time + tourMinutes * MINUTE
    : Math.max(world.time + least * MINUTE, Math.min(wanted, latest))
  me.doing = {
    ...newActivityIds(world, card),
    pastime: name,
    words,
    since: world.time,
    until,
    pausedUntil: null,
    onTour,
    script,
  }
  const isBack = world.time - (me.marks[`break ${name}`] ?? -DAY) < 3 * HOUR
  const line = isBack ? nextFor(me, 'after breaks', AFTER_BREAKS) : nextFor(me, `start ${name}`, start)
  writeDoing(stage, me, 'start', fill(line, words))
  tellStatus(stage, me)
  beginActivity(stage, me, pastime)
  if (icon && !script) emote(stage, me, icon)
}

/** Continues a pastime until it is over. Meanwhile the resident reacts to its phone, the weather and its neighbours. */
export function* carryOn(stage: Stage, me: Resident, doing: Doing): Life {
  const { world } = stage
  const name = doing.pastime
  if (!isPastime(name)) return void (me.doing = null) // saved by an older version that had this pastime
  const pastime = pastimes[name]
  const asleep = pastime.body === 'sleep'
  const script = playOut(stage, me, doing, pastime)
  let planned = doing.until
  const keepTelling = storyteller(stage, me, doing, name)
  const isOver = () =>
    me.host ? !hostOf(world, me) : !doing.script && world.time >= doing.until && !isListening(world, me)
  let breakOff: (() => Pair) | null = null
  while (!me.leaving) {
    if (doing.pausedUntil !== null) {
      if (world.time >= doing.pausedUntil) resume(stage, me, doing)
      else yield Math.min(doing.pausedUntil - world.time, MOMENT)
      continue
    }
    planned = Math.max(planned, doing.until)
    // If the player has shortened the pastime and its new end has come, the rest of the script runs at once.
    if (doing.script && doing.until < planned && world.time >= doing.until) script.hurry()
    breakOff = whyBreakOff(world, me, doing, pastime)
    if (breakOff || me.askedByHost || isOver()) break
    const [listener, other] = [listenerOf(world, me), asleep ? null : somebodyToTalkTo(world, me)]
    keepTelling()
    if (isOnCall(me)) yield* holdCall(stage, me)
    else if (!asleep && toAnswer(me).length) yield* answerPlayer(stage, me)
    else if (isListening(world, me)) yield PACE
    else if (doing.script) yield script.goOn()
    else if (listener) yield* chatAsGuide(stage, me, listener)
    else if (other) yield* talk(stage, me, other)
    else if (isAdrift(world, me) || isInTheWay(world, me, pastime, hostOf(world, me)))
      yield* takeSpot(stage, me, pastime, { near: hostOf(world, me) })
    else yield me.host ? PACE : Math.min(MOMENT, Math.max(1, doing.until - world.time))
  }
  finish(stage, me, doing, name, breakOff?.() ?? stopOf(doing)?.cutShort)
}

/** Null if nothing interrupts the pastime, else a function that picks the story's line about the interruption. */
function whyBreakOff(world: World, me: Resident, doing: Doing, { dry }: Pastime): (() => Pair) | null {
  const host = hostOf(world, me)
  // `words.host` is set if the resident began this pastime as a companion. Such a pastime is never interrupted, but
  // ends when the host moves on.
  if (doing.words.host) return null
  if (host) return me.askedByHost ? () => fill(CALLED_AWAY, { host: callName(host.name, world.locale) }) : null
  const isRainedOff = dry && isWet(world) && !stopOf(doing) // a tour goes on in any weather
  return isRainedOff ? () => nextFor(me, 'rained off', RAINED_OFF) : null
}

const FIDGETS: BubbleEmote[] = ['note', 'ellipsis', 'question_blue', 'note2', 'shy']

/** The shortest and longest wait, in minutes, for a pastime's first story line and for each further one. */
type Rhythm = [first: [number, number], next: [number, number]]
const ON_TOUR: Rhythm = [
  [4, 6],
  [6, 8],
]
const BY_NIGHT: Rhythm = [
  [90, 150],
  [90, 150],
]
const BY_DAY: Rhythm = [
  [12, 20],
  [24, 46],
]

/** Returns a function to call often: it writes what is due in the story, and shows bubbles and passers-by. */
function storyteller(stage: Stage, me: Resident, doing: Doing, name: PastimeName): () => void {
  const { world } = stage
  const pastime = pastimes[name]
  const stop = stopOf(doing)
  const [first, further] = stop ? ON_TOUR : pastime.body === 'sleep' ? BY_NIGHT : BY_DAY
  const after = (from: number, to: number) => world.time + between(world, from, to) * MINUTE
  let [nextLine, nextSign] = [after(...first), after(3, 5)]
  let meanwhile = world.time === doing.since ? stop?.meanwhile : undefined
  let lines = stop ? 2 : Infinity
  return () => {
    const left = doing.until - world.time
    if (meanwhile && left < world.time - doing.since) {
      ENTRY_WRITERS[meanwhile](stage, me)
      meanwhile = undefined
    }
    if (world.time >= nextLine && lines > 0 && (stop || left > 8 * MINUTE)) {
      const line = stop ? ownLine(me, name, 2 - lines) : whatHappens(world, me, name, pastime)
      if (line) writeDoing(stage, me, 'tick', fill(line, doing.words))
      nextLine = after(...further)
      lines -= 1
    }
    if (world.time >= nextSign && me.owner !== null && !doing.script && left > MINUTE) {
      emote(stage, me, pastime.body === 'sleep' ? 'zzz' : nextFor(me, 'fidgets', [pastime.icon ?? 'heart', ...FIDGETS]))
      passBy(stage, me, left)
      nextSign = after(7, 12)
    }
  }
}

function ownLine(me: Resident, name: PastimeName, told: number): Pair | null {
  const { along = [] } = pastimes[name]
  return told < along.length ? nextFor(me, `along ${name}`, along) : null
}

/**
 * Returns a line for the story. It is about the resident's pastime and about what goes on around the resident, in turn.
 * Once a day, a newcomer says something instead.
 */
function whatHappens(world: World, me: Resident, name: string, { along = [], body }: Pastime): Pair | null {
  const hour = (world.time % DAY) / HOUR
  const lively = body !== 'sleep' && hour > 7 && hour < 22
  const quotes = lively && world.time - (me.marks.muttered ?? -DAY) > DAY ? mutterings(me) : []
  if (quotes.length) {
    me.marks.muttered = world.time
    return nextFor(me, 'mutterings', quotes)
  }
  const around = (lively && (me.place === me.home ? AT_HOME : AROUND[me.place])) || []
  if (!along.length && !around.length) return null
  const own = !around.length || (along.length && nextFor(me, `own ${name}`, [true, false]))
  return own ? nextFor(me, `along ${name}`, along) : nextFor(me, `around ${me.place}`, around)
}

/** `breakOff` is the story's line about the interruption, if there was one. */
export function finish(stage: Stage, me: Resident, doing: Doing, name: PastimeName, breakOff?: Pair) {
  const { world } = stage
  const pastime = pastimes[name]
  const goesOn = !pastime.minutes && isBreak(me, name, world.time)
  // If a host has called the resident away, the pastime doesn't count as done, and may be chosen again.
  if (me.askedByHost) me.hours.done = me.hours.done.filter((done) => done !== name)
  if (goesOn) me.marks[`break ${name}`] = world.time
  const [lifecycle, line]: [Lifecycle, Pair] = breakOff
    ? ['interrupt', breakOff]
    : ['complete', goesOn ? nextFor(me, 'breaks', BREAKS) : nextFor(me, `end ${name}`, pastime.end)]
  writeDoing(stage, me, lifecycle, fill(line, doing.words))
  settleUp(stage, me, doing, pastime)
  endActivity(stage, me, pastime, world.time - doing.since)
  if (!breakOff && !goesOn) postAbout(world, me, name)
  if (!breakOff && !goesOn) rememberOuting(stage, me, name, fill(pastime.title, doing.words))
  me.doing = me.aside = null
  tellStatus(stage, me)
  if (name === 'sleep' && me.owner !== null) readTheMorningPost(stage, me)
}

function settleUp(stage: Stage, me: Resident, { card, words, since }: Doing, pastime: Pastime) {
  const { world } = stage
  const { price, paidAs = 'restaurant_meal', buys, wage, title } = pastime
  if (price) {
    const sum = Math.round(between(world, ...price))
    const [chosen] = Object.values(words).filter((word) => typeof word !== 'string')
    pay(stage, me, sum, {
      kind: paidAs,
      party: me.place,
      card,
      what: fill(chosen ?? title, {}),
      meal: chosenDish(words),
    })
    floatSum(stage, me, -sum)
  }
  for (const { subtotal } of buys ? buy(stage, me, buys, { kind: paidAs, party: me.place, card }) : [])
    floatSum(stage, me, -subtotal)
  const hours = (world.time - since) / HOUR
  if (wage && hours > 1) {
    const sum = payShift(stage, me, hours, { card, hourly: wage })
    rememberShift(stage, me, title, sum)
    floatSum(stage, me, sum)
    toast(stage, me, fill(say('The pay is in: {sum}', '收入到账：{sum}'), { sum: inMoney(sum) }), 'key')
  }
}
