/** How cities begin, and how residents come to them. */
import type { Appearance } from '@/game/core/world/records'
import type { Resident, World } from '../memory'
import { LOCALS } from '../texts/personas'
import { fill, say, type Locale } from '../words'
import { startDays, type Days } from './days'
import { clock, DAY } from './game-time'
import { homeId, sceneOf, STREET, topology } from './places'
import { FIRST_MONEY } from './purse'
import type { Stage } from './stage'
import { newId, openCard, remember, write } from './story'
import { presence, tellPlaces, tellStatus } from './visible'

export function newWorld(id: string, name: string, locale: Locale): World {
  return {
    id,
    name,
    locale,
    createdAt: new Date().toISOString(),
    paused: false,
    maxRoles: 24,
    time: clock('07:30'),
    chance: name.length * 7919,
    weather: 'sunny',
    residents: {},
    invites: {},
    nextNumber: 0,
  }
}

/** A city that people have lived in for a while: its first day and a night are told before anybody looks. */
export function livedInWorld(id: string, name: string, locale: Locale): World {
  const world = newWorld(id, name, locale)
  for (const [persona, local] of Object.entries(LOCALS)) {
    const home = homeId(local.home)
    const me = newResident(world, { name: local.name[locale], gender: local.gender, appearance: local.look, home })
    Object.assign(me, { persona, bedroom: local.bedroom ?? 'bedroom_01', place: home, scene: home })
    me.body = { action: 'idle', at: { kind: 'spawn' } }
    me.money = 400 + local.home * 60
    world.residents[me.id] = me
  }
  const all = Object.values(world.residents)
  for (const me of all) me.friends = Object.fromEntries(all.flatMap(({ id }) => (id === me.id ? [] : [[id, 2]])))
  world.time = 0
  const quietly: Stage = { world, tell() {} }
  startDays(quietly, (error) => {
    throw error
  }).until(DAY + clock('07:40'))
  return world
}

interface Newcomer {
  name: string
  gender: Resident['gender']
  appearance: Appearance
  home: string
}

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
    friends: {},
    news: 0,
    money: FIRST_MONEY,
    moments: [],
    story: { head: 0, cards: {}, entries: [] },
    thread: [],
    blocked: [],
  }
}

/** Somebody new steps off the bus, with two bags and the key to a flat. */
export function moveIn(
  stage: Stage,
  days: Days,
  who: Omit<Newcomer, 'home'> & Pick<Resident, 'owner' | 'tags'>,
): Resident {
  const { world, tell } = stage
  const homes = new Set(Object.values(world.residents).map(({ home }) => home))
  let home = 0
  while (homes.has(homeId(home))) home += 1
  const me = Object.assign(newResident(world, { ...who, home: homeId(home) }), { owner: who.owner, tags: who.tags })
  const before = topology(world)
  world.residents[me.id] = me

  const title = fill(say('Arriving in {city}', '来到{city}'), { city: world.name })
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  const reason = say(
    'Two bags, one key, and a street I only know from a map.',
    '两个包，一把钥匙，一条只在地图上见过的街。',
  )
  write(stage, me, card, { decision: { reason: reason[world.locale], mood: say('excited', '激动')[world.locale] } })
  write(stage, me, card, {
    phase: { kind: 'event', name: title },
    phaseId: newId(world, 'phase'),
    items: [
      {
        record_type: 'event_output',
        content: fill(
          say(
            '{name} steps off the bus on Willow Street. It smells of bread here.',
            '{name}在柳树街下了车，空气里有面包香。',
          ),
          { name: me.name },
        ),
      },
    ],
  })
  remember(stage, me, {
    group: 'housing',
    text: say('Moved into a flat in Willow Court', '搬进了柳苑的一间公寓'),
  })

  tellPlaces(stage, before)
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
  days.welcome(me)
  return me
}
