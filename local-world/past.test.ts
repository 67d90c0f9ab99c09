/*
 * Checks that game time begins on a spring Monday, and that a city with a past can be used at
 * once, closed early and opened again. The second test starts the city twice on one file: the
 * first run shows what is answered before the past exists, the second what the finished worlds
 * contain.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import type { WorldSummary } from '@/app/api/worlds'
import { startCity } from './city'
import { dayOf, gameTime } from './ground/game-time'
import { newResident, visitAsGuest } from './visitor'

test('game time starts on day 1, a Monday in spring, as the client expects', () => {
  const first = { current_datetime: '0001-01-01T00:00:00', day_number: 1, day_of_week_name: 'Monday', season: 'spring' }
  expect(gameTime(0)).toMatchObject(first)
})

test(
  'a city answers requests before its past is simulated, and finishes the simulation after a restart',
  { timeout: 120_000 },
  async () => {
    const folder = mkdtempSync(join(tmpdir(), 'city-'))
    onTestFinished(() => rmSync(folder, { recursive: true }))
    const options = { file: join(folder, 'city.json'), past: true, controls: true }
    const hasty = await startCity(options)
    const early = await visitAsGuest(hasty.origin)
    const listed = await early.ask<{ worlds: WorldSummary[] }>('GET', '/world/list')
    // Both worlds report day 30, the `OPENING_DAY`, although nothing has been simulated yet.
    expect(listed.body.worlds.map(({ game_day }) => game_day)).toEqual([30, 30])
    for (const path of ['/role/list', '/world/liu_an/info', '/role/creation-tags?world_id=liu_an&locale=zh']) {
      expect((await early.ask('GET', path)).status, path).toBe(200)
    }
    // Memory holds no world at this point, so the answers above did not come from a finished past.
    expect(hasty.city.controls.memory.worlds).toEqual({})
    await hasty.close()
    await hasty.city.ready

    const { city, origin, close } = await startCity(options)
    const { ask } = await visitAsGuest(origin)
    expect((await ask('POST', '/role/create', newResident('liu_an'))).status).toBe(200)
    const { body } = await ask<{ worlds: WorldSummary[] }>('GET', '/world/list')
    await close()
    expect(body.worlds.map(({ game_day }) => game_day)).toEqual([30, 30])
    const { ledger, census } = city.controls.memory.worlds.liu_an!
    // Day 15 to day 30, both included, makes 30 - 15 + 1 = 16 days on which money moved.
    expect(new Set(ledger.money.map(({ at }) => dayOf(at))).size).toBe(16)
    expect(census.map(({ day }) => day)).toEqual(Array.from({ length: 16 }, (_, index) => 15 + index))
  },
)
