/*
 * Checks the phone apps of one new resident against the state of a running city. All tests share
 * that city, its clock and the resident, so time and payments carry over from one test to the
 * next. Answers come through real requests as a guest, while `world` and `me` read the city's
 * memory directly for comparison. Only the tournament test works on altered copies of the world.
 */
import { afterAll, expect, test } from 'vitest'
import type { MusicPerson, SingerAppPayload } from '@/app/api/music'
import type { DeliveryOrder, FurnitureOrder, PhoneAppPayloads, PhoneAppResponse } from '@/app/api/phone-records'
import type { StockBar } from '@/app/api/share-prices'
import { startCity } from '../../city'
import { clock, DAY, HOUR, secondOf } from '../../ground/game-time'
import { linesOf } from '../../state/money/ledger-lines'
import { tournament } from '../../state/phone/tournament'
import { newResident, visitAsGuest } from '../../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
afterAll(close)

const sam = await visitAsGuest(origin)
const role = (await sam.ask<{ role_id: string }>('POST', '/role/create', newResident('willow_quay'))).body.role_id
const world = controls.memory.worlds.willow_quay!
const me = world.residents[role]!

const ask = <Body>(path: string, query = '') => sam.ask<Body>('GET', `/game/${path}?role_id=${role}&${query}`)
/**
 * Gives the whole body, version included, while `app` below keeps only the payload.
 */
const read = async <Payload>(path: string) => (await ask<PhoneAppResponse<Payload>>(`phone/${path}`)).body
const app = async <App extends keyof PhoneAppPayloads>(name: App) =>
  (await read<PhoneAppPayloads[App]>(`apps/${name}`)).payload

test("a new resident's food order is paid once, and the furniture order goes through every status", async () => {
  const meals = () => read<{ orders: DeliveryOrder[] }>('delivery/orders')
  const phone = () => controls.snapshotFor(role).viewer.phone
  const first = await meals()
  // The phone's state carries the same version as the answer of the delivery app, so a client can
  // tell from the state alone that its list is out of date.
  expect(phone().delivery).toEqual({ orders_version: first.version, active_order_count: 1 })
  // A client that already holds this version gets 304.
  expect((await ask('phone/delivery/orders', `known_version=${first.version}`)).status).toBe(304)

  const pieces = me.household.furniture.length
  const revisions = new Map<string, number>() // order status → the phone's revision when it was first seen
  // The limit of 40 steps ends the loop if the order gets stuck; the check of the statuses then
  // fails.
  for (let step = 0; step < 40 && !revisions.has('delivered'); step++) {
    const [order] = (await read<{ furniture_orders: FurnitureOrder[] }>('shopping/orders')).payload.furniture_orders
    // Only the first sight of a status is recorded. A Map keeps the order of insertion, so its
    // keys are also the order of the statuses.
    if (!revisions.has(order!.status)) revisions.set(order!.status, phone().revision)
    controls.step(30_000)
  }
  expect([...revisions.keys()]).toEqual(['queued', 'making', 'ready', 'delivering', 'delivered'])
  // Five different revisions mean that the phone's revision changed with each new status. If one
  // change had left it alone, two statuses would share a number and the set would be smaller.
  expect(new Set(revisions.values()).size).toBe(5)
  expect(me.household.furniture).toHaveLength(pieces + 1)

  // The food arrived while the loop above waited for the furniture.
  const later = await meals()
  expect(later.payload.orders).toMatchObject([{ delivered: true }])
  expect(later.version).not.toBe(first.version)
  expect(phone().delivery).toEqual({ orders_version: later.version, active_order_count: 0 })
  // Read after all that time, so a second charge at delivery would show up here.
  expect(world.ledger.money.filter(({ who, kind }) => who === role && kind === 'delivery_purchase')).toHaveLength(1)
}, 30_000)

test("the job, housing and stock apps match the city's state", async () => {
  const posts = (await app('jobs')).listings.flatMap(({ openings }) => openings)
  const residents = Object.values(world.residents)
  expect(posts.reduce((sum, { filled }) => sum + filled, 0)).toBe(residents.filter(({ job }) => job).length)

  const flats = (await app('housing')).market_listings.map(({ listing_id }) => listing_id)
  expect(flats).toHaveLength(8)
  // A flat on offer must not be anybody's home.
  expect(residents.filter(({ home }) => flats.includes(home))).toEqual([])

  const { bars } = (await ask<{ bars: StockBar[] }>('market/bars', 'symbol=TRAM')).body
  const quote = controls.snapshotFor(role).market.quotes?.find(({ symbol }) => symbol === 'TRAM')
  // The chart's last bar and the quote in the snapshot must agree, or the app would show two
  // prices for the same share.
  expect(bars.at(-1)?.price).toBe(quote?.current_price)
})

test('a concert starts when its singer sings, and pays its fee once; then the next concert is booked', async () => {
  const show = async () => (await read<SingerAppPayload>('singer')).payload.concerts[0]!
  const booked = await show()
  // Goes from one 19:00 to the next until the concert is at most an hour away.
  while (world.time < secondOf(booked.starts_at) - HOUR) controls.until('19:00')
  controls.until('20:02')
  // The singer is busy with something else, so the concert stays reserved: its status follows what
  // the singer does, not the clock alone.
  controls.begin(role, 'read', { there: true })
  expect(await show()).toEqual({ ...booked, status: 'reserved' })
  controls.begin(role, 'sing', { there: true })
  controls.step(5000)
  expect(await show()).toEqual({ ...booked, status: 'performing' })
  controls.until('20:50')
  // The same request now returns the next booking, exactly a week after the first.
  expect(secondOf((await show()).starts_at) - secondOf(booked.starts_at)).toBe(7 * DAY)
  // An empty array drops a line from the result of `flatMap`, so this filters and maps at once.
  const fees = () => linesOf(world, me).flatMap(({ kind, amount }) => (kind === 'concert_income' ? amount : []))
  expect(fees()).toEqual([booked.fee])
  // Singing again on the same evening must not pay a second fee.
  controls.begin(role, 'sing', { there: true })
  controls.until('21:30')
  expect(fees()).toEqual([booked.fee])
})

test("the list of a singer's fans has no gaps between its pages; requests for unknown songs or stocks are refused", async () => {
  const { fans, fans_count } = (await read<SingerAppPayload>('singer')).payload
  // The list continues after the last fan that the singer app showed. Both answers hold at most 5
  // people, so the distinct ids can add up to `fans_count` only while there are no more than 10
  // fans.
  const { body } = await ask<{ people: MusicPerson[] }>('music/people', `following=false&after=${fans.at(-1)?.role_id}`)
  expect(new Set([...fans, ...body.people].map(({ role_id }) => role_id)).size).toBe(fans_count)

  const refused = [
    ask('music/songs/x'),
    ask('music/history', 'before=x'),
    ask('phone/apps/x'),
    ask('market/bars', 'symbol=x'),
  ]
  // The 422 is for a cursor that matches no row of the history; the other three name something
  // that doesn't exist.
  expect((await Promise.all(refused)).map(({ status }) => status)).toEqual([404, 422, 404, 404])
})

test('the tournament follows its weekly schedule, and winners advance to the next round', () => {
  // Noon on a day of the second week: weekday 1 gives day 8. The world is copied with another
  // time, so the shared city doesn't move.
  const on = (weekday: number, residents = world.residents) =>
    tournament({ ...world, residents, time: (7 + weekday) * DAY + clock('12:00') }, 'en')
  const phases = [0, 1, 2, 3, 4, 5, 6].map((weekday) => on(weekday).phase)
  expect(phases).toEqual(['scheduled', 'scheduled', 'scheduled', 'concluded', null, 'signup', 'signup'])
  // Without residents there is nobody to fight.
  expect(on(1, {}).phase).toBe('cancelled')

  const [first, second] = on(1).rounds
  // Winners are taken in the order of the matches, because the next round pairs them in that
  // order: the first two meet, then the following two.
  const winners = first!.matches.map((bout) => (bout.winner_side === 'first' ? bout.first_name : bout.second_name))
  expect(second!.matches.flatMap((bout) => [bout.first_name, bout.second_name])).toEqual(winners)
  expect(first!.matches.map(({ status }) => status)).toEqual(['bye', 'fought', 'fought', 'fought'])
})
