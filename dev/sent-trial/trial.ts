/**
 * Runs the client's sending modules against the local city, while requests are lost, late, refused or sent twice, and
 * the player waits, goes on, presses again, comes back, or signs out for somebody else. Checks that each request
 * belongs to a press, and that the player was told what the city did.
 */
import { expect, vi } from 'vitest'
import { openInProcessCity } from '../fault-trial/in-process-city'
import { createChance } from '../fault-trial/seeded-chance'
import { carryOutWish } from './carry-out-wish'
import { MISHAPS, openFaultyNetwork, READ_CONDITIONS } from './faulty-network'
import { createSetup } from './setup'
import { SITUATIONS } from './situations'
import { openBrowser } from './tabs'
import { WISHES } from './wishes'
import { WISHES_PER_SEED } from './wishes-per-seed'

/** `only`: the name of the one wish to try. */
export async function runSentTrial(seed: number, only?: string): Promise<void> {
  vi.useFakeTimers({ now: new Date('2030-04-02T08:00:00Z') })
  const chance = createChance(seed)
  vi.spyOn(Math, 'random').mockImplementation(createChance(-seed).roll)
  const city = await openInProcessCity(`sent ${seed}`)
  const network = openFaultyNetwork(city)
  vi.stubGlobal('fetch', network.fetch)
  const browser = openBrowser()
  const setup = await createSetup(city, network)
  const wishes = Object.keys(WISHES).filter((name) => WISHES[name])
  const countOnce = wishes.filter((name) => WISHES[name]?.keepsId)
  // Wishes with a request id are tried twice as often, because most of them are about money.
  const names = chance.deal(only ? [only] : [...wishes, ...countOnce])
  const mishaps = chance.deal(MISHAPS)
  const situations = chance.deal(Object.keys(SITUATIONS))
  const readConditions = chance.deal(READ_CONDITIONS)
  const defects: string[] = []
  try {
    for (let count = 1; count <= WISHES_PER_SEED; count += 1) {
      const name = names.next().value
      const situation = countOnce.includes(name) && chance.toss() ? 'presses again' : situations.next().value
      const trial = { name, mishap: mishaps.next().value, situation, readCondition: readConditions.next().value }
      const course: string[] = Object.values(trial)
      const found = await carryOutWish({ network, browser, setup, chance, course, ...trial })
      if (found.length) defects.push(`Wish ${count}, ${found.join('; ')}: ${course.join(', ')}`)
    }
  } finally {
    await city.close()
  }
  expect(defects, `seed ${seed}`).toEqual([])
}
