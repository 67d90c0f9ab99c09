/** Lets tests steer a running city: its time, its residents, its data and its faults. */
import type { BusinessKind } from '@/app/api/business-records'
import type { LogCard, LogEntry } from '@/game/core/story/log-records'
import type { WorldSnapshot } from '@/game/core/world/records'
import { findResident, isOperator, newNumber, runningOf, type Backend } from './backend'
import { clock, DAY, REAL_DAY } from './ground/game-time'
import { newInvite } from './invites'
import { moveIn } from './life/newcomers/moving-in'
import { beginNow, refitNow, writeNow, type BeginOptions } from './life/steering'
import type { EntryKind } from './life/telling/kinds-of-entries'
import type { Memory, Weather } from './memory'
import type { Faults } from './server/faults'
import { worldSnapshot } from './server/snapshots'
import { toWire } from './server/wire'
import { enterEnergy } from './state/account/allowances'
import { allOrders, refundOrder } from './state/account/shop-orders'
import { befall, stayOf, type Trouble } from './state/body/troubles'
import { rearrange } from './state/home/rearranging'
import { post } from './state/player/messages'
import { takeOverShop } from './state/shops/takings'
import { tellHousing, tellPhone } from './state/shown/tell'
import { asLogEntry, cardsOf } from './state/story/story'
import type { PastimeName } from './texts/people/personas'

/**
 * Each control has taken effect when its call returns, but a new pastime begins only as time passes. `role` is a
 * resident's id.
 */
export interface Controls {
  memory: Memory // all that the city stores, except uploads; tests may change it
  faults: Faults // errors to inject into the next requests and stream events
  step(ms: number): void // simulates what happens in this much real time
  until(time: string): void // simulates until this time of day, then sends players a new snapshot
  run(): void // from now on time passes by itself
  weather(weather: Weather): void // sets the weather of all worlds, until it changes by itself
  /** Makes a resident ill, homeless …, and moves it to hospital or prison if needed. `none` ends all troubles. */
  befall(role: string, trouble: Trouble): void
  /** Gives a resident a shop and half a day's sales. Does nothing if the resident has a shop of this kind. */
  giveShop(role: string, kind: BusinessKind): void
  begin(role: string, pastime: PastimeName, options?: BeginOptions): void // ends the current pastime first
  write(role: string, kind: EntryKind | 'all'): void // adds a story entry of this kind, and makes its payments
  writeUntold(role: string, entries: number): void // adds story entries that the client must fetch itself
  raiseFlags(flags: string[]): void // replaces the story flags of all worlds by these
  refit(role: string, machines: string[] | null): void // sets the scene's machines, except in homes; null undoes it
  welcome(role: string): void // adds a newcomer with this resident's name and looks, but without a player
  textTo(role: string, content: string): void // sends the resident a message from its player
  rearrange(role: string, positions: Parameters<typeof rearrange>[2]): void // moves furniture without any check
  grantEnergy(role: string, energy: number): void // gives energy to the resident's player; `energy` may be negative
  refund(order: string, units: number): void // refunds part of a paid order; energy may fall below zero
  expireTokens(): void
  codeFor(email: string): string // the newest code that was mailed to this address
  expireCodes(): void
  appoint(email: string): void // makes the address an operator's; clients notice at the next sign-in or token renewal
  age(email: string, days: number): void // makes the account this many real days old
  invite(world: string): string // a code that lets somebody into a full city
  snapshotFor(role: string): WorldSnapshot // as the stream would send it now
  storyOf(role: string): { cards: LogCard[]; entries: LogEntry[] }
}

interface Levers {
  pass(ms: number): void
  run(): void
  mailed: string[]
}

export function controlsOf(backend: Backend, { pass, run, mailed }: Levers): Controls {
  const { memory } = backend

  function find(role: string) {
    const found = findResident(memory, role)
    if (!found) throw new Error(`There is no resident with the id ${role}`)
    return { ...found, ...runningOf(backend, found.world) }
  }

  return {
    memory,
    faults: backend.faults,
    run,
    step(ms) {
      for (let left = ms; left > 0; left -= 1000) pass(Math.min(left, 1000))
    },
    until(time) {
      for (const { stage, days } of backend.running.values()) {
        const today = Math.floor(stage.world.time / DAY) * DAY + clock(time)
        days.until(today > stage.world.time ? today : today + DAY)
        backend.streams.resync(stage.world)
      }
    },
    weather(weather) {
      for (const { stage } of backend.running.values()) {
        stage.world.weather = weather
        const payload = { part: 'weather', operation: 'replace', key: null, payload: { weather } } as const
        stage.tell({ kind: 'state', payload }, { everybody: true })
      }
    },
    befall(role, trouble) {
      const { stage, days, resident } = find(role)
      const before = stayOf(resident)
      befall(stage, resident, trouble)
      const stay = stayOf(resident)
      if (stay !== before) beginNow(stage, days, resident, stay ?? 'window', { there: true })
    },
    giveShop(role, kind) {
      const { stage, resident } = find(role)
      takeOverShop(stage, resident, kind)
    },
    begin(role, pastime, options = {}) {
      const { stage, days, resident } = find(role)
      beginNow(stage, days, resident, pastime, options)
    },
    write(role, kind) {
      const { stage, resident } = find(role)
      writeNow(stage, resident, kind)
    },
    writeUntold(role, entries) {
      const { stage, resident } = find(role)
      for (let left = entries; left > 0; left -= 1) writeNow({ ...stage, tell() {} }, resident, 'happening')
      stage.tell({ kind: 'log_resync', payload: null }, { resident: role })
    },
    raiseFlags(story_flags) {
      for (const { stage } of backend.running.values()) {
        stage.world.storyFlags = story_flags
        const payload = { part: 'story_flags', operation: 'replace', key: null, payload: { story_flags } } as const
        stage.tell({ kind: 'state', payload }, { everybody: true })
      }
    },
    refit(role, machines) {
      const { stage, resident } = find(role)
      refitNow(stage, resident, machines)
    },
    welcome(role) {
      const { stage, days, resident } = find(role)
      const { name, gender, appearance, tags } = resident
      moveIn(stage, days, { name, gender, appearance, tags, owner: null })
    },
    textTo(role, content) {
      const { stage, resident } = find(role)
      post(stage, resident, content, true)
      tellPhone(stage, resident)
    },
    rearrange(role, positions) {
      const { stage, resident } = find(role)
      rearrange(stage, resident, positions)
      tellHousing(stage, resident)
    },
    grantEnergy: (role, energy) => enterEnergy(memory.accounts[find(role).resident.owner!]!, 'admin_grant', energy),
    refund(id, units) {
      const { account, order } = allOrders(memory).find((found) => found.order.id === id)!
      refundOrder(account, order, units)
    },
    expireTokens: () => void (backend.tokenSeries += 1),
    codeFor(email) {
      const mail = mailed.findLast((line) => line.startsWith(`Mail to ${email.toLowerCase()}:`))
      if (!mail) throw new Error(`No mail went to ${email}`)
      return mail.slice(-6)
    },
    expireCodes: backend.codes.expire,
    appoint(email) {
      backend.operators.push(email)
      for (const account of Object.values(memory.accounts)) account.operator = isOperator(backend, account.email)
    },
    age(email, days) {
      const account = Object.values(memory.accounts).find((known) => known.email === email)!
      account.createdAt = new Date(Date.now() - days * REAL_DAY).toISOString()
    },
    invite: (world) => newInvite(memory.worlds[world]!, newNumber(memory)),
    snapshotFor(role) {
      const { world, resident } = find(role)
      return JSON.parse(toWire(worldSnapshot(world, resident, backend.streams.position(world))))
    },
    storyOf(role) {
      const { story } = find(role).resident
      return { cards: cardsOf(story, story.entries), entries: story.entries.map(asLogEntry) }
    },
  }
}
