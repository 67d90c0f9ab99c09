/** Prepares benchmarks in the browser: the client as it is shipped, a city whose time stands still, and Chromium. */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type BrowserContextOptions, chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { type Controls, openCity } from '../local-world/city'
import { findChromium } from '../scripts/chromium'
import { serveClient } from '../scripts/client-server'
import { type Arrival, moveIn } from './game-player'
import { waitForPressCover } from './wait-for-press-cover'

/** Browser arguments for drawing with WebGL without a graphics card. */
export const SOFTWARE_GPU = ['--use-gl=angle', '--use-angle=swiftshader']

export interface BenchClient {
  controls: Controls
  newcomer(options?: BrowserContextOptions): Promise<Arrival & { page: Page }> // phone size; the game isn't open yet
}

let built: Promise<string> | undefined

async function buildClient(): Promise<string> {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  process.once('exit', () => rmSync(folder, { recursive: true }))
  await build({ logLevel: 'error', build: { outDir: folder } })
  return folder
}

/** Returns the folder of the built client. `npm run bench` builds it once for all benchmarks. */
export const builtClient = async (): Promise<string> => process.env.BUILT_CLIENT ?? (await (built ??= buildClient()))

export async function withBenchClient<Result>(
  measure: (client: BenchClient) => Promise<Result>,
  browserArgs: string[] = [],
): Promise<Result> {
  const folder = await builtClient()
  const city = await openCity({ controls: true })
  const server = await serveClient(city, { locale: 'en', guests: true }, folder)
  const browser = await chromium.launch({ executablePath: findChromium(), args: browserArgs })
  async function newcomer(options?: BrowserContextOptions) {
    const page = await browser.newPage({ viewport: { width: 375, height: 812 }, ...options })
    // the benchmark runner's compiler adds calls of `__name`, also to functions that run in the page
    await page.addInitScript('window.__name = (named) => named')
    await page.addInitScript(waitForPressCover)
    return { page, ...(await moveIn(page.context(), server.origin, city.controls)) }
  }
  try {
    return await measure({ controls: city.controls, newcomer })
  } finally {
    await browser.close()
    await server.close()
    await city.close()
  }
}

export const PHONE_DELAY = 150 // ms for each round trip

/** Gives the page a phone's slow line: 1.6 Mbit/s, and a delay. Files in the browser's cache need no line. */
export async function usePhoneLine(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page)
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: PHONE_DELAY,
    downloadThroughput: 200_000, // bytes per second
    uploadThroughput: 90_000,
  })
}

/** Returns the mean of the faster half, because a busy machine distorts mostly the slower times. */
export function fasterHalf(times: number[]): number {
  const half = times.toSorted((a, b) => a - b).slice(0, Math.ceil(times.length / 2))
  return half.reduce((sum, time) => sum + time) / half.length
}
