/*
 * Tests the market and the recap against a running city, partly through requests and partly on the
 * objects in its memory. One guest with one resident serves all tests. They share the city's clock
 * too, so time that one test lets pass is gone for the next. The first tests compare answers with
 * each other, while the later ones set absences and highlights by hand and call the recap
 * directly.
 */
import { afterAll, expect, test, vi } from 'vitest'
import type { MarketSnapshot } from '@/app/api/goods-market'
import type { StallListing } from '@/app/api/phone-records'
import type { RecapData } from '@/app/api/recap'
import { startCity } from '../../city'
import { DAY, gameTime, HOUR } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { say } from '../../ground/words'
import { recap as recapOf } from '../../state/story/recap'
import { remember } from '../../state/story/story'
import { listen, newResident, visitAsGuest } from '../../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
const world = controls.memory.worlds.willow_quay!
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

const player = await visitAsGuest(origin)
const role = (await player.ask<{ role_id: string }>('POST', '/role/create', newResident(world.id))).body.role_id
/**
 * This is the resident in the city's own memory, not a copy. So the tests can read its cash and
 * set its absence without a request.
 */
const me = world.residents[role]!

const get = <Body>(path: string, query = '') => player.ask<Body>('GET', `${path}?role_id=${role}&${query}`)
const market = async () => (await get<MarketSnapshot>('/game/market')).body
const shelf = (query: string) =>
  get<{ listings: StallListing[]; next_cursor: string | null }>('/game/phone/apps/marketplace/listings', query)
const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0)

test("the listings of a market stall add up to the stall's quantity in the market overview", async () => {
  const { rows, merchants } = await market()
  for (const { merchant_id, quantity, price_multiplier } of merchants.filter(({ kind }) => kind === 'stall')) {
    const listings: StallListing[] = []
    // An empty cursor asks for the first page, and null ends the loop. The limit of 5 makes larger
    // stalls take several pages, so the sum also shows that no listing is lost or repeated between
    // them.
    for (let cursor: string | null = ''; cursor !== null;) {
      const { body } = await shelf(`stall_id=${merchant_id}&sort=newest&limit=5&cursor=${cursor}`)
      listings.push(...body.listings)
      cursor = body.next_cursor
    }
    expect(sum(listings.map((one) => one.remaining_quantity))).toBe(quantity)
    for (const { variant_key, unit_price } of listings) {
      const offer = rows
        .find(({ key }) => key === variant_key)
        ?.stall_offers.find((one) => one.stall_id === merchant_id)
      // The overview's price includes the stall's multiplier, and the listing's doesn't. The
      // tolerance leaves room for rounding to one decimal, which is off by at most 0.05, and for
      // floating-point error.
      expect(Math.abs(offer!.unit_price - unit_price * price_multiplier)).toBeLessThan(0.051)
    }
  }
  // The new resident owns listings from the start: the test hasn't put up any.
  expect((await shelf('mine=true')).body.listings).toHaveLength(3)
  // An unknown stall is an empty shelf, but a malformed value or an unknown cursor is refused.
  expect((await shelf('stall_id=gone')).body.listings).toEqual([])
  for (const bad of ['sort=size', 'limit=0', 'limit=51', 'cursor=torn']) expect((await shelf(bad)).status).toBe(422)
})

test("the supermarket's stock adds up day by day, and past prices do not change", async () => {
  const before = await market()
  // Later on the same day, the catalog must still be the one from before.
  controls.until('20:00')
  expect((await market()).catalog_updated_at).toBe(before.catalog_updated_at)
  // From 20:00, this passes two mornings, so the catalog has to change.
  for (const time of ['08:00', '20:00', '08:00']) controls.until(time)
  const after = await market()
  expect(after.catalog_updated_at).not.toBe(before.catalog_updated_at)
  for (const [index, { price_history, supermarket_history }] of after.rows.entries()) {
    // The history before had two entries. Later days may only add to them.
    expect(price_history.slice(0, 2)).toEqual(before.rows[index]!.price_history)
    for (const [at, day] of (supermarket_history ?? []).entries()) {
      const earlier = supermarket_history?.[at - 1]
      // The first day has no predecessor, and days can be missing. Neither can be checked against
      // the day before.
      if (!day || !earlier) continue
      // For example, 10 left from the day before, 5 stocked in, 3 sold and no adjustment must make
      // 12.
      expect(day.stock).toBe(earlier.stock + day.stocked_in - day.sold + day.adjusted!)
      expect(Math.min(day.stock, day.stocked_in)).toBeGreaterThanOrEqual(0)
    }
  }
})

test("the recap after an absence survives a reload, and its money delta matches the resident's cash", async () => {
  const recap = async () => (await get<RecapData>('/game/recap')).body
  const purse = me.money
  // Pretends that the player left 90 real minutes ago, at the present game time. The purse is
  // noted at the same moment, so both count from the same start.
  me.playerLeft = { at: Math.floor(world.time), on: new Date(Date.now() - 90 * 60_000).toISOString() }
  controls.until('22:00')
  const visit = await listen(origin, player, world.id, role)
  const told = await recap()
  expect(told).toMatchObject({ anchor_kind: 'since_leave', away_real_minutes: 90, money_delta: me.money - purse })
  const postcard = me.thread.at(-1)!.picture!.postcard!
  // The recap shows the postcard's text on one line, so its line break becomes a space.
  expect(told.player_replies?.latest_content).toBe(postcard.text.en.replace('\n', ' '))

  visit.stop()
  // The server notices the closed stream a little later. Without this wait, the reload could
  // connect before the player counts as gone.
  await vi.waitFor(() => expect(me.playerLeft).not.toBeNull())
  const reload = await listen(origin, player, world.id, role)
  controls.until('23:30')
  // A reload must not start a new absence. The anchor and the 90 minutes stay, and the money still
  // counts from the first leaving, while the present time moves on.
  expect(await recap()).toMatchObject({
    anchor_game_time: told.anchor_game_time,
    now_game_time: { modern_time: '23:30' },
    away_real_minutes: 90,
    money_delta: me.money - purse,
  })
  reload.stop()
})

// Each row has the absence's length, the time since its end and the expected anchor. The same two
// days still count half a day after their end, but no longer after a whole day.
test.each([
  ['two days that ended half a day ago', 2 * DAY, DAY / 2, 'since_leave'],
  ['two days that ended a day ago', 2 * DAY, DAY, 'since_birth'],
  ['four hours that ended 14 hours ago', 4 * HOUR, 14 * HOUR, 'since_birth'],
])('after an absence of %s, the recap covers the time $3', (_, away, back, anchor) => {
  const until = world.time - back
  // The absence is set on a copy, so `me` stays as it was for the following tests.
  const told = recapOf(world, { ...me, absence: { since: until - away, until, minutes: 60 } })
  expect(told).toMatchObject({ anchor_kind: anchor, now_game_time: gameTime(world.time) })
})

test('the recap of a long absence sums up important events and lists only a few routine ones', () => {
  const [at, entry] = [Math.floor(world.time), me.story.head]
  const stage = { world } as Stage
  // Replaces what the resident has lived through so far, so that the expected line holds only
  // events from this test.
  me.highlights = [{ group: 'work', text: say('Hired', ''), at, entry }]
  for (let day = 1; day <= 40; day++) {
    if (day <= 5) remember(stage, me, { group: 'relationship', series: 'meetings', text: say(`Met ${day}`, '') })
    if (day <= 3) remember(stage, me, { group: 'relationship', series: 'friendships', text: say(`Pal ${day}`, '') })
    // The text repeats every 13 days. The last five walks are from days 36 to 40, which gives 10,
    // 11, 12, 0 and 1. Events of a series are shown as one line instead, so of 40 shifts only the
    // last is left.
    remember(stage, me, { group: 'routine', text: say(`Walk ${day % 13}`, '') })
    remember(stage, me, { group: 'routine', series: 'shifts', text: say(`Shift ${day}`, '') })
  }
  me.absence = { since: at, minutes: 600 }
  const lines = recapOf(world, me).timeline.map(({ text }) => (typeof text === 'string' ? text : text.en))
  expect(lines.join('; ')).toBe(
    'Hired; Pal 3: that makes 3 new friends; Met 5, the latest of 5 new faces; Walk 10; Walk 11; Walk 12; Walk 0; Walk 1; Shift 40',
  )

  // No entry of the story has the id -1, so the recap has nothing to jump to.
  me.highlights = [{ group: 'work', text: say('Forgotten by the story', ''), at, entry: -1 }]
  expect(recapOf(world, me)).toMatchObject({ timeline: [{ log_jump: null }], player_replies: null })

  me.absence = { since: -1, minutes: 6000 }
  expect(recapOf(world, me)).toMatchObject({ anchor_kind: 'since_leave', away_real_minutes: null })
  expect(recapOf(world, { ...me, absence: undefined, arrivedAt: 0 })).toMatchObject({
    anchor_kind: 'since_birth',
    clamped: true,
  })
})
