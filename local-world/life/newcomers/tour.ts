/** A newcomer's tour of the city: the order of its stops, who guides it, and what they say. */
import { mapOf } from '../../catalogue/places/city-plan'
import { STREET } from '../../catalogue/places/places'
import { numberOf } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import type { Spot } from '../../ground/maps'
import { byNature, type Life, type Stage } from '../../ground/stage'
import { anchorOf } from '../../ground/stances'
import type { Doing, Resident, World } from '../../memory'
import { FRIENDS_AFTER, penFriendOf } from '../../state/people/friends'
import { inItsTurn } from '../../state/people/newcomers'
import { pastimeOf } from '../../state/shown/visible'
import {
  COMPANY_WANTED,
  DISTRICTS,
  DISTRICTS_ON_FIRST_DAY,
  GREETERS,
  GUIDE_LEAVES,
  SIGHTS,
  TOUR,
  tourThrough,
  WELCOMED,
  type Stop,
} from '../../texts/newcomers/tour'
import { pastimes } from '../../texts/people/personas'
import { hasFreeHours, placeFor } from '../day/hours'
import { confide, remark } from '../moving/bubbles'
import { getUp, isOnItsWay, takeSpot, walk } from '../moving/moves'
import { isInPicture } from '../moving/paths'
import { besideOf, pointAt, standsAt } from '../moving/spots'
import type { Intent } from '../resident-life'
import { ENTRY_WRITERS } from '../telling/kinds-of-entries'
import { ask, companionOf, findGuide, hostOf } from '../together/company'
import { inTurns, writeChat } from '../together/shared-events'
import { befriend } from '../together/talk'

/** The tour's stop that an activity belongs to. No pastime occurs twice in a tour, so the name is enough to find it. */
export const stopOf = ({ onTour, pastime }: Pick<Doing, 'onTour' | 'pastime'>): Stop | undefined =>
  onTour === undefined ? undefined : TOUR.find((one) => one.pastime === pastime)

/**
 * Sorts the districts for a newcomer's tour. The first district depends on how many newcomers came before, so that
 * tours differ. Then come the districts that suit the newcomer's hobbies, and then the others.
 */
function districtsFor(me: Resident): typeof DISTRICTS {
  const { id, tags } = me
  const hobbies = [tags.hobbies ?? []].flat()
  const rank = ({ likes, stops }: (typeof DISTRICTS)[number]) =>
    (likes.some((hobby) => hobbies.includes(hobby)) ? 0 : 1000) + numberOf(`${id} ${stops[0]!.pastime}`)
  const districts = DISTRICTS.toSorted((a, b) => rank(a) - rank(b))
  const first = inItsTurn(me, [...new Set([districts[0]!, ...DISTRICTS])])
  return [...new Set([first, ...districts])]
}

const tourOf = (me: Resident): Stop[] => tourThrough(districtsFor(me))

/** The index of the first stop after the given number of districts. */
const stopAfter = (me: Resident, districts = DISTRICTS.length) =>
  districtsFor(me)
    .slice(0, districts)
    .reduce((sum, { stops }) => sum + stops.length, WELCOMED.length)

const isEnoughForToday = (me: Resident, { time }: World, index: number) =>
  dayOf(time) === dayOf(me.arrivedAt) &&
  index >= stopAfter(me, DISTRICTS_ON_FIRST_DAY[String(me.tags.temperament)]) &&
  index < TOUR.length

/** The neighbour who comes to a newcomer's first tea, and who also guides the tour if nobody else does. */
export function greeterFor(world: World, me: Resident): Resident | undefined {
  const [hobby = ''] = [me.tags.hobbies ?? []].flat()
  const friend = penFriendOf(world, me)?.persona // not preferred as greeter: the two already know each other
  return findGuide(
    world,
    me,
    GREETERS[hobby]?.filter((name) => name !== friend),
  )
}

/** The guide for a stop. A new district may bring another guide. Quiet and aloof newcomers soon go without one. */
function guideFor(world: World, me: Resident, index: number, stop: Stop): Resident | undefined {
  const isWanted = index < stopAfter(me, COMPANY_WANTED[String(me.tags.social)])
  if (index === 0 || index >= GUIDE_LEAVES || !isWanted) return undefined
  const present = companionOf(world, me)
  const district = DISTRICTS.find(({ stops }) => stops[0] === stop)
  const friend = penFriendOf(world, me)
  const unmet = friend && !me.friends[friend.id] ? [friend.persona] : []
  if (district) return findGuide(world, me, [...unmet, ...district.guides], present)
  return present ?? greeterFor(world, me)
}

/** Prepares the tour's next stop, and invites the guide. Null if the tour is over, or has to wait. */
export function nextStop(stage: Stage, me: Resident): Intent | null {
  const { world } = stage
  const index = me.tour ?? -1
  const stop = tourOf(me)[index]
  if (stop && index >= WELCOMED.length && !hasFreeHours(me, world.time)) return null
  if (stop && isEnoughForToday(me, world, index)) return null
  me.tour = stop ? index + 1 : undefined
  if (!stop) return null
  const { pastime: name, script, why, news = [] } = stop
  for (const kind of news) ENTRY_WRITERS[kind](stage, me)
  const guide = guideFor(world, me, index, stop)
  ask(me, guide, stop.guide ?? pastimes[name].with ?? 'tagAlong', placeFor(me, name))
  me.marks[`did ${name}`] = world.time
  return { name, script, why, onTour: true }
}

/** Shows a newcomer's thought about the place that it is walking through, without stopping the walk. */
export function lookAbout(stage: Stage, me: Resident) {
  const { marks, place, tour } = me
  const isArriving = tour === 1 && place === STREET // the bubble with the newcomer's first thought is still shown
  if (!tour || isArriving) return
  const before = tourOf(me)[tour - 2]?.pastime
  const isSeen = (index: number) => `sight ${place} ${index}` in marks
  const sights = SIGHTS[place] ?? []
  const index = sights.findIndex(({ after }, index) => !isSeen(index) && (!after || after === before))
  if (!sights[index]) return
  marks[`sight ${place} ${index}`] = 1
  confide(stage, me, 'thought', sights[index].thought[stage.world.locale])
}

const CHATTED = 'chatted at'

/** Returns the newcomer that the guide accompanies, if the guide still has to talk to it at the current stop. */
export function listenerOf(world: World, guide: Resident): Resident | undefined {
  const host = hostOf(world, guide)
  const doing = host?.scene === guide.scene && !isOnItsWay(world, host) ? host.doing : null
  return doing && stopOf(doing)?.chats && host?.marks[CHATTED] !== doing.since ? host : undefined
}

const ARMS_LENGTH = 48 // px; at this distance, short name labels hardly overlap

/** A place beside the newcomer. Undefined if the guide is already so near that a phone's screen shows both. */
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

/** Whether a newcomer's guide is talking to it, or is coming closer to talk. Meanwhile, the newcomer waits. */
export const isListening = ({ time }: World, { marks }: Resident) => time < (marks[LISTENS_UNTIL] ?? 0)

function* withItsEar({ world }: Stage, host: Resident, life: Life): Life {
  for (const wait of life) {
    host.marks[LISTENS_UNTIL] = world.time + wait + 1
    yield wait
  }
}

export function* chatAsGuide(stage: Stage, guide: Resident, host: Resident): Life {
  const [doing, seat, pastime] = [host.doing!, standsAt(guide), pastimeOf(guide)]
  host.marks[CHATTED] = doing.since
  yield* withItsEar(stage, host, joinHost(stage, guide, host))
  if (host.scene !== guide.scene) return
  const said = inTurns(stage.world, guide, host, byNature(host, doing.pastime, stopOf(doing)!.chats!))
  writeChat(stage, host, host.story.cards[doing.card]!, guide, said)
  if ((host.friends[guide.id] ?? 0) < FRIENDS_AFTER) {
    // Talks on a tour make friends, but not close ones.
    befriend(stage, host, guide)
    befriend(stage, guide, host)
  }
  yield* withItsEar(stage, host, remark(stage, guide, said))
  if (pastime && !guide.askedByHost && standsAt(guide) !== seat) yield* takeSpot(stage, guide, pastime, { near: host })
}
