/** Measures the time and memory that the world copy takes in a real browser, with updates of the local city. */
import { type Browser, chromium } from 'playwright-core'
import { serveDevPage } from '../dev/serve'
import type { Replay } from '../dev/world/replay'
import { type Controls, openCity } from '../local-world/city'
import type { Figure } from '../scripts/bench'
import { findChromium } from '../scripts/chromium'

/**
 * Only a type for the compiler: the callbacks given to `page.evaluate` run in the browser, where
 * the page itself puts `replay` on `window`.
 */
declare const replay: Replay

const HOUR = 3600 // s

/**
 * Gives each measurement its own city and server, so that neither starts with what the other left
 * behind. Both are closed even if `visit` throws.
 */
async function inNewCity<Result>(page: string, visit: (address: string, city: Controls) => Promise<Result>) {
  const city = await openCity({ controls: true })
  const server = await serveDevPage(page, city)
  try {
    // Without `await` here, `finally` would close the server and the city while the visit is still
    // running.
    return await visit(server.address, city.controls)
  } finally {
    await server.close()
    await city.close()
  }
}

const applyingUpdates = (browser: Browser) =>
  inNewCity('world/replay.html', async (address, city): Promise<Figure> => {
    const page = await browser.newPage()
    await page.goto(address)
    await page.waitForFunction(() => 'replay' in window)
    // Moves the city on by a minute at a time, and asks the page after each step whether it has
    // recorded enough.
    while (!(await page.evaluate(() => replay.isRecorded()))) city.step(60_000)
    const { applying, reading } = await page.evaluate(() => replay.compare())
    await page.close()
    const name = 'live: 5,000 mixed updates applied, against only unpacking and parsing them'
    // The ratio matters more than the time, which depends on the machine: 30 ms of applying
    // against 20 ms of reading gives 1.5.
    return { name, value: applying, unit: 'ms', ratio: applying / reading, limit: 2 }
  })

const memoryOverAnHour = (browser: Browser) =>
  inNewCity('world/index.html', async (address, city): Promise<Figure> => {
    const page = await browser.newPage()
    const devtools = await page.context().newCDPSession(page)
    await page.goto(address)
    await page.locator('#connection', { hasText: 'connected' }).waitFor()

    /** MB that the page holds after this many seconds have passed in the city. */
    async function heapAfter(seconds: number): Promise<number> {
      for (let second = 0; second < seconds; second += 1) {
        city.step(1000)
        // waits until the page has caught up
        await page.evaluate(() => fetch('/nothing.txt').then(({ status }) => status))
      }
      await devtools.send('HeapProfiler.collectGarbage')
      return (await devtools.send('Runtime.getHeapUsage')).usedSize / 2 ** 20
    }
    // Both hours pass in the same page and city, so the second figure includes whatever the first
    // hour left: 40 MB, then 42 MB, gives 1.05.
    const before = await heapAfter(HOUR) // at first, compiled code makes the memory grow, too
    const after = await heapAfter(HOUR)
    const name = "live: memory after an hour of the city's stream, against before it"
    return { name, value: after, unit: 'MB', ratio: after / before, limit: 1.1 }
  })

export async function measure(): Promise<Figure[]> {
  const browser = await chromium.launch({ executablePath: findChromium() })
  try {
    // One after the other, so that they don't compete for the processor.
    return [await applyingUpdates(browser), await memoryOverAnHour(browser)]
  } finally {
    await browser.close()
  }
}
