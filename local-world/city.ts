/** The local city: answers in the backend's place, and lives while it is open. */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { LogCard, LogEntry } from '@/game/core/story/log-records'
import type { WorldSnapshot } from '@/game/core/world/records'
import type { Faults } from './faults'
import { answer } from './http'
import { newInvite } from './invites'
import { livedInWorld } from './life/founding'
import { clock, DAY } from './life/game-time'
import { cardsOf, tellEntry } from './life/story'
import { listen } from './listen'
import type { Memory, World } from './memory'
import { openMemoryFile } from './memory-file'
import { newSecret } from './secrets'
import { worldSnapshot } from './snapshots'
import { findResident, isOperator, newNumber, openTown, type Citizen } from './town'

export interface CityOptions {
  file?: string // where the city remembers; without one it forgets when closed
  log?: (line: string) => void // codes that a mail would bring, and what happens
  operators?: string[] // e-mail addresses of who may run the city, once they have registered
  controls?: boolean // for tests: time stands still until `city.controls` moves it
}

export interface City {
  handle(request: IncomingMessage, response: ServerResponse): void // every request below /api/
  close(): Promise<void>
  controls: Controls // none unless asked for
}

/** How tests steer the city. Everything happens at once, before the call returns. */
export interface Controls {
  memory: Memory // all that the city knows; may be changed
  faults: Faults // what goes wrong next
  step(ms: number): void // so much real time passes
  until(time: string): void // the city lives on to this time of day; players get the whole world anew
  run(): void // from now on time passes by itself
  expireTokens(): void // every access token given so far
  codeFor(email: string): string // the newest that was mailed
  expireCodes(): void // every code mailed so far
  appoint(email: string): void // may run the city from the next sign-in on, registered or not
  invite(world: string): string // a code that lets somebody into a full city
  snapshotFor(role: string): WorldSnapshot // as the stream would send it now
  storyOf(role: string): { cards: LogCard[]; entries: LogEntry[] } // the whole of it
}

const TICK = 200
const SAVE_EVERY = 10_000

let founded: World[] | null = null // telling a first day takes a moment; tests open many cities

function newMemory(): Memory {
  founded ??= [livedInWorld('willow_quay', 'Willow Quay', 'en'), livedInWorld('liu_an', '柳岸', 'zh')]
  const worlds = Object.fromEntries(structuredClone(founded).map((world) => [world.id, world]))
  const nothing = { accounts: {}, sessions: {}, guests: {}, surveyRequired: false, nextNumber: 0 }
  return { version: 1, secret: newSecret(), ...nothing, worlds }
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
  const kept = await openMemoryFile(options.file, newMemory, log)
  const { memory } = kept
  const town = openTown({ memory, save: kept.save, log, failed, operators: [...(options.operators ?? [])] })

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

  function find(role: string): Citizen {
    const found = findResident(memory, role)
    if (!found) throw new Error(`Nobody is called ${role}`)
    return found
  }

  const controls: Controls = {
    memory,
    faults: town.faults,
    run,
    step(ms) {
      for (let left = ms; left > 0; left -= 1000) pass(Math.min(left, 1000))
    },
    until(time) {
      for (const { stage, days } of town.running.values()) {
        const today = Math.floor(stage.world.time / DAY) * DAY + clock(time)
        days.until(today > stage.world.time ? today : today + DAY)
        town.streams.resync(stage.world)
      }
    },
    expireTokens: () => void (town.tokenSeries += 1),
    codeFor(email) {
      const mail = mailed.findLast((line) => line.startsWith(`Mail to ${email.toLowerCase()}:`))
      if (!mail) throw new Error(`No mail went to ${email}`)
      return mail.slice(-6)
    },
    expireCodes: town.codes.expire,
    appoint(email) {
      town.operators.push(email)
      for (const account of Object.values(memory.accounts)) account.operator = isOperator(town, account.email)
    },
    invite: (world) => newInvite(memory.worlds[world]!, newNumber(memory)),
    snapshotFor(role) {
      const { world, resident } = find(role)
      return worldSnapshot(world, resident, town.streams.position(world))
    },
    storyOf(role) {
      const { story } = find(role).resident
      return { cards: cardsOf(story, story.entries), entries: story.entries.map(tellEntry) }
    },
  }

  return {
    handle: (request, response) => void answer(town, request, response).catch(console.error),
    get controls() {
      if (!options.controls) throw new Error('This city was opened without controls')
      return controls
    },
    async close() {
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
