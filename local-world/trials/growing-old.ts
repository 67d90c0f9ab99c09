/** Runs a city for 120 days, with a player's resident in each world. Measures its speed, its file and its memory. */
import { statSync } from 'node:fs'
import { startCity } from '../city'
import { newResident, visitAsGuest } from '../visitor'
import type { Weights } from './growth'

const file = process.argv[2]!

async function timed(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now()
  await work()
  return performance.now() - start
}

const opening = startCity({ file, past: true, controls: true })
const openMs = await timed(() => opening)
const { city, origin, close } = await opening
const weights: Weights = { openMs, pastMs: openMs + (await timed(() => city.ready)), saveMs: 0, file: {}, held: {} }

for (const world of Object.keys(city.controls.memory.worlds)) {
  await (await visitAsGuest(origin)).ask('POST', '/role/create', newResident(world))
}
for (let day = 0; day <= 120; day += 1) {
  if ([0, 75, 120].includes(day)) {
    weights.saveMs = await timed(() => visitAsGuest(origin))
    weights.file[day] = statSync(file).size
    globalThis.gc?.()
    weights.held[day] = process.memoryUsage().heapUsed
  }
  city.controls.until('07:40')
  await new Promise(setImmediate) // lets timers and connections run: simulating a day blocks the process
}
await close()
process.send?.(weights, () => process.exit())
