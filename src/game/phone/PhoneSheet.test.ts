/*
 * Tests the phone as a whole: the launcher, the apps in it and the loading of their data. Each
 * test opens the phone on one app with scripted answers per path, then pushes state through the
 * `tell` helpers or presses buttons. The outcome is read from the rendered text and from the list
 * of requests. The `known_version` of those requests shows whether the client held data at that
 * time. Answers can be swapped during a test, and the next request gets the new one.
 */
import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { useBulletinStore } from '@/game/core/stores/bulletin-store'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { checkedPhoneApps } from './launcher/app-list'
import { openPhone, SAMPLE_APPS, slowly, unchanged, versioned } from './testing/open-phone'

const HOUSING = '/game/phone/apps/housing'
const ORDERS = '/game/phone/delivery/orders'

/**
 * The name is `unknown` because the tests pass both a plain string and an object with one text per
 * language.
 */
const homes = (compound_name: unknown) => ({
  public_listings: [{ listing_id: 'a', compound_name, layout: '', bedrooms: 1, daily_rent: null, renovation_hours: 0 }],
  market_listings: [],
  public_count: 1,
  market_count: 0,
})

test('a config whose phone apps differ from those of this client is rejected', () => {
  expect(() => checkedPhoneApps(undefined)).toThrow('配置缺少 phone_apps')
  // The three lists have a missing app, a wrong order and duplicates. The right members in the
  // wrong order are rejected too.
  for (const apps of [SAMPLE_APPS.slice(1), [...SAMPLE_APPS].reverse(), [...SAMPLE_APPS, ...SAMPLE_APPS]])
    expect(() => checkedPhoneApps(apps)).toThrow(`phone_apps 顺序或成员不匹配: ${apps.map(({ id }) => id).join(',')}`)
})

test('the launcher shows badges for pending items, and hides apps that the resident has not discovered', async () => {
  const { ui, phone, textsOf, screenId, askedFor, tellRole, tellPhone, press } = await openPhone('singer', {
    answers: { '/world/w1/bulletins': () => ({ bulletins: [{ bulletin_id: 1 }], campaigns: [] }) },
  })
  // The phone was asked to open `singer`, which this resident has not discovered. It falls back to
  // the launcher and sends no request for that app.
  expect([ui.phoneApp, screenId(), askedFor('/game/phone/singer')]).toEqual(['home', 'surface.phone', []])
  expect(textsOf('.tile')).not.toContain('Singer')
  expect(textsOf('.px-badge')).toEqual([])

  await tellPhone({ delivery: { orders_version: 2, active_order_count: 3 } })
  expect(textsOf('[data-opens=delivery] .px-badge.tone-warn')).toEqual(['3'])

  await tellPhone({ sms: { total_unread_count: 2, latest_message_row_id: 1, player_thread_message_row_id: null } })
  await useBulletinStore().load('w1')
  const pending_relationship_requests = [{ request_id: 1, from_role_name: 'Bo', target_bond_type: 'close_friend' }]
  // A footprint of 0 is enough to discover the app: the Singer tile can be pressed below. An
  // update without the footprint sends the open app back to the launcher.
  await tellRole({ gameplay_footprints: { singer: 0 }, pending_relationship_requests })
  const badgeOf = (app: string) => phone.get(`[data-opens=${app}] .px-badge`).text()
  // The news badge is present but has no number, unlike those for messages and requests.
  expect(['comms', 'requests', 'news'].map(badgeOf)).toEqual(['2', '1', ''])
  await press('Requests')
  expect(phone.get('.px-list-item').text()).toContain('Bo')
  expect(phone.vm).toMatchObject({ navigationTitle: 'Requests', navigationIcon: '📬', navigationSubtitle: '' })
  ui.closePhoneApp()
  await wait()
  await press('Singer')
  expect(screenId()).toBe('phone.singer')
  await tellRole({})
  expect(ui.phoneApp).toBe('home')
})

test('app data survives closing the app and failed reloads; a failed load never looks like an empty list', async () => {
  const { ui, phone, answers, askedFor, textsOf, press } = await openPhone('housing', {
    answers: { [HOUSING]: slowly(refusal(400)) },
  })
  expect(phone.text()).toContain('Loading listings…')
  await wait(1000)
  expect(phone.text()).toMatch(/Homeless.*No rent.*Loading failed/)
  expect(phone.text()).not.toContain('No public rooms')
  // Figures that depend on the failed load show a dash, since a 0 would look like a real answer.
  expect(textsOf('.px-metric-tile strong')).toEqual(['—', '—', '$1,200'])

  answers[HOUSING] = versioned(homes({ zh: '柳苑', en: 'Willow Court' }))
  await press('Retry')
  // Both answers leave the listings from the earlier load in place. The refusal adds one alert
  // above them, and the unchanged answer clears it.
  for (const [answer, alerts] of [
    [refusal(400), 1],
    [unchanged, 0],
  ] as const) {
    answers[HOUSING] = answer
    ui.closePhoneApp()
    await wait()
    await press('Homes')
    expect(phone.text()).toMatch(/Willow Court.*1BR · Ready at purchase/)
    expect(textsOf('[role=alert]')).toHaveLength(alerts)
  }
  // The first load and the Retry hold no data yet, so they send no version. The two later openings
  // send `v1`, which came with the successful Retry.
  expect(askedFor(HOUSING).map((query) => query.known_version)).toEqual([undefined, undefined, 'v1', 'v1'])
})

const songs = [{ song_id: 'a', title: 'Willow Court', rarity: 'common' }]
const singer = { active: true, songs, fans: [], following: [], setlist: [], concerts: [], pending_agreements: [] }
const threads = [
  { thread_id: 1, peer_name: 'Willow Court', preview: { content: 'Hi', sent_at: '0001-01-02T08:00:00' } },
]

test.each([
  ['housing', HOUSING, versioned(homes('Willow Court'))],
  ['singer', '/game/phone/singer', versioned(singer)],
  ['comms', '/game/phone/sms/threads', () => ({ threads })],
] as const)('a failed load in the %s app is retried automatically after a reconnect', async (app, path, answer) => {
  const role = { gameplay_footprints: { singer: 1 } }
  const { game, phone, answers, snapshot } = await openPhone(app, { role, answers: { [path]: refusal(400) } })
  answers[path] = answer
  await wait(60_000)
  // The resync is not awaited, because the snapshot it needs is delivered only two lines below.
  // That snapshot repeats the role, so that the singer app stays discovered.
  void game.resyncForeground('native')
  const { viewer } = sampleSnapshot()
  await snapshot({ viewer: { ...viewer, core: { ...viewer.core, ...role } } })
  expect(phone.text()).toContain('Willow Court')
})

test('delivery orders reload only if their version changes while the app is open, or on Retry', async () => {
  const { ui, phone, answers, askedFor, tellPhone, press } = await openPhone('delivery', {
    answers: { [ORDERS]: versioned({ orders: [] }, 1) },
  })
  // Opening the app sends one request to each of the two paths.
  expect(['/game/phone/apps/delivery', '/game/phone/my-business'].flatMap(askedFor)).toHaveLength(2)
  ui.closePhoneApp()
  await wait()
  await press('Food')
  // The held orders already have the announced version, so reopening the app doesn't request them
  // again.
  expect(askedFor(ORDERS)).toHaveLength(1)

  answers[ORDERS] = refusal(400, 'No orders today')
  // Version 2 is newer than the held version 1, which triggers a load. Its failure also stops the
  // automatic repeats, so the next request comes from Retry.
  await tellPhone({ delivery: { orders_version: 2, active_order_count: 1 } })
  await press('Orders')
  expect(phone.text()).toContain('No orders today')
  expect(phone.text()).not.toContain('No delivery orders yet')

  const order = { order_id: 'o', food_name: 'Soup', delivered: true, restaurant_name: 'Bowl', cook_name: '' }
  answers[ORDERS] = versioned({ orders: [order] }, 2)
  await press('Retry')
  expect(phone.text()).toContain('From Bowl · Platform delivery')
  ui.closePhoneApp()
  await tellPhone({ delivery: { orders_version: 3, active_order_count: 0 } })
  // Version 3 arrives while the app is closed and causes no request. The three entries are the
  // first load, the refused one and the Retry; the last two still hold version 1.
  expect(askedFor(ORDERS).map((query) => query.known_version)).toEqual([undefined, '1', '1'])
})

test('delivery orders are requested again while they lag behind the version announced by the stream', async () => {
  const soup = (delivered: boolean, version: number) =>
    versioned({ orders: [{ order_id: 'o', food_name: 'Soup', delivered }] }, version)
  const { answers, askedFor, textsOf, tellPhone, press } = await openPhone('delivery', {
    answers: { [ORDERS]: soup(false, 1) },
  })
  await press('Orders')
  // The stream announces version 2, but the server still answers with version 1. The orders don't
  // count as current, so the load is repeated until the versions match.
  await tellPhone({ delivery: { orders_version: 2, active_order_count: 0 } })
  expect(textsOf('.px-list-item .px-frame-small')).toEqual(['On the way'])
  answers[ORDERS] = soup(true, 2)
  await wait(10_000)
  expect(textsOf('.px-list-item .px-frame-small')).toEqual(['Delivered'])
  // One request on opening, one on the announcement and one repeat, which brings version 2.
  expect(askedFor(ORDERS)).toHaveLength(3)
})

test('the open delivery app is updated every game hour, because restaurants open and close', async () => {
  const { ui, askedFor, tell } = await openPhone('delivery')
  const { clock } = sampleSnapshot()
  async function loadsAt(modern_time: string): Promise<number> {
    await tell('clock', { ...clock, game_time: { ...clock.game_time, modern_time } })
    return askedFor('/game/phone/apps/delivery').length
  }
  // Only the first two characters of the time are watched. At 08:59 the count is still 1, and the
  // step from `08` to `09` adds a load. Once the app is closed, a new hour adds none.
  expect([await loadsAt('08:59'), await loadsAt('09:00')]).toEqual([1, 2])
  ui.closePhoneApp()
  expect(await loadsAt('10:00')).toBe(2)
})

test('changing the language reloads the delivery app and its orders, even if their version is unchanged', async () => {
  const { askedFor } = await openPhone('delivery', { answers: { [ORDERS]: versioned({ orders: [] }, 1) } })
  setLocale('zh')
  await wait()
  expect(askedFor('/game/phone/apps/delivery')).toHaveLength(2)
  // Version 1 is held when the language changes, yet the second request leaves it out. The held
  // texts are in the old language, so an answer of "unchanged" would be of no use.
  expect(askedFor(ORDERS).map((query) => query.known_version)).toEqual([undefined, undefined])
})
