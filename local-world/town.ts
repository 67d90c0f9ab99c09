/** The one state that every operation answers from. */
import type { Faults } from './faults'
import { startDays, type Days } from './life/days'
import type { Stage } from './life/stage'
import type { Account, Memory, Resident, World } from './memory'
import { refuse } from './refusal'
import { openCodes, type Codes } from './sign-in'
import { openStreams, type Streams } from './stream'

export interface Town {
  memory: Memory
  faults: Faults
  streams: Streams
  codes: Codes
  tickets: Map<string, Ticket>
  /**
   * By the id of the world; `begin` fills it.
   */
  running: Map<string, Running>
  operators: string[] // e-mail addresses of who may run the city
  tokenSeries: number // of access tokens; the older ones have expired
  /**
   * Meant to be called once for each world, before `stageOf` is asked for it. A second call would
   * start the days again and replace the entry.
   */
  begin(world: World): void
}

export interface Running {
  stage: Stage
  days: Days
}

export interface Ticket {
  world: World
  resident: Resident
  canOperate: boolean
  until: number
}

export interface TownOptions {
  memory: Memory
  log: (line: string) => void
  failed: (error: unknown) => void
  operators: string[]
}

export function openTown({ memory, log, failed, operators }: TownOptions): Town {
  const faults: Faults = { requests: [], stream: [] }
  const streams = openStreams(faults)
  const running = new Map<string, Running>()
  const town: Town = {
    memory,
    faults,
    streams,
    codes: openCodes(log),
    tickets: new Map(),
    running,
    operators,
    tokenSeries: 0,
    begin(world) {
      // Ties the stage to its world, so that whoever uses `tell` gives just the change and whom it
      // is for.
      const stage: Stage = { world, tell: (change, to) => streams.tell(world, change, to) }
      // `startDays` runs before the entry is in the map, so nothing it does at once can rely on
      // `stageOf` for this world.
      running.set(world.id, { stage, days: startDays(stage, failed) })
    },
  }
  for (const world of Object.values(memory.worlds)) town.begin(world)
  // The list of operators decides, not the saved flag: an account whose address was taken off the
  // list loses its rights at the next start.
  for (const account of Object.values(memory.accounts)) account.operator = isOperator(town, account.email)
  return town
}

export const isOperator = ({ operators }: Town, email: string | null) => email !== null && operators.includes(email)

/**
 * Counts up first, so `nextNumber` holds the number given out last: if it is 41, this returns 42
 * and leaves 42 behind.
 */
export function newNumber(memory: Memory): number {
  memory.nextNumber += 1
  return memory.nextNumber
}

/**
 * `Object.hasOwn` keeps an id such as `constructor` from finding something that every object
 * inherits.
 */
export const worldOf = ({ memory }: Town, id: string): World =>
  (Object.hasOwn(memory.worlds, id) ? memory.worlds[id] : undefined) ??
  refuse(404, 'This city does not exist.', '这座城市不存在。')

/** A resident that the account may at least look after; operators may look at everybody. */
export function residentOf({ memory }: Town, account: Account, id: string): { world: World; resident: Resident } {
  // The id alone doesn't tell the world, so all of them are searched.
  for (const world of Object.values(memory.worlds)) {
    const resident = Object.hasOwn(world.residents, id) ? world.residents[id] : undefined
    if (resident && (resident.owner === account.id || account.operator)) return { world, resident }
    if (resident) refuse(403, 'This resident belongs to somebody else.', '这个角色不属于你。')
  }
  return refuse(404, 'This resident is not in the city any more.', '这个角色已经不在城里了。')
}

/**
 * The `!` relies on `begin` having run for this world.
 */
export const stageOf = ({ running }: Town, world: World): Running => running.get(world.id)!

/**
 * Goes by ownership alone: unlike in `residentOf`, an operator gets no residents of others here.
 */
export const residentsOf = ({ memory }: Town, account: Account): { world: World; resident: Resident }[] =>
  Object.values(memory.worlds).flatMap((world) =>
    Object.values(world.residents).flatMap((resident) => (resident.owner === account.id ? { world, resident } : [])),
  )
