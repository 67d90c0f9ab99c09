/** The local city: answers in the backend's place, and lives while it is open. */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { dirname, join } from 'node:path'
import { controlsOf, type Controls } from './controls'
import { addFirstAccounts } from './first-accounts'
import { newSecret } from './ground/secrets'
import type { Memory, World } from './memory'
import { openMemoryFile } from './memory-file'
import { FIRST_WORLDS, worldToCome, worldWithPast, youngWorlds } from './past'
import { answer } from './server/http'
import { listen } from './server/listen'
import { openUploads } from './server/uploads'
import { openTown } from './town'

export type { Controls }

export interface CityOptions {
  file?: string // where the city remembers; without one it forgets when closed
  log?: (line: string) => void // codes that a mail would bring, and what happens
  operators?: string[] // e-mail addresses of who may run the city, once they have registered
  past?: boolean // its worlds open on day 30, with 15 days lived; else on day 2
  controls?: boolean // for tests: time stands still until `city.controls` moves it
}

export interface City {
  handle(request: IncomingMessage, response: ServerResponse): void // every request below /api/
  ready: Promise<void> // its past is lived; signing in and choosing a city are answered before, the rest waits
  close(): Promise<void>
  controls: Controls // none unless asked for
}

const TICK = 200
const SAVE_EVERY = 10_000

function newMemory(founded: World[]): Memory {
  const worlds = Object.fromEntries(founded.map((world) => [world.id, world]))
  const nothing = { accounts: {}, sessions: {}, guests: {}, surveyRequired: false, nextNumber: 0 }
  const desk = { reports: [], departures: { accounts: [], residents: [] }, grants: [], failedCallbacks: [] }
  return { version: 4, secret: newSecret(), ...nothing, ...desk, worlds }
}

export async function openCity(options: CityOptions = {}): Promise<City> {
  const mailed: string[] = []
  const log = (line: string) => {
    mailed.push(line)
    mailed.splice(0, mailed.length - 100)
    options.log?.(line)
  }
  const failed = (error: unknown) => {
    if (options.controls) throw error
    log(`The city stumbled: ${error instanceof Error ? error.stack : error}`)
  }
  const kept = await openMemoryFile(options.file, () => newMemory(options.past ? [] : youngWorlds()), log)
  const { memory } = kept
  const uploads = openUploads(options.file && join(dirname(options.file), 'uploads'))
  const town = openTown({ memory, save: kept.save, uploads, log, failed, operators: [...(options.operators ?? [])] })

  // Also those of a city that was stopped before they were done.
  const missing = Object.keys(FIRST_WORLDS).filter((id) => options.past && !memory.worlds[id])
  const closing = new AbortController()
  async function openWorlds() {
    town.worldsToCome = Object.fromEntries(missing.map((id) => [id, worldToCome(id)]))
    for (const world of await Promise.all(missing.map((id) => worldWithPast(id, closing.signal)))) {
      if (world) town.begin((memory.worlds[world.id] = world))
      if (world?.locale === 'zh') addFirstAccounts(memory, world)
    }
  }
  const ready = (town.worldsOpen = openWorlds()
    .finally(() => (town.worldsToCome = {}))
    .catch(failed))

  const timers: NodeJS.Timeout[] = []
  const pass = (ms: number) => {
    for (const { days } of town.running.values()) days.pass(ms)
  }
  function run() {
    let last = performance.now()
    const tick = () => {
      const now = performance.now()
      pass(Math.min(now - last, 5 * TICK)) // a machine that slept doesn't skip a day
      last = now
    }
    timers.push(
      setInterval(tick, TICK),
      setInterval(() => void kept.save().catch(failed), SAVE_EVERY),
    )
  }
  if (!options.controls) run()

  const controls = controlsOf(town, { pass, run, mailed })
  return {
    handle: (request, response) => void answer(town, request, response).catch(console.error),
    ready,
    get controls() {
      if (!options.controls) throw new Error('This city was opened without controls')
      return controls
    },
    async close() {
      closing.abort()
      for (const timer of timers) clearInterval(timer)
      town.streams.close()
      await kept.close()
    },
  }
}

/** A city alone on an address of this machine. */
export async function startCity({ port = 0, ...options }: CityOptions & { port?: number } = {}) {
  const city = await openCity(options)
  const server = await listen(createServer(city.handle), port)
  return {
    city,
    origin: server.origin,
    async close() {
      await city.close()
      await server.close()
    },
  }
}
