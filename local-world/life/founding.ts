/** How cities begin, and how residents come to them. */
import type { Appearance } from '@/game/core/world/records'
import { newBooks } from '../books/ledger'
import { emptyHands, outfitLocal, outfitNewcomer } from '../books/outfitting'
import { newId } from '../books/story'
import { freeHome, homeId, sceneOf, topology } from '../catalogue/city-plan'
import { STREET } from '../catalogue/places'
import { clock, DAY } from '../ground/game-time'
import type { Stage } from '../ground/stage'
import type { Locale } from '../ground/words'
import type { Resident, World } from '../memory'
import { presence } from '../readings/visible'
import { LOCALS } from '../texts/personas'
import { tellPlaces, tellStatus } from './acts'
import { tellArrival } from './arrival'
import { startDays, type Days } from './days'

/**
 * The starting chance depends on the length of the name alone: a city called "Testburg" begins at
 * 8 × 7919 = 63352, like any other name of eight letters. The city starts without residents;
 * settledWorld and moveIn put them in.
 */
export function newWorld(id: string, name: string, locale: Locale, time = clock('07:30')): World {
  return {
    id,
    name,
    locale,
    createdAt: new Date().toISOString(),
    paused: false,
    maxRoles: 60,
    time,
    chance: name.length * 7919,
    weather: 'sunny',
    residents: {},
    invites: {},
    nextNumber: 0,
    ...newBooks(time),
  }
}

/** A world with its locals at the first midnight of that day, to be lived in before anybody looks. */
export function settledWorld(id: string, name: string, locale: Locale, day: number): { world: World; days: Days } {
  // Day 1 gives time 0, day 3 gives 2 * DAY, so days count from one here while time counts from
  // zero.
  const world = newWorld(id, name, locale, (day - 1) * DAY)
  // Nobody listens yet, so tell does nothing, and unheard lets tellPhone skip building a phone
  // state that would go nowhere.
  const quietly: Stage = { world, tell() {}, unheard: true }
  for (const [persona, local] of Object.entries(LOCALS)) {
    const home = homeId(local.home)
    const me = newResident(world, { name: local.name[locale], gender: local.gender, appearance: local.look, home })
    // newResident describes somebody fresh off the bus, so a local needs these put right: it
    // starts at home, and with its own persona it doesn't begin by unpacking.
    Object.assign(me, { persona, bedroom: local.bedroom ?? 'bedroom_01', place: home, scene: home })
    me.body = { action: 'idle', at: { kind: 'spawn' } }
    world.residents[me.id] = me
    outfitLocal(quietly, me)
  }
  const all = Object.values(world.residents)
  // A second pass, because the ids exist only once all locals are made. Among A, B and C, A gets {
  // B: 2, C: 2 }, and nobody is listed as their own friend.
  for (const me of all) me.friends = Object.fromEntries(all.flatMap(({ id }) => (id === me.id ? [] : [[id, 2]])))
  const days = startDays(quietly, (error) => {
    throw error
  })
  return { world, days }
}

/** Its first day and a night are told before anybody looks. */
export function livedInWorld(id: string, name: string, locale: Locale): World {
  const { world, days } = settledWorld(id, name, locale, 1)
  // From midnight of the first day to 07:40 on the second, which is 31 hours and 40 minutes of
  // game time.
  days.until(DAY + clock('07:40'))
  return world
}

interface Newcomer {
  name: string
  gender: Resident['gender']
  appearance: Appearance
  home: string
}

/**
 * Only builds the resident; the caller must still put it into world.residents. Without an owner
 * and with the persona of a newcomer, it stands on the street at the door from the world map.
 */
function newResident(world: World, { name, gender, appearance, home }: Newcomer): Resident {
  return {
    id: newId(world, `role_${world.id}`),
    name,
    gender,
    appearance,
    persona: 'newcomer',
    tags: {},
    owner: null,
    createdAt: new Date().toISOString(),
    seenAt: null,
    left: null,
    arrivedAt: Math.floor(world.time),
    leaving: false,
    home,
    bedroom: 'bedroom_01',
    place: STREET,
    scene: sceneOf(STREET),
    body: { action: 'idle', at: { kind: 'scene_door', scene: 'world_map' } },
    hours: { since: 0, done: [] },
    plan: null,
    walk: null,
    doing: null,
    aside: null,
    turns: {},
    marks: {},
    friends: {},
    news: 0,
    moments: [],
    story: { head: 0, cards: {}, entries: [] },
    thread: [],
    blocked: [],
    ...emptyHands(world, appearance),
  }
}

/** Somebody new steps off the bus, with two bags and the key to a flat. */
export function moveIn(
  stage: Stage,
  days: Days,
  who: Omit<Newcomer, 'home'> & Pick<Resident, 'owner' | 'tags'>,
): Resident {
  const { world, tell } = stage
  const me = Object.assign(newResident(world, { ...who, home: freeHome(world) }), { owner: who.owner, tags: who.tags })
  // Must be read before the next line adds the resident, because tellPlaces is given the places as
  // they were without it.
  const before = topology(world)
  world.residents[me.id] = me
  outfitNewcomer(stage, me)
  tellArrival(stage, me)

  tellPlaces(stage, before)
  // Goes to those who watch the scene of arrival, except the newcomer itself.
  tell(
    {
      kind: 'visual',
      payload: {
        role_intros: { [me.id]: { ...presence(me), role_id: me.id } },
        end_states: { [me.id]: { scene: me.scene, body: me.body } },
        actor_commit_states: { [me.id]: { scene: me.scene, location: { place_id: me.place } } },
      },
    },
    { scene: me.scene, except: me.id },
  )
  tellStatus(stage, me)
  // The locals need no welcome, as they are in the world before startDays runs. Somebody who joins
  // later has to be handed over.
  days.welcome(me)
  return me
}
