/*
 * Checks that a running city copes with trouble and tells its watchers what changed. Each test
 * takes a lived-in world, alters its stored state by hand, lets time run, and then looks at what
 * was stored or sent. The simulation gets no other hint of the alteration and has to find it in
 * the world.
 */
import { expect, test } from 'vitest'
import { RESTAURANT, STREET } from '../catalogue/places/places'
import { DAY, HOUR } from '../ground/game-time'
import type { Audience, Change } from '../ground/stage'
import { livedInWorld } from './new-city'
import { startDays } from './passing-time'
import { run, watchNewcomer } from './testing/watch'

test('a step of the simulation that keeps failing does not block the others', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const failures = new Set<string>()
  // A set of texts, so an error that recurs counts once. More than one entry means different
  // failures.
  const days = startDays({ world, tell() {}, refundInteractions() {} }, (error) => failures.add(String(error)))
  const all = Object.values(world.residents)
  Object.assign(all[0]!.orders, { food: null })
  const order = { id: 1, at: 0, item: 'tpl:food.noodle_soup', quantity: 1, place: RESTAURANT, delivered: false }
  all[1]!.orders.food.push({ ...order, paidBy: 'self' })
  Object.assign(world, { weather: 'unheard of' })
  days.until(world.time + 9 * HOUR)
  world.weather = 'stormy'
  days.until(world.time + DAY)

  expect(failures.size).toBeGreaterThan(1)
  expect(all[1]!.orders.food[0]!.delivered).toBe(true)
  expect(world.weather).not.toBe('stormy')
  // Everybody must have paid, including the resident whose orders were broken.
  const rents = world.ledger.money.filter(({ kind, at }) => kind === 'rent' && at >= DAY * 2)
  expect(new Set(rents.map(({ who }) => who))).toEqual(new Set(all.map(({ id }) => id)))
})

test('a diary contains each night only once, even if the hourly updates run two days late', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const { days, me } = watchNewcomer(world)
  const { keptUntil } = world
  // Holds the hourly updates back. Once the old value returns, two days are caught up within an
  // hour.
  world.keptUntil = Infinity
  days.until(world.time + 2 * DAY)
  world.keptUntil = keptUntil
  days.until(world.time + HOUR)
  const nights = me.diary!.map(({ day, content }) => `${day} ${content.en}`)
  // Without this, an empty diary would pass the next check.
  expect(nights.length).toBeGreaterThan(4)
  expect(nights).toEqual([...new Set(nights)])
})

test('place counts are sent when a resident moves away, and again when it is soon back', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const told: Change[] = []
  const { days } = run(world, (change) => void told.push(change))
  // Empties the list, so each call counts only what came since the previous one.
  const counts = () => told.splice(0).filter(({ kind, payload }) => kind === 'state' && payload.part === 'place_counts')
  const [somebody] = Object.values(world.residents)
  days.pass(1000)
  expect(counts()).toHaveLength(1)
  const { place } = somebody!
  Object.assign(somebody!, { place: STREET })
  // `pass` compares the counts before it simulates, so even one millisecond is enough to report
  // the move.
  days.pass(1)
  Object.assign(somebody!, { place })
  days.pass(999)
  expect(counts()).toHaveLength(2)
})

test('a resident who leaves the city takes the cat along, and visitors see it leave', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const gone: [cats: string[], from: Audience][] = []
  const { days, me } = watchNewcomer(world, ({ kind, payload }, to) => {
    // Strangers passing by also exit, but their packet contains a playback, which leaves them out.
    if (kind === 'visual' && payload.actor_exits && !payload.playback) gone.push([payload.actor_exits, to])
  })
  const cat = me.details.cats![0]!.actor_id
  me.leaving = true
  days.until(world.time + 3 * HOUR)
  expect(gone).toEqual([[[cat], { scene: me.home }]])
})
