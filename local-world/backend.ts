/** The state of the running city, which the API's operations read and change. */
import { refuse } from './ground/refusal'
import type { Stage } from './ground/stage'
import { startDays, type Days } from './life/passing-time'
import type { Account, Memory, Resident, World } from './memory'
import type { Faults } from './server/faults'
import { openStreams, type Streams, type Watcher } from './server/stream'
import type { Uploads } from './server/uploads'
import { openGuesses, type Guesses } from './sign-in/guesses'
import { openCodes, type Codes } from './sign-in/mailed-codes'
import { refundInteractions } from './state/account/allowances'

export interface Backend {
  memory: Memory
  faults: Faults
  streams: Streams
  uploads: Uploads
  codes: Codes
  guesses: Guesses
  tickets: Map<string, { watcher: Watcher; until: number }> // one-time tickets, each opens one event stream
  running: Map<string, Running>
  operators: string[] // accounts with these e-mail addresses may use the operators' console
  tokenSeries: number // access tokens of an earlier series count as expired
  begin(world: World): void
  pastSimulated: Promise<void> // resolves when the simulation of a new city's past days has finished
  placeholderWorlds: Record<string, World> // shown instead of the new worlds until `pastSimulated` resolves
  save(): Promise<void>
}

export interface Running {
  stage: Stage
  days: Days
}

export interface Citizen {
  world: World
  resident: Resident
}

interface BackendOptions {
  memory: Memory
  save: () => Promise<void>
  uploads: Uploads
  log: (line: string) => void
  failed: (error: unknown) => void
  operators: string[]
}

export function openBackend({ memory, save, uploads, log, failed, operators }: BackendOptions): Backend {
  const faults: Faults = { requests: [], stream: [] }
  const streams = openStreams(faults)
  const running = new Map<string, Running>()
  const guesses = openGuesses()
  const backend: Backend = {
    memory,
    save,
    uploads,
    faults,
    streams,
    codes: openCodes(log, guesses),
    guesses,
    tickets: new Map(),
    running,
    operators,
    tokenSeries: 0,
    pastSimulated: Promise.resolve(),
    placeholderWorlds: {},
    begin(world) {
      const stage: Stage = {
        world,
        tell: (change, to) => streams.tell(world, change, to),
        get unheard() {
          return !streams.isHeard(world)
        },
        refundInteractions({ owner }, cost) {
          const account = owner !== null && memory.accounts[owner]
          if (account) refundInteractions(account, cost)
        },
      }
      running.set(world.id, { stage, days: startDays(stage, failed) })
    },
  }
  for (const world of Object.values(memory.worlds)) backend.begin(world)
  for (const account of Object.values(memory.accounts)) account.operator = isOperator(backend, account.email)
  return backend
}

export const isOperator = ({ operators }: Backend, email: string | null) => email !== null && operators.includes(email)

export function newNumber(memory: Memory): number {
  memory.nextNumber += 1
  return memory.nextNumber
}

export const worldOf = ({ memory }: Backend, id: string): World =>
  (Object.hasOwn(memory.worlds, id) ? memory.worlds[id] : undefined) ??
  refuse(404, 'This city does not exist.', '这座城市不存在。')

export function findResident({ worlds }: Memory, id: string): Citizen | undefined {
  const world = Object.values(worlds).find(({ residents }) => Object.hasOwn(residents, id))
  return world && { world, resident: world.residents[id]! }
}

export const runningOf = ({ running }: Backend, world: World): Running => running.get(world.id)!

export const residentsOf = ({ memory }: Backend, account: Account): Citizen[] =>
  Object.values(memory.worlds).flatMap((world) =>
    Object.values(world.residents).flatMap((resident) => (resident.owner === account.id ? { world, resident } : [])),
  )
