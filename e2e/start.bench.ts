/** Measures what a player downloads before the sign-in page is shown. */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright-core'
import { build } from 'vite'
import { drawPictures } from '../art/draw'
import { openCity } from '../local-world/city'
import type { Figure } from '../scripts/bench'
import { findChromium } from '../scripts/chromium'
import { serveClient } from '../scripts/client-server'

/**
 * Tested against module ids, which Vite writes with forward slashes.
 */
const ENGINE = /node_modules\/phaser\//

/** Builds the client. Returns the paths of the scripts that contain parts of the scene engine. */
async function buildInto(outDir: string): Promise<string[]> {
  // With other settings `build` may return a watcher or a list of results. Neither has `output`,
  // so the check below stops the measurement instead of reporting a wrong size.
  const built = await build({ logLevel: 'error', build: { outDir } })
  if (!('output' in built)) throw new Error('The client was not built')
  return built.output
    .filter((file) => file.type === 'chunk' && file.moduleIds.some((id) => ENGINE.test(id)))
    .map(({ fileName }) => `/${fileName}`)
}

/** Returns the paths of the code files that a real browser requests until the sign-in page has loaded. */
async function loadedBySignInPage(folder: string): Promise<string[]> {
  const city = await openCity({ controls: true })
  const server = await serveClient(city, { locale: 'en', guests: true }, folder)
  const browser = await chromium.launch({ executablePath: findChromium() })
  try {
    const page = await browser.newPage()
    const paths = new Set<string>()
    // Listens before the navigation so that the first requests count too. The set keeps a path
    // once, however often it is requested.
    page.on('request', (request) => paths.add(new URL(request.url()).pathname))
    await page.goto(server.origin)
    await page.locator('input[type=password]').waitFor()
    // The password field can appear while scripts are still arriving. Waiting for a quiet network
    // includes those as well.
    await page.waitForLoadState('networkidle')
    return [...paths].filter((path) => path.endsWith('.js'))
  } finally {
    await browser.close()
    await server.close()
    await city.close()
  }
}

export async function measure(): Promise<Figure[]> {
  await drawPictures()
  const folder = mkdtempSync(join(tmpdir(), 'client-first-load-'))
  // Each file is compressed on its own, as it would be sent, and a KB is 1000 bytes: files of
  // 90,000 and 45,500 compressed bytes give 135.5.
  const compressed = (paths: string[]) =>
    paths.reduce((bytes, path) => bytes + gzipSync(readFileSync(join(folder, path))).length, 0) / 1000
  try {
    const engine = await buildInto(folder)
    const loaded = await loadedBySignInPage(folder)
    // A script counts in full even if just one of its modules belongs to the engine. With a limit
    // of 0, a single such script on the sign-in page exceeds it.
    const ofEngine = loaded.filter((path) => engine.includes(path))
    return [
      {
        name: "JavaScript of the sign-in page's first load, gzipped",
        value: compressed(loaded),
        unit: 'KB',
        limit: 190,
      },
      { name: 'of that, scene engine', value: compressed(ofEngine), unit: 'KB', limit: 0 },
    ]
  } finally {
    // Also runs when the build or the browser fails, so no build is left in the temporary folder.
    rmSync(folder, { recursive: true, force: true })
  }
}
