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
import { newResident, visitAsGuest, visitor, type Visitor } from './visitor'

const folder = mkdtempSync(join(tmpdir(), 'city-'))
const file = join(folder, 'city.json')
afterAll(() => rmSync(folder, { recursive: true }))

const START = `import('./local-world/city.ts').then(({ startCity }) =>
  startCity({ file: process.env.CITY }).then(({ origin }) => console.log(origin)))`

const read = (): Memory => JSON.parse(readFileSync(file, 'utf8'))

async function startChild() {
  const env = { ...process.env, CITY: file }
  const child = spawn(process.execPath, ['--import', 'tsx', '--eval', START], { env })
  const closed = once(child, 'close')
  const [line] = await once(child.stdout, 'data')
  return { origin: String(line).trim(), kill: () => child.kill('SIGKILL') && closed }
}

test(
  'killed at any moment, the file is whole and holds everything that was answered',
  { timeout: 120_000 },
  async () => {
    const accounts: number[] = []
    const messages: string[] = []
    let author: Visitor | null = null
    let role_id = ''
    for (let round = 0; round < Number(process.env.KILLS ?? 4); round += 1) {
      const { origin, kill } = await startChild()
      author = author ? visitor(origin, author.token, author.user) : await visitAsGuest(origin) // signed in across restarts
      const { ask } = author
      role_id ||= String((await ask('POST', '/role/create', newResident('willow_quay'))).body.role_id)
      const sendMessages = async () => {
        for (let count = 0; ; count += 1) {
          const content = `message ${count} of round ${round}`
          const { status } = await ask('POST', '/game/player/message', { role_id, content })
          if (status === 200) messages.push(content)
        }
      }
      const makeAccounts = async () => {
        for (;;) accounts.push((await visitAsGuest(origin)).user)
      }
      const players = Promise.allSettled([sendMessages(), makeAccounts(), makeAccounts()])
      await wait(Math.random() * 400)
      await kill()
      await players

      const { accounts: kept, worlds } = read()
      const thread = worlds.willow_quay!.residents[role_id]!.thread.map(({ content }) => content)
      expect(accounts.filter((id) => !(id in kept))).toEqual([])
      expect(messages.filter((content) => !thread.includes(content))).toEqual([])
    }
    expect(messages).not.toEqual([])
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

  const first = await openCity({ file, controls: true })
  const second = await openCity({ file, controls: true, log: (line) => lines.push(line) })
  second.controls.memory.worlds = {}
  await second.close()
  await first.close()
  expect(lines.join()).toContain('forgets everything')
  expect(Object.keys(read().worlds)).toHaveLength(2)
})
