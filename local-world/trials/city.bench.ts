/** Long versions of what the tests try briefly: 100 clients for a minute, 50 kills of the city, and 120 days. */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { Figure } from '../../scripts/bench'
import { breaksIn, listen, newResident, visitAsGuest, type Listening } from '../visitor'
import { startCityProcess } from './city-process'
import { growth } from './growth'
import { lossesAfterKills } from './kills'

const KILLS = 50

/** A player who has the game open in several windows. `write` sends a message. */
async function enter(origin: string, windows: number) {
  const me = await visitAsGuest(origin)
  const { body } = await me.ask<{ role_id: string }>('POST', '/role/create', newResident('willow_quay'))
  const heard = await Promise.all(
    Array.from({ length: windows }, () => listen(origin, me, 'willow_quay', body.role_id)),
  )
  return { heard, write: () => me.ask('POST', '/game/player/message', { role_id: body.role_id, content: 'Hello?' }) }
}

/** Counts missed updates. A window whose stream was cut off counts, too: it lacks the latest clock updates. */
function lost(all: Listening[]): number {
  const newest = ({ updates }: Listening) => updates.findLast(({ kind }) => kind === 'clock')?.cursor.seq ?? 0
  const clocks = all[0]!.updates.filter(({ kind }) => kind === 'clock')
  const lately = clocks.at(-3)?.cursor.seq ?? Infinity
  return all.reduce((sum, heard) => sum + breaksIn(heard) + Number(newest(heard) < lately), 0)
}

async function crowd(file: string): Promise<Figure[]> {
  const { origin, bytesHeld, kill } = await startCityProcess(file)
  /** The least of several measurements, as saving the file takes memory for a moment. */
  async function weigh() {
    let least = Infinity
    for (let count = 0; count < 4; count += 1) least = Math.min(least, await wait(200).then(bytesHeld))
    return least
  }
  try {
    const players = await Promise.all(Array.from({ length: 10 }, () => enter(origin, 10)))
    const all = players.flatMap(({ heard }) => heard)
    await wait(10_000)
    const before = await weigh()
    for (let second = 0; second < 60; second += 1) await Promise.all([players[second % 10]!.write(), wait(1000)])
    const after = await weigh()
    const updates = all.reduce((sum, heard) => sum + heard.updates.length, 0)
    return [
      { name: 'city: heard by 100 clients', value: updates, unit: 'updates' },
      { name: 'city: lost on the way to them', value: lost(all), unit: 'updates', limit: 0 },
      { name: 'city: memory a minute later', value: after / 2 ** 20, unit: 'MB', ratio: after / before, limit: 1.1 },
    ]
  } finally {
    await kill()
  }
}

export async function measure(): Promise<Figure[]> {
  const folder = mkdtempSync(join(tmpdir(), 'city-'))
  try {
    // They can run at the same time: neither measures time, and both mostly wait.
    const [figures, losses] = await Promise.all([
      crowd(join(folder, 'crowded.json')),
      lossesAfterKills(join(folder, 'killed.json'), KILLS),
    ])
    const kills = { name: `city: lost in ${KILLS} kills`, value: losses.length, unit: 'records', limit: 0 }
    return [...figures, kills, ...(await growth(join(folder, 'old.json')))]
  } finally {
    rmSync(folder, { recursive: true })
  }
}
