/*
 * Builds the records of residents and brings newcomers into a running city. `newResident` only
 * returns a record with neutral values and leaves it to the caller to put it into the world;
 * `settledWorld` uses it for locals too. `moveIn` does the rest for a newcomer: it adds the
 * record, outfits it, writes its first story, tells the players and finally hands it to the
 * running days. That order matters, because the later steps read what the earlier ones have
 * stored.
 */
import type { Appearance } from '@/game/core/world/records'
import { sceneOf, topology } from '../../catalogue/places/city-plan'
import { STREET } from '../../catalogue/places/places'
import type { Stage } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { freeHome } from '../../state/home/housing'
import { countNewcomer } from '../../state/people/newcomers'
import { tellStatus } from '../../state/shown/tell'
import { presence } from '../../state/shown/visible'
import { newId } from '../../state/story/story'
import { emptyHands, outfitNewcomer } from '../../state/things/first-belongings'
import { tellPlaces } from '../moving/beats'
import type { Days } from '../passing-time'
import { tellArrival } from './arrival'

interface Newcomer {
  name: string
  gender: Resident['gender']
  appearance: Appearance
  home: string
}

/**
 * Owner and tags start empty whatever the caller passes, so they must be set afterwards.
 */
export function newResident(world: World, { name, gender, appearance, home }: Newcomer): Resident {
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
    playerLeft: null,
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
    highlights: [],
    story: { head: 0, cards: {}, entries: [] },
    thread: [],
    blocked: [],
    ...emptyHands(world, appearance),
  }
}

/**
 * Adds a newcomer to a running city, with a home and first belongings. The newcomer starts in the street, as if it had
 * just got off the bus.
 */
export function moveIn(
  stage: Stage,
  days: Days,
  who: Omit<Newcomer, 'home'> & Pick<Resident, 'owner' | 'tags'>,
): Resident {
  const { world, tell } = stage
  // The free home is looked up while the newcomer isn't among the residents yet.
  const me = Object.assign(newResident(world, { ...who, home: freeHome(world) }), { owner: who.owner, tags: who.tags })
  // Taken before the newcomer is added, because `tellPlaces` needs the state from before the
  // change.
  const before = topology(world)
  world.residents[me.id] = me
  countNewcomer(world, me)
  // Must come before `tellArrival`, which describes the bag, the loan, the shares and the job.
  outfitNewcomer(stage, me)
  tellArrival(stage, me)

  tellPlaces(stage, before)
  // Goes to players who are watching the street, but not to the newcomer's own.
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
  // Comes last, so that the newcomer's days begin with its belongings and its first card in place.
  days.welcome(me)
  return me
}
