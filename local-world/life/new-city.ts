/** Creates worlds: empty, or with their locals, the residents that have no player. */
import { homeId } from '../catalogue/places/city-plan'
import { clock, DAY } from '../ground/game-time'
import type { Stage } from '../ground/stage'
import type { Locale } from '../ground/words'
import type { World } from '../memory'
import { newBooks } from '../state/money/ledger'
import { outfitLocal } from '../state/things/first-belongings'
import { LOCALS } from '../texts/people/personas'
import { newResident } from './newcomers/moving-in'
import { startDays, type Days } from './passing-time'

/**
 * `chance` starts from the length of the name: 'Testburg' gives 8 * 7919 = 63352, and another name
 * of eight letters starts with the same value.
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

/** Creates a world with its locals, at the start of `day`. `days.until` simulates it, and sends nothing to clients. */
export function settledWorld(id: string, name: string, locale: Locale, day: number): { world: World; days: Days } {
  // Days count from 1 and time from 0, so day 1 starts at 0 and day 5 at 4 * DAY.
  const world = newWorld(id, name, locale, (day - 1) * DAY)
  const quietly: Stage = { world, tell() {}, refundInteractions() {}, unheard: true }
  for (const [persona, local] of Object.entries(LOCALS)) {
    const home = homeId(local.home)
    const me = newResident(world, { name: local.name[locale], gender: local.gender, appearance: local.look, home })
    // `newResident` puts everybody in the street with 'bedroom_01'. Locals start at home instead,
    // and those who share a home need different bedrooms in LOCALS.
    Object.assign(me, { persona, bedroom: local.bedroom ?? 'bedroom_01', place: home, scene: home })
    me.body = { action: 'idle', at: { kind: 'spawn' } }
    world.residents[me.id] = me
    outfitLocal(quietly, me)
  }
  const all = Object.values(world.residents)
  // Needs a second pass, because the ids of all locals must exist first. Each local gets an entry
  // of 2 for everybody but itself.
  for (const me of all) me.friends = Object.fromEntries(all.flatMap(({ id }) => (id === me.id ? [] : [[id, 2]])))
  // Throws errors on instead of swallowing them, so that a broken simulation doesn't pass for a
  // finished one.
  const days = startDays(quietly, (error) => {
    throw error
  })
  return { world, days }
}

/**
 * Starts at midnight on day 1 and simulates until 07:40 on day 2, so the locals already have a
 * full day behind them.
 */
export function livedInWorld(id: string, name: string, locale: Locale): World {
  const { world, days } = settledWorld(id, name, locale, 1)
  days.until(DAY + clock('07:40'))
  return world
}
