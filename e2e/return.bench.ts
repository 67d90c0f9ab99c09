/**
 * Measures how long a returning player waits, with all files in the browser's cache, for the first frame that shows the
 * resident's place and everybody in it. Compares this with a bare page that starts the engine and draws the same place,
 * and with the same visit on a phone's slow line.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type Phaser from 'phaser'
import { type BrowserContext, type BrowserContextOptions, chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import type { SceneCanvasElement } from '../dev/scene/city-view-of'
import { openCity } from '../local-world/city'
import type { Figure } from '../scripts/bench'
import { findChromium } from '../scripts/chromium'
import { serveClient } from '../scripts/client-server'
import { builtClient, fasterHalf, PHONE_DELAY, SOFTWARE_GPU, usePhoneLine } from './bench-client'
import { moveIn } from './game-player'

const FIRST_VISITS = 2 // fill the caches
const VISITS = 12
const PATIENCE = 120_000 // ms; for a busy machine

const FIRST_PLACE = 'residential_street' // of every newcomer
const BARE_PAGE = 'e2e/bare-place/index.html'

const SIZES: Record<string, { view: string; options: BrowserContextOptions }> = {
  'on a phone, in the live view': {
    view: '&surface=fishtank',
    options: { viewport: { width: 375, height: 812 } },
  },
  'on a wide screen': { view: '', options: { viewport: { width: 1440, height: 900 } } },
}

type Drawing = Phaser.Game | null | undefined // the engine, once it has everything to draw

/** Runs in the client's page. Returns the engine once the place and everybody in it are on the stage. */
function wholeScene(): Drawing {
  const view = document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView
  const scene = view?.getActiveScene()
  if (!view || !scene || view.status.value !== 'shown') return null
  const { source, registry, runtime } = view
  const residents = Object.entries(source.allRolePresences).filter(([, { scene: at }]) => at === scene.mapKey)
  const others = Object.entries(source.allActors).filter(
    ([, state]) => runtime.actorRuntime.actorMountKey(state) === scene.mapKey,
  )
  const isThere = ([id]: [string, unknown]) => registry.get(id)?.scene === scene && registry.get(id)?.sprite?.visible
  return residents.length && [...residents, ...others].every(isThere) ? scene.game : null
}

const barePlace = (): Drawing => (document.body as (HTMLElement & { game?: Phaser.Game }) | null)?.game

/** Returns the milliseconds from opening `address` to the end of the first complete frame. */
async function timeVisit(
  context: BrowserContext,
  address: string,
  findDrawing: () => Drawing,
  prepare?: (page: Page) => Promise<void>,
): Promise<number> {
  const page = await context.newPage()
  await prepare?.(page)
  // The benchmark runner's compiler adds calls of `__name` to both functions.
  await page.addInitScript(`window.__name = (named) => named; (${watchFor})(${findDrawing})`)
  await page.goto(address, { waitUntil: 'commit' })
  const shown = await page.waitForFunction(() => 'shownAt' in window && window.shownAt, null, { timeout: PATIENCE })
  const time = Number(await shown.jsonValue())
  await page.close()
  return time
}

/** Runs in the page. Notes when the first complete frame has been drawn. */
function watchFor(findDrawing: () => Drawing): void {
  const game = findDrawing()
  if (!game) return void requestAnimationFrame(() => watchFor(findDrawing))
  game.events.once('postrender', () => {
    const { gl } = game.renderer as Phaser.Renderer.WebGL.WebGLRenderer
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4)) // waits until it has been drawn
    Object.assign(window, { shownAt: performance.now() })
  })
}

/** Measures the client, the bare page, and the client on a phone's line in turns, in one browser that keeps its cache. */
async function compare(folder: string, size: keyof typeof SIZES): Promise<Figure[]> {
  const { view, options } = SIZES[size]!
  const city = await openCity({ controls: true })
  const server = await serveClient(city, { locale: 'en', guests: true }, folder)
  const profile = mkdtempSync(join(tmpdir(), 'returning-'))
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    args: SOFTWARE_GPU,
    ...options,
  })
  try {
    const { address } = await moveIn(context, server.origin, city.controls)
    const bareAddress = `${server.origin}/${BARE_PAGE}?/assets/maps/${FIRST_PLACE}/background.png`
    const [client, bare, slow]: [number[], number[], number[]] = [[], [], []]
    for (let visit = -FIRST_VISITS; visit < VISITS; visit++) {
      const times = [
        await timeVisit(context, address + view, wholeScene),
        await timeVisit(context, bareAddress, barePlace),
        await timeVisit(context, address + view, wholeScene, usePhoneLine),
      ] as const
      if (visit < 0) continue
      client.push(times[0])
      bare.push(times[1])
      slow.push(times[2])
    }
    const value = fasterHalf(client)
    const name = `coming back ${size}: from the address to the drawn scene, against a bare page that draws the place`
    const slowValue = fasterHalf(slow)
    return [
      { name, value, unit: 'ms', ratio: value / fasterHalf(bare), limit: 2 },
      { name: "the same on a phone's slow line", value: slowValue, unit: 'ms' },
      { name: 'of that, added by the line', value: (slowValue - value) / PHONE_DELAY, unit: 'round trips', limit: 3.6 },
    ]
  } finally {
    await context.close()
    await server.close()
    await city.close()
    rmSync(profile, { recursive: true, force: true })
  }
}

export async function measure(): Promise<Figure[]> {
  const folder = await builtClient()
  await build({
    logLevel: 'error',
    publicDir: false,
    build: { outDir: folder, emptyOutDir: false, rolldownOptions: { input: BARE_PAGE } },
  })
  const figures: Figure[] = []
  for (const size of Object.keys(SIZES)) figures.push(...(await compare(folder, size)))
  return figures
}
