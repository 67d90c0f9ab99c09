/** The world copy in a real browser: /dev/world/ stays correct after restarts, lost connections and sleep. */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { serveDevPage } from '../dev/serve'
import { type City, openCity } from '../local-world/city'
import { openClient } from './client'

const folder = mkdtempSync(join(tmpdir(), 'live-world-'))
const open = () => openCity({ controls: true, file: join(folder, 'city.json') })
let city: City | null = await open()

const server = await serveDevPage('world/index.html', {
  handle: (request, response) => (city ? city.handle(request, response) : void response.writeHead(404).end()),
})
afterAll(async () => {
  await server.close()
  await city?.close()
  rmSync(folder, { recursive: true })
})

const fact = (page: Page, name: string) => page.locator(`#${name}`).innerText()

/** Returns the facts that the page shows, all read at the same moment. */
const shown = (page: Page) =>
  page.evaluate(() => {
    const [connection, backlog, clock, me, story] = ['connection', 'backlog', 'clock', 'me', 'story'].map(
      (name) => document.getElementById(name)?.textContent,
    )
    const people = [...document.querySelectorAll('tbody th')].map(({ textContent }) => textContent).sort()
    return { connection, backlog, clock, me, story, people }
  })

/** What the page must show when it is right. */
function truth(roleId: string) {
  const { clock, viewer, role_presences } = city!.controls.snapshotFor(roleId)
  return {
    connection: 'connected',
    backlog: '0',
    clock: `day ${clock.game_time.day_number}, ${clock.game_time.current_datetime}`,
    me: `${viewer.core.basic_info.name}, ${viewer.core.money}`,
    story: expect.stringMatching(`^${city!.controls.storyOf(roleId).entries.length} entries`),
    people: Object.values(role_presences)
      .map(({ name }) => name)
      .sort(),
  }
}

async function enter() {
  const client = await openClient(server.address, 'wide')
  const { page, expected } = client
  expected.push(/auth\/refresh .*401/) // nobody is signed in yet
  expected.push(/sent without a press: POST .*role\/create/) // this page creates its resident by itself
  await expect.poll(() => fact(page, 'connection')).toBe('connected')
  const roleId = await fact(page, 'resident')
  const isRight = () => expect.poll(() => shown(page)).toEqual(truth(roleId))
  await isRight()

  /** Lets the city's time pass. After each second, the page must be correct without a new snapshot. */
  async function follow(seconds: number): Promise<void> {
    const snapshots = await fact(page, 'snapshots')
    for (let left = seconds; left > 0; left -= 1) {
      city!.controls.step(1000)
      await isRight()
    }
    expect(await fact(page, 'snapshots')).toBe(snapshots)
  }
  return { ...client, isRight, follow }
}

test("live updates keep a guest's page in sync with the city", async () => {
  const { page, follow, shot } = await enter()
  const before = await shown(page)
  await follow(90)
  const after = await shown(page)
  expect(after.clock).not.toBe(before.clock)
  expect(after.story).not.toBe(before.story)
  expect(await fact(page, 'packets')).not.toMatch(/^0,/)
  await shot('live-world')
})

test('the page recovers from a restart of the city, even if requests get a 404 meanwhile', async () => {
  const { page, expected, isRight, follow } = await enter()
  expected.push(/\/api\/game\/stream\?/, /status of 404/)
  await follow(5)
  const closing = city
  city = null
  const refusal = page.waitForResponse((answer) => answer.status() === 404)
  await closing?.close()
  await refusal
  await expect.poll(() => fact(page, 'connection')).toBe('disconnected')
  city = await open()
  city.controls.step(60_000)
  await isRight()
  await follow(5)
})

test('after a lost network connection, the page catches up with the city', async () => {
  const { page, expected, isRight, follow } = await enter()
  expected.push(/ERR_INTERNET_DISCONNECTED/) // the page may request a new stream while it is offline
  await page.context().setOffline(true)
  await expect.poll(() => fact(page, 'connection')).toBe('stale')
  const clock = await fact(page, 'clock')
  city!.controls.step(180_000)
  expect(await fact(page, 'clock')).toBe(clock)
  await page.context().setOffline(false)
  await isRight()
  await follow(5)
})

/** Sends the events of a background tab, because a browser under remote control keeps every page in front. */
function tellPage(page: Page, visibilityState: DocumentVisibilityState, events: string[]) {
  return page.evaluate(
    ([value, events]) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true })
      for (const event of events) document.dispatchEvent(new Event(event))
    },
    [visibilityState, events] as const,
  )
}

/** Stops the page's scripts while the city's time goes on. */
async function sleepThrough(page: Page, ms: number): Promise<void> {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Debugger.enable')
  const halted = new Promise((resolve) => devtools.once('Debugger.paused', resolve))
  const woken = page.evaluate('debugger')
  await halted
  city!.controls.step(ms)
  await devtools.send('Debugger.resume')
  await woken
}

test('a background tab that was frozen catches up when it is visible again', async () => {
  const { page, isRight, follow } = await enter()
  await tellPage(page, 'hidden', ['visibilitychange', 'freeze'])
  await sleepThrough(page, 600_000)
  expect(await fact(page, 'connection')).toBe('stale')
  await tellPage(page, 'visible', ['resume', 'visibilitychange'])
  await isRight()
  await follow(5)
})

test('a tab that was suspended without any browser event catches up by itself', async () => {
  const { page, expected, isRight, follow } = await enter()
  expected.push(/state\/scene.* status of 409/) // the page asks for scenes that the resident has long left
  await sleepThrough(page, 600_000)
  await isRight()
  await follow(5)
})
