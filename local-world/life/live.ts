/** The life of one resident, from its arrival to the day it moves away. */
import type { Doing, Resident, World } from '../memory'
import { AROUND, AT_HOME, RESUMES } from '../texts/around'
import { pastimes, type Pastime, type PastimeName } from '../texts/personas'
import { DIMENSIONS } from '../texts/personality'
import { MOODS } from '../texts/replies'
import { callName, fill, say, type Pair } from '../words'
import { between } from './chance'
import { DAY, HOUR, MINUTE } from './game-time'
import { choose, workplace } from './hours'
import { answerPlayer, unread } from './letters'
import { STREET } from './places'
import { pay } from './purse'
import { next, PACE, type Life, type Stage } from './stage'
import { newId, openCard, remember, write, type Event } from './story'
import { company, talk, tellPhase } from './talk'
import { act, goTo, leaveCity, pastimeOf, settle, tellStatus } from './visible'

export function* live(stage: Stage, me: Resident): Life {
  const { world } = stage
  if (me.doing) yield* carryOn(stage, me, me.doing)
  else if (me.persona === 'newcomer' && !me.turns[SETTLED]) yield* moveInto(stage, me)
  while (!me.leaving) {
    const plan = choose(world, me)
    if (plan) yield* spend(stage, me, plan.name, plan.until)
    else yield* idle(stage, me)
  }
  yield* moveAway(stage, me)
}

const SETTLED = 'did unpack'

/** Whatever the hour, first comes the new home. */
function* moveInto(stage: Stage, me: Resident): Life {
  me.turns[SETTLED] = stage.world.time
  yield* spend(stage, me, 'unpack', Infinity)
}

const MOMENT = 5 * PACE // how soon a resident notices what goes on around it

function* idle(stage: Stage, me: Resident): Life {
  if (unread(me).length) yield* answerPlayer(stage, me)
  else yield MOMENT
}

/** Thinks of something, goes there, and does it. */
function* spend(stage: Stage, me: Resident, name: PastimeName, latest: number): Life {
  const { world } = stage
  const { locale } = world
  const pastime = pastimes[name]
  const words = { name: callName(me.name, locale), ...chooseWords(me, name, pastime) }
  const reason = fill(next(me, `why ${name}`, pastime.why), words)[locale]
  const event: Event = { aggregate: newId(world, 'event'), title: pastime.title, initiator: me }
  const card = openCard(stage, me, event)
  write(stage, me, card, { decision: { reason, mood: next(me, 'moods', moodsOf(me, world.time))[locale] } })
  if (pastime.body !== 'sleep') {
    const thought = { speaker_id: me.id, text: reason, tone: 'thought', audience: onlyFor(me) } as const
    act(stage, me, [{ scene: me.scene, dialogue: thought, duration_ms: 1800 }])
    yield 2 * PACE
  }
  const { at } = pastime
  yield* goTo(stage, me, at === 'home' ? me.home : at === 'work' ? workplace(me) : at)
  if (me.leaving) return
  yield* settle(stage, me, pastime)
  const length = pastime.minutes ? between(world, ...pastime.minutes) * MINUTE : Infinity
  const doing: Doing = {
    pastime: name,
    id: newId(world, 'activity'),
    card: card.card_id,
    phase: newId(world, 'phase'),
    since: world.time,
    until: Math.max(world.time + 5 * MINUTE, Math.min(world.time + length, latest)),
    pausedUntil: null,
    company: null,
    words,
  }
  me.doing = doing
  tellPhase(stage, me, 'start', fill(next(me, `start ${name}`, pastime.start), words))
  tellStatus(stage, me)
  yield* carryOn(stage, me, doing)
}

const onlyFor = ({ id }: Resident) => ({ kind: 'role_ids' as const, role_ids: [id] })

function chooseWords(me: Resident, name: string, { words = {} }: Pastime): Record<string, Pair> {
  return Object.fromEntries(Object.entries(words).map(([key, choices]) => [key, next(me, `${key} ${name}`, choices)]))
}

function moodsOf(me: Resident, time: number): Pair[] {
  const hour = (time % DAY) / HOUR
  const own = characterOf(me).flatMap(({ mood }) => mood ?? [])
  return hour >= 4 && hour < 9 ? MOODS.early : [...own, ...(hour >= 9 && hour < 19 ? MOODS.day : MOODS.late)]
}

/** What its player chose for its character. */
const characterOf = ({ tags }: Resident) =>
  Object.entries(tags).flatMap(([key, value]) =>
    typeof value === 'string' ? (DIMENSIONS[key]?.options[value]?.card ?? []) : [],
  )

const TO_NOBODY = say('{name}, to nobody in particular: {quote}', '{name}自言自语：{quote}')

const mutterings = (me: Resident): Pair[] =>
  characterOf(me).flatMap(({ quotes }) => quotes.map((quote) => fill(TO_NOBODY, { quote, name: '{name}' })))

/** Goes on until it is done, with an eye on the phone and on whoever sits near. */
function* carryOn(stage: Stage, me: Resident, doing: Doing): Life {
  const { world } = stage
  const pastime = pastimeOf(me)
  if (!pastime) return
  const asleep = pastime.body === 'sleep'
  const rest = () => (asleep ? between(world, 90, 150) : between(world, 24, 46)) * MINUTE
  let nextLine = world.time + rest()
  while ((world.time < doing.until || doing.pausedUntil !== null) && !me.leaving) {
    if (doing.pausedUntil !== null) {
      if (world.time >= doing.pausedUntil) resume(stage, me, doing)
      else yield Math.min(doing.pausedUntil - world.time, MOMENT)
      continue
    }
    const other = asleep ? null : company(world, me)
    if (!asleep && unread(me).length) yield* answerPlayer(stage, me)
    else if (other) yield* talk(stage, me, other)
    else {
      if (world.time >= nextLine && doing.until - world.time > 8 * MINUTE) {
        const line = whatHappens(world, me, doing.pastime, pastime)
        if (line) tellPhase(stage, me, 'tick', fill(line, doing.words))
        nextLine = world.time + rest()
      }
      yield Math.min(MOMENT, Math.max(1, doing.until - world.time))
    }
  }
  finish(stage, me, doing, pastime)
}

/** What it does itself and what goes on around it, in turns. */
function whatHappens(world: World, me: Resident, name: string, { along = [], body }: Pastime): Pair | null {
  const hour = (world.time % DAY) / HOUR
  const lively = body !== 'sleep' && hour > 7 && hour < 22
  const around = !lively ? [] : [...((me.place === me.home ? AT_HOME : AROUND[me.place]) ?? []), ...mutterings(me)]
  if (!along.length && !around.length) return null
  const own = !around.length || (along.length && next(me, `own ${name}`, [true, false]))
  return own ? next(me, `along ${name}`, along) : next(me, `around ${me.place}`, around)
}

function resume(stage: Stage, me: Resident, doing: Doing) {
  doing.pausedUntil = null
  doing.company = null
  tellPhase(stage, me, 'resume', fill(next(me, 'resumes', RESUMES), doing.words))
  tellStatus(stage, me)
}

function finish(stage: Stage, me: Resident, doing: Doing, pastime: Pastime) {
  const { world } = stage
  tellPhase(stage, me, 'complete', fill(next(me, `end ${doing.pastime}`, pastime.end), doing.words))
  const hours = (world.time - doing.since) / HOUR
  if (pastime.price) {
    const price = Math.round(between(world, ...pastime.price))
    const [chosen] = Object.values(doing.words).filter((word) => typeof word !== 'string')
    const bought = fill(chosen ?? pastime.title, {})
    pay(stage, me, doing, -price, [{ name: bought, quantity: 1, subtotal: price, direction: 'expense' }])
  }
  if (pastime.wage && hours > 1) {
    const wage = Math.round(hours * pastime.wage)
    pay(stage, me, doing, wage, [{ name: say('Wages', '工钱'), quantity: 1, subtotal: wage, direction: 'income' }])
    remember(stage, me, { group: 'work', text: pastime.title })
  }
  me.doing = null
  tellStatus(stage, me)
}

/** Somebody's player has said goodbye: packs, and takes the next ride out of the city. */
function* moveAway(stage: Stage, me: Resident): Life {
  const { world } = stage
  const title = say('Moving away', '搬走')
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  write(stage, me, card, {
    decision: {
      reason: say('Two bags, and thank you for everything.', '两个包，谢谢这里的一切。')[world.locale],
      mood: '',
    },
  })
  yield* goTo(stage, me, STREET)
  yield* leaveCity(stage, me)
}
