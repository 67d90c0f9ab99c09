/** Takes a newcomer through the stops of its first half hour. */
import type { Doing, Resident, World } from '../memory'
import { pastimes } from '../texts/personas'
import { STREET } from '../texts/places'
import { GUIDE_LEAVES, SIGHTS, TOUR, type Stop } from '../texts/tour'
import { ask, findGuide, guestOf, hostOf } from './company'
import { placeFor } from './hours'
import type { Intent } from './live'
import { confide, remark } from './signs'
import type { Life, Stage } from './stage'
import { TELLINGS } from './tellings'
import { inTurns, writeChat } from './together'

export const stopOf = ({ stop }: Pick<Doing, 'stop'>): Stop | undefined => TOUR[stop ?? -1]

/** Null for whoever has seen it all. */
export function nextStop(stage: Stage, me: Resident): Intent | null {
  const { world } = stage
  const index = me.tour ?? -1
  const stop = TOUR[index]
  me.tour = stop ? index + 1 : undefined
  if (!stop) return null
  const { pastime: name, script, why, news = [] } = stop
  for (const kind of news) TELLINGS[kind](stage, me)
  const guide = index > 0 && index < GUIDE_LEAVES ? (guestOf(world, me) ?? findGuide(world, me)) : undefined
  ask(me, guide, stop.guide ?? pastimes[name].with ?? 'tagAlong', placeFor(me, name))
  me.turns[`did ${name}`] = world.time
  return { name, script, why, stop: index }
}

/** On the way through a place; the thought does not hold up the walk. */
export function lookAbout(stage: Stage, me: Resident) {
  const seen = `sights ${me.place}`
  const isArriving = me.tour === 1 && me.place === STREET // its first thought is still in the air
  const thought = me.tour && !isArriving && SIGHTS[me.place]?.[me.turns[seen] ?? 0]
  if (!thought) return
  me.turns[seen] = (me.turns[seen] ?? 0) + 1
  confide(stage, me, 'thought', thought[stage.world.locale])
}

const CHATTED = 'chatted at'

/** The host of a guide who has yet to say its piece here. */
export function listenerOf(world: World, guide: Resident): Resident | undefined {
  const host = hostOf(world, guide)
  const doing = host?.scene === guide.scene ? host.doing : null
  return doing && stopOf(doing)?.chat && host?.turns[CHATTED] !== doing.stop ? host : undefined
}

export function* chat(stage: Stage, guide: Resident, host: Resident): Life {
  const doing = host.doing!
  host.turns[CHATTED] = doing.stop!
  const said = inTurns(stage.world, guide, host, stopOf(doing)!.chat!)
  writeChat(stage, host, host.story.cards[doing.card]!, guide, said)
  yield* remark(stage, guide, said)
}
