/** npm start: serves the built client and the local city on one address. npm run dev: the same from the sources. */
import { drawPictures } from '../art/draw'
import { FIRST_FAMILIES } from '../art/families'
import { openCity } from '../local-world/city'
import { PACE } from '../local-world/ground/game-time'
import { addAssetVersions, removeAssetVersions } from './asset-versions'
import { serveClient } from './client-server'
import { BUILT, buildIfChanged } from './build-if-changed'
import { pageSettings } from './page'
import { showDrawing } from './show-drawing'
import { proxyTo } from './proxy'

const { BACKEND = '', OPERATORS = '', PORT } = process.env
const port = Number(PORT || 5173)
if (!Number.isInteger(port) || port < 1 || port > 65_535) stop(`PORT is "${PORT}", which is not a port.`)
if (BACKEND && !/^https?:\/\/[^/]/.test(BACKEND))
  stop(`BACKEND is "${BACKEND}"; it must look like https://example.org.`)

function stop(reason: string): never {
  console.error(reason)
  process.exit(1)
}

const fromSources = process.argv.includes('--sources')

await drawPictures(FIRST_FAMILIES, showDrawing)

// Opens the city before the build, so that a new city's past is simulated while the build runs.
const operators = OPERATORS.toLowerCase().match(/[^\s,]+/g) ?? []
const city = BACKEND ? null : await openCity({ file: '.city/city.json', log: console.log, operators, past: true })
if (!fromSources) {
  await buildIfChanged()
  removeAssetVersions(BUILT)
}

let drawing = true // until the remaining pictures are drawn; the game can be played meanwhile
const backend = city ?? proxyTo(BACKEND)
const settings = { ...pageSettings(), pace: city ? PACE : undefined }
const isDrawing = () => drawing
const server = fromSources
  ? await (await import('./source-server')).serveSources({ backend, settings, port, isDrawing })
  : await serveClient(backend, settings, BUILT, { port, pictures: 'public', isDrawing })
console.log(`\n  The city is open: ${server.origin}/\n`)

async function close() {
  await city?.close()
  process.exit(0)
}
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, close)

try {
  if (await drawPictures(undefined, showDrawing)) console.log(`Every picture is drawn: ${server.origin}/`)
  if (!fromSources) addAssetVersions(BUILT, 'public')
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
} finally {
  drawing = false
}
