/** Takes a newcomer round the city, a day long. */
import type { Doing, Resident, World } from '../memory'
import { pastimes } from '../texts/personas'
import { STREET } from '../texts/places'
import { DISTRICTS, GUIDE_LEAVES, SIGHTS, TOUR, tourThrough, WELCOMED, type Stop } from '../texts/tour'
import { numberOf } from './chance'
import { ask, findGuide, guestOf, hostOf } from './company'
import { hasFreeHours, placeFor } from './hours'
import type { Intent } from './live'
import type { Spot } from './maps'
import { getUp, isOnItsWay, settle, walk } from './moves'
import { isInPicture } from './paths'
import { mapOf } from './places'
import { confide, remark } from './signs'
import { besideOf, pointAt, standsAt } from './spots'
import type { Life, Stage } from './stage'
import { anchorOf } from './stances'
import { befriend } from './talk'
import { TELLINGS } from './tellings'
import { inTurns, writeChat } from './together'
import { pastimeOf } from './visible'

export const stopOf = ({ stop }: Pick<Doing, 'stop'>): Stop | undefined => TOUR[stop ?? -1]

/** All stops, in the order that suits this newcomer. */
function tourOf({ id, tags }: Resident): Stop[] {
  const hobbies = [tags.hobbies ?? []].flat()
  const rank = ({ likes, stops }: (typeof DISTRICTS)[number]) =>
    (likes.some((hobby) => hobbies.includes(hobby)) ? 0 : 1000) + numberOf(`${id} ${stops[0]!.pastime}`)
  return tourThrough(DISTRICTS.toSorted((a, b) => rank(a) - rank(b)))
}

/** Null for whoever has seen it all, or has something else to do now. */
export function nextStop(stage: Stage, me: Resident): Intent | null {
  const { world } = stage
  const index = me.tour ?? -1
  const stop = tourOf(me)[index]
  if (stop && index >= WELCOMED.length && !hasFreeHours(me, world.time)) return null
  me.tour = stop ? index + 1 : undefined
  if (!stop) return null
  const { pastime: name, script, why, news = [] } = stop
  for (const kind of news) TELLINGS[kind](stage, me)
  const guide = index > 0 && index < GUIDE_LEAVES ? (guestOf(world, me) ?? findGuide(world, me)) : undefined
  ask(me, guide, stop.guide ?? pastimes[name].with ?? 'tagAlong', placeFor(me, name))
  me.turns[`did ${name}`] = world.time
  return { name, script, why, stop: TOUR.indexOf(stop) }
}

/** On the way through a place; the thought does not hold up the walk. */
export function lookAbout(stage: Stage, me: Resident) {
  const { tour, place, turns } = me
  const isArriving = tour === 1 && place === STREET // its first thought is still in the air
  if (!tour || isArriving) return
  const before = tourOf(me)[tour - 2]?.pastime
  const isSeen = (index: number) => `sight ${place} ${index}` in turns
  const sights = SIGHTS[place] ?? []
  const index = sights.findIndex(({ after }, index) => !isSeen(index) && (!after || after === before))
  if (!sights[index]) return
  turns[`sight ${place} ${index}`] = 1
  confide(stage, me, 'thought', sights[index].thought[stage.world.locale])
}

const CHATTED = 'chatted at'

/** The host of a guide who has yet to say its piece here; nobody is spoken to on the run. */
export function listenerOf(world: World, guide: Resident): Resident | undefined {
  const host = hostOf(world, guide)
  const doing = host?.scene === guide.scene && !isOnItsWay(world, host) ? host.doing : null
  return doing && stopOf(doing)?.chat && host?.turns[CHATTED] !== doing.stop ? host : undefined
}

const FRIENDS_AFTER = 5 // talks; to be close takes more than a day out
const ARMS_LENGTH = 48 // px; neither name covers the other

/** Where a guide goes who would be heard, but not seen, by whoever watches its host. */
function placeToTalk(world: World, guide: Resident, host: Resident): Spot | undefined {
  const map = mapOf(world, host.place)
  const [mine, theirs] = [pointAt(world, guide), pointAt(world, host)]
  return mine && theirs && !isInPicture(map, theirs, mine) ? besideOf(world, guide, theirs, ARMS_LENGTH) : undefined
}

function* joinHost(stage: Stage, guide: Resident, host: Resident): Life {
  const place = placeToTalk(stage.world, guide, host)
  if (!place) return
  yield* getUp(stage, guide)
  yield* walk(stage, guide, anchorOf(place))
}

const LISTENS_UNTIL = 'listens until'

/** Whoever is spoken to stays where it is. */
export const isListening = ({ time }: World, { turns }: Resident) => time < (turns[LISTENS_UNTIL] ?? 0)

function* withItsEar({ world }: Stage, host: Resident, life: Life): Life {
  for (const wait of life) {
    host.turns[LISTENS_UNTIL] = world.time + wait + 1
    yield wait
  }
}

export function* chat(stage: Stage, guide: Resident, host: Resident): Life {
  const [doing, seat, pastime] = [host.doing!, standsAt(guide), pastimeOf(guide)]
  host.turns[CHATTED] = doing.stop!
  yield* withItsEar(stage, host, joinHost(stage, guide, host))
  if (host.scene !== guide.scene) return
  const said = inTurns(stage.world, guide, host, stopOf(doing)!.chat!)
  writeChat(stage, host, host.story.cards[doing.card]!, guide, said)
  if ((host.friends[guide.id] ?? 0) < FRIENDS_AFTER) {
    befriend(stage, host, guide)
    befriend(stage, guide, host)
  }
  yield* withItsEar(stage, host, remark(stage, guide, said))
  if (pastime && !guide.asked && standsAt(guide) !== seat) yield* settle(stage, guide, pastime, { near: host })
}
