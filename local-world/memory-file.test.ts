// @vitest-environment node
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, expect, test } from 'vitest'
import { openCity } from './city'
import type { Memory } from './memory'
import { newResident, visitAsGuest } from './visitor'

const folder = mkdtempSync(join(tmpdir(), 'city-'))
const file = join(folder, 'city.json')
afterAll(() => rmSync(folder, { recursive: true }))

const START = `import('./local-world/city.ts').then(({ startCity }) =>
  startCity({ file: process.env.CITY }).then(({ origin }) => console.log(origin)))`

const read = (): Memory => JSON.parse(readFileSync(file, 'utf8'))

test(
  'killed at any moment, the file is whole and holds everything that was answered',
  { timeout: 60_000 },
  async () => {
    const guests: number[] = []
    const messages: string[] = []
    for (let round = 0; round < Number(process.env.KILLS ?? 4); round += 1) {
      const child = spawn(process.execPath, ['--import', 'tsx', '--eval', START], {
        env: { ...process.env, CITY: file },
      })
      const closed = once(child, 'close')
      const [line] = await once(child.stdout, 'data')
      const origin = String(line).trim()
      const player = async () => {
        for (let count = 0; ; count += 1) {
          const guest = await visitAsGuest(origin)
          guests.push(guest.user)
          const { body } = await guest.ask('POST', '/role/create', newResident('willow_quay'))
          if (!body.role_id) return
          const content = `round ${round}, guest ${guest.user}, message ${count}`
          const { status } = await guest.ask('POST', '/game/player/message', { role_id: body.role_id, content })
          if (status === 200) messages.push(content)
        }
      }
      const players = [player(), player(), player()]
      await wait(100 + Math.random() * 400)
      child.kill('SIGKILL')
      await Promise.all([closed, Promise.allSettled(players)])

      const { accounts, worlds } = read()
      const kept = Object.values(worlds.willow_quay!.residents).flatMap(({ thread }) =>
        thread.map(({ content }) => content),
      )
      expect(guests.filter((id) => !(id in accounts))).toEqual([])
      expect(messages.filter((content) => !kept.includes(content))).toEqual([])
    }
    expect(messages.length).toBeGreaterThan(5)
  },
)

test('a city opened again goes on where it was, in a new epoch', async () => {
  const first = await openCity({ file, controls: true })
  first.controls.step(60_000)
  const [role] = Object.keys(first.controls.memory.worlds.willow_quay!.residents)
  const before = { story: first.controls.storyOf(role!), world: first.controls.snapshotFor(role!) }
  await first.close()
  const second = await openCity({ file, controls: true })
  const after = second.controls.snapshotFor(role!)
  expect(second.controls.storyOf(role!)).toEqual(before.story)
  expect(after.clock).toEqual(before.world.clock)
  expect(after.cursor.epoch).not.toBe(before.world.cursor.epoch)
  second.controls.step(60_000)
  await second.close()
})

test('a file of something else is put aside, and a second city leaves the first one its file', async () => {
  writeFileSync(file, 'no city at all')
  const lines: string[] = []
  const city = await openCity({ file, controls: true, log: (line) => lines.push(line) })
  await city.close()
  expect(lines.join()).toContain('put aside')
  expect(readdirSync(folder).filter((name) => name.endsWith('.old'))).toHaveLength(1)

  writeFileSync(`${file}.lock`, String(process.ppid))
  const guest = await openCity({ file, controls: true, log: (line) => lines.push(line) })
  guest.controls.memory.worlds = {}
  await guest.close()
  expect(lines.join()).toContain('forgets everything')
  expect(Object.keys(read().worlds)).toHaveLength(2)
})
