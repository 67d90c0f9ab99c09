/** Opens the local city, which answers the client's requests instead of a real backend, and simulates residents. */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { dirname, join } from 'node:path'
import { openBackend } from './backend'
import { controlsOf, type Controls } from './controls'
import { addFirstAccounts } from './first-accounts'
import { newSecret } from './ground/secrets'
import type { Memory, World } from './memory'
import { openMemoryFile } from './memory-file'
import { FIRST_WORLDS, worldToCome, worldWithPast, youngWorlds } from './past'
import { answer } from './server/http'
import { listen } from './server/listen'
import { openUploads } from './server/uploads'

export type { Controls }

export interface CityOptions {
  file?: string // where the city is saved; without a file, closing it loses everything
  log?: (line: string) => void // gets the codes that a real backend would mail, and errors
  operators?: string[] // accounts with these e-mail addresses may use the operators' console
  past?: boolean // a new city begins on day 30, and its last 15 days were simulated; otherwise on day 2
  controls?: boolean // for tests: time stands still until `city.controls` moves it
}

export interface City {
  handle(request: IncomingMessage, response: ServerResponse): void // every request below /api/
  ready: Promise<void> // resolves once the worlds' past is simulated; most requests wait for that
  close(): Promise<void>
  controls: Controls // throws unless the city was opened with `controls: true`
}

const TICK = 200
const SAVE_EVERY = 10_000

function newMemory(founded: World[]): Memory {
  const worlds = Object.fromEntries(founded.map((world) => [world.id, world]))
  const nothing = { accounts: {}, sessions: {}, guests: {}, surveyRequired: false, nextNumber: 0 }
  const desk = { reports: [], departures: { accounts: [], residents: [] }, grants: [], failedCallbacks: [] }
  return { version: 5, secret: newSecret(), ...nothing, ...desk, worlds }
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
    log(`Error in the local city: ${error instanceof Error ? error.stack : error}`)
  }
  const kept = await openMemoryFile(options.file, () => newMemory(options.past ? [] : youngWorlds()), log)
  const { memory } = kept
  const uploads = openUploads(options.file && join(dirname(options.file), 'uploads'))
  const backend = openBackend({
    memory,
    save: kept.save,
    uploads,
    log,
    failed,
    operators: [...(options.operators ?? [])],
  })

  // Worlds that are not in the file yet: the city is new, or was stopped while it simulated their past.
  const missing = Object.keys(FIRST_WORLDS).filter((id) => options.past && !memory.worlds[id])
  const closing = new AbortController()
  async function openWorlds() {
    backend.placeholderWorlds = Object.fromEntries(missing.map((id) => [id, worldToCome(id)]))
    for (const world of await Promise.all(missing.map((id) => worldWithPast(id, closing.signal)))) {
      if (world) backend.begin((memory.worlds[world.id] = world))
      if (world?.locale === 'zh') addFirstAccounts(memory, world)
    }
  }
  const ready = (backend.pastSimulated = openWorlds()
    .finally(() => (backend.placeholderWorlds = {}))
    .catch(failed))

  const timers: NodeJS.Timeout[] = []
  const pass = (ms: number) => {
    for (const { days } of backend.running.values()) days.pass(ms)
  }
  function run() {
    let last = performance.now()
    const tick = () => {
      const now = performance.now()
      pass(Math.min(now - last, 5 * TICK)) // after the computer has slept, the city doesn't jump ahead
      last = now
    }
    timers.push(
      setInterval(tick, TICK),
      setInterval(() => void kept.save().catch(failed), SAVE_EVERY),
    )
  }
  if (!options.controls) run()

  const controls = controlsOf(backend, { pass, run, mailed })
  return {
    handle: (request, response) => void answer(backend, request, response).catch(console.error),
    ready,
    get controls() {
      if (!options.controls) throw new Error('This city was opened without controls')
      return controls
    },
    async close() {
      closing.abort()
      for (const timer of timers) clearInterval(timer)
      backend.streams.close()
      await kept.close()
    },
  }
}

/** Opens a city with its own HTTP server, which only this machine can reach. */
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
