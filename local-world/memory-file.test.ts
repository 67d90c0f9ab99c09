/*
 * Checks, through whole cities, that memory outlives kills, restarts, a damaged file and a second
 * city that wants the same file. The first four tests share one file in a temporary folder, so a
 * test finds there what the one before it left; the last has its own file. Most of them open a
 * city, change it, close it so that it saves, then compare the file or a reopened city with what
 * they noted before.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, onTestFinished, test, vi } from 'vitest'
import { openCity, startCity } from './city'
import type { Memory } from './memory'
import { isBoostable } from './state/account/boost'
import { lossesAfterKills } from './trials/kills'
import { newResident, PROTOCOL_HEADER, register, visitAsGuest } from './visitor'

const folder = mkdtempSync(join(tmpdir(), 'city-'))
const file = join(folder, 'city.json')
afterAll(() => rmSync(folder, { recursive: true }))
vi.setConfig({ testTimeout: 120_000 })

const read = (): Memory => JSON.parse(readFileSync(file, 'utf8'))

test('a city process that is killed at a random moment loses no change that it has confirmed', async () => {
  expect(await lossesAfterKills(file, 3)).toEqual([])
  expect(readFileSync(file, 'utf8')).toContain('Here I am.')
})

test("the city's file contains no password and no token", async () => {
  const { city, origin, close } = await startCity({ file, controls: true })
  const { token } = await register(origin, city.controls, 'ann@example.org')
  await register(origin, city.controls, 'bob@example.org')
  await close()
  // Accounts whose password is null, such as guests, add nothing to the list.
  const hashes = Object.values(read().accounts).flatMap(({ password }) => password?.hash ?? [])
  // Two accounts with the same password must give two hashes, which a salt for each account
  // ensures.
  expect(new Set(hashes).size, 'number of different hashes for the same password').toBe(2)
  const [proof = ''] = token.split('.') // with this part and the file's secret, tokens could be forged
  for (const secret of ['correct-horse', proof]) expect(readFileSync(file, 'utf8').includes(secret)).toBe(false)
})

test('a restarted city continues where it stopped, in a new epoch', async () => {
  const first = await openCity({ file, controls: true })
  first.controls.step(60_000)
  const [role] = Object.keys(first.controls.memory.worlds.willow_quay!.residents)
  // Both values are taken before closing, as the restarted city must show the same story and
  // clock, with only the epoch changed.
  const before = { story: first.controls.storyOf(role!), world: first.controls.snapshotFor(role!) }
  await first.close()
  const second = await openCity({ file, controls: true })
  const after = second.controls.snapshotFor(role!)
  expect(second.controls.storyOf(role!)).toEqual(before.story)
  expect(after.clock).toEqual(before.world.clock)
  expect(after.cursor.epoch).not.toBe(before.world.cursor.epoch)
  second.controls.step(60_000)
  await second.close()
})

test('an invalid city file is renamed; a file in use by one city is not overwritten by another', async () => {
  // The text fails to parse, so the city renames the file to one that ends in `.old` and starts
  // with empty memory.
  writeFileSync(file, 'no city at all')
  const lines: string[] = []
  const city = await openCity({ file, controls: true, log: (line) => lines.push(line) })
  await city.close()
  expect(lines.join()).toContain('renamed to')
  expect(readdirSync(folder).filter((name) => name.endsWith('.old'))).toHaveLength(1)

  const first = await openCity({ file, controls: true })
  const second = await openCity({ file, controls: true, log: (line) => lines.push(line) })
  // The second city could not claim the file, so it has its own memory and a `save` that does
  // nothing. Emptying its worlds must leave both worlds in the file.
  second.controls.memory.worlds = {}
  await second.close()
  await first.close()
  expect(lines.join()).toContain('will not save')
  expect(Object.keys(read().worlds)).toHaveLength(2)
})

test("a newcomer's tour, energy boost, outfit suggestion and call continue after a restart, without repetition", async () => {
  const options = { file: join(folder, 'busy.json'), controls: true }
  const first = await startCity(options)
  const { ask, token } = await visitAsGuest(first.origin)
  const role_id = (await ask<{ role_id: string }>('POST', '/role/create', newResident('willow_quay'))).body.role_id
  const before = first.city.controls.memory.worlds.willow_quay!.residents[role_id]!
  // Only some activities can be boosted, so time advances in small steps until the resident is in
  // one; the lines below rely on `doing` being set.
  while (!isBoostable(before)) first.city.controls.step(1000)
  const boost = { role_id, request_id: 'a', activity_id: before.doing!.id, energy: 2 }
  const garment = before.bag.find(({ cleanliness }) => cleanliness === 100)!.id
  await ask('POST', '/shop/boost', boost)
  await ask('POST', '/game/player/outfit-suggestion', { role_id, clothing_id: garment, note: '' })
  await ask('POST', '/game/player/call', { role_id })
  await first.close()

  const { city, origin, close } = await startCity(options)
  // Registered at once, so that the city is closed even if an expectation below fails.
  onTestFinished(close)
  const me = city.controls.memory.worlds.willow_quay!.residents[role_id]!
  const headers = { ...PROTOCOL_HEADER, Authorization: `Bearer ${token}` }
  // Sends the boost again with the same `request_id`. The activity's end must still be the one
  // from before the restart, and this is compared before time moves on.
  const again = await fetch(`${origin}/api/shop/boost`, { method: 'POST', headers, body: JSON.stringify(boost) })
  expect([await again.json(), me.doing?.until]).toEqual([{ energy: 28 }, before.doing!.until])
  city.controls.step(180_000)
  expect([me.wearing.id, me.suggestions.map(({ outcome }) => outcome)]).toEqual([garment, ['accepted']])
  expect(me.reach.calls.map(({ endReason }) => endReason)).toEqual(['player_timeout'])
  // `before` belongs to the closed city, so it still holds the stop at which the tour was
  // interrupted.
  expect(me.tour).toBeGreaterThan(before.tour!)
})
