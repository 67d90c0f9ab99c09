/** The life of one resident, from its arrival to the day it moves away. */
import { STREET } from '../catalogue/places/places'
import { DAY, PACE } from '../ground/game-time'
import { nextFor, type Life, type Stage } from '../ground/stage'
import { callName, fill, say, type Pair } from '../ground/words'
import type { Plan, Resident, World } from '../memory'
import { feel } from '../state/body/needs-and-skills'
import { stayOf } from '../state/body/troubles'
import { tellStatus } from '../state/shown/tell'
import { newId, openCard, write } from '../state/story/story'
import { isPastime, pastimes, type PastimeName } from '../texts/people/personas'
import { choose } from './day/choice'
import { begin, carryOn, MOMENT } from './day/doing'
import { placeFor } from './day/hours'
import { moodOf } from './day/moods'
import { confide } from './moving/bubbles'
import { getUp, takeSpot, usePhone } from './moving/moves'
import { goTo, leaveCity } from './moving/ways'
import { awaitPlayer } from './newcomers/arrival'
import { nextStop } from './newcomers/tour'
import { answerPlayer, toAnswer } from './player/answering'
import { holdCall, isOnCall } from './player/calls'
import { hearTheNews } from './telling/news'
import { ask, companionOf, findNeighbour, hostOf } from './together/company'
import { writeInvitation } from './together/shared-events'

/** Runs a resident's life. What it is doing is always stored in `me`, so that it goes on from there after a restart. */
export function* live(stage: Stage, me: Resident): Life {
  if (me.tour === 0 && me.owner !== null && !me.plan) yield* awaitPlayer(stage, me)
  while (me.doing || me.plan || !me.leaving) {
    if (me.doing) yield* carryOn(stage, me, me.doing)
    else if (me.plan) yield* carryOut(stage, me, me.plan)
    else if (isOnCall(me)) yield* holdCall(stage, me)
    else if (toAnswer(me).length) yield* answerPlayer(stage, me)
    else yield* decide(stage, me)
  }
  yield* moveAway(stage, me)
}

/** What a resident has chosen to do. `resolveOn` makes it the resident's plan. */
export interface Intent extends Partial<Pick<Plan, 'place' | 'script' | 'onTour' | 'latest'>> {
  name: PastimeName
  why?: Pair // in place of the pastime's own reasons
}

function* decide(stage: Stage, me: Resident): Life {
  yield* getUp(stage, me)
  const intent = whatNext(stage, me)
  if (!intent) return yield* bideTime(stage, me)
  resolveOn(stage, me, intent)
  yield 2 * PACE
}

function* bideTime(stage: Stage, me: Resident): Life {
  if (hostOf(stage.world, me)) return yield PACE
  if (me.owner !== null) yield* usePhone(stage, me, 5)
  yield MOMENT
}

/** Chooses the next activity: a hospital or prison stay, the host's request, the tour, or the daily routine. */
function whatNext(stage: Stage, me: Resident): Intent | null {
  const { world } = stage
  const { askedByHost } = me
  me.askedByHost = undefined
  const stay = stayOf(me)
  if (stay) return { name: stay }
  if (hostOf(world, me))
    return askedByHost && isPastime(askedByHost.pastime)
      ? { name: askedByHost.pastime, place: askedByHost.place }
      : null
  me.host = undefined
  const stop = nextStop(stage, me)
  if (stop) return stop
  me.companion = undefined
  const chosen = choose(world, me)
  if (!chosen) return null
  hearTheNews(stage, me)
  return { name: chosen.name, latest: chosen.until }
}

/** Decides on an activity: opens its story card, shows the thought, and invites somebody if the activity takes two. */
export function resolveOn(stage: Stage, me: Resident, intent: Intent) {
  const { world } = stage
  const { locale } = world
  const { name, why, onTour, place = placeFor(me, name), latest = world.time + DAY } = intent
  const pastime = pastimes[name]
  const host = hostOf(world, me)
  const words = {
    name: callName(me.name, locale),
    ...(host && { host: callName(host.name, locale) }),
    ...chooseWords(me, name),
  }
  const reason = fill(why ?? nextFor(me, `why ${name}`, pastime.why), words)[locale]
  const mood = moodOf(me, world.time)
  const card = openCard(stage, me, {
    aggregate: newId(world, 'event'),
    title: fill(pastime.title, words),
    initiator: me,
  })
  me.plan = { pastime: name, card: card.card_id, place, latest, words, onTour, script: intent.script ?? pastime.script }
  tellStatus(stage, me) // before the card's first line, so that the client shows the card as the current one
  write(stage, me, card, { decision: { reason, mood: mood[locale] } })
  feel(stage, me, mood)
  confide(stage, me, 'thought', reason, 1800)
  if (pastime.with && !host && onTour === undefined) ask(me, findNeighbour(world, me, place), pastime.with, place)
  if (pastime.asking) writeInvitation(stage, me, card, pastime.asking, companionOf(world, me))
}

function chooseWords(me: Resident, name: PastimeName): Record<string, Pair> {
  const { words = {} } = pastimes[name]
  return Object.fromEntries(
    Object.entries(words).map(([key, choices]) => [key, nextFor(me, `${key} ${name}`, choices)]),
  )
}

/** Goes to the plan's place, finds a spot there, and begins the pastime. Scripts find their own spots. */
function* carryOut(stage: Stage, me: Resident, plan: Plan): Life {
  const { world } = stage
  const name = plan.pastime
  if (isPastime(name)) {
    yield* goTo(stage, me, plan.place, plan.card)
    yield* awaitHost(world, me)
    if (!me.leaving && !me.askedByHost && !plan.script)
      yield* takeSpot(stage, me, pastimes[name], { near: hostOf(world, me) })
    if (!me.leaving && me.place === plan.place) begin(stage, me, name, plan)
  }
  me.plan = null
  if (!me.doing) tellStatus(stage, me)
}

/** A companion who arrives first waits for its host, because it wants to sit nearby. */
function* awaitHost(world: World, me: Resident): Life {
  for (let waited = 0; waited < 40 && !me.askedByHost; waited++) {
    const host = hostOf(world, me)
    if (!host || (host.scene === me.scene && !isAtDoor(host))) return
    yield PACE
  }
}

const isAtDoor = ({ body }: Resident) => 'at' in body && body.at?.kind === 'scene_door'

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
  yield* goTo(stage, me, STREET, card.card_id)
  yield* leaveCity(stage, me)
}
