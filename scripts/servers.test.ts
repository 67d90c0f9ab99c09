import { randomUUID } from 'node:crypto'
import { copyFileSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { request } from 'node:http'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { brotliCompressSync } from 'node:zlib'
import { afterAll, describe, expect, onTestFinished, test, vi } from 'vitest'
import { startCity } from '../local-world/city'
import { PROTOCOL_HEADER } from '../local-world/visitor'
import { addAssetVersions } from './asset-versions'
import { serveClient } from './client-server'
import { proxyTo } from './proxy'
import { serveSources, type SourceOptions } from './source-server'

const folder = mkdtempSync(join(tmpdir(), 'servers-'))
copyFileSync('index.html', join(folder, 'index.html'))
mkdirSync(join(folder, 'assets'))
writeFileSync(join(folder, 'assets/here.json'), '{}')
writeFileSync(join(folder, 'assets/index-Ab3_x-9Z.js'), 'start()')
for (const place of ['bar', 'gym']) {
  mkdirSync(join(folder, 'assets', place))
  writeFileSync(join(folder, 'assets', place, 'layers.json'), `"${place}"`)
}

/** Writes the versions into the build's page, and returns that of each folder. */
function readVersions(): Record<string, string> {
  addAssetVersions(folder)
  const [, content = ''] = /name="asset-versions" content="(.*)"/.exec(
    readFileSync(join(folder, 'index.html'), 'utf8'),
  )!
  return Object.fromEntries(content.split(' ').map((entry) => entry.split('=')))
}
const before = readVersions()
writeFileSync(join(folder, 'assets/gym/layers.json'), '"a new gym"')
const now = readVersions()

const settings = { locale: 'zh', guests: false } as const
const backend = await startCity({ controls: true })
const fromSources = (options: Partial<SourceOptions> = {}) =>
  serveSources(
    { backend: backend.city, settings, port: 25_173, isDrawing: () => false, ...options },
    { logLevel: 'silent', cacheDir: join(folder, 'cache'), optimizeDeps: { noDiscovery: true } },
  )
const fromBuild = (options: Partial<SourceOptions> = {}) =>
  serveClient(options.backend ?? backend.city, settings, folder, options)
const [built, sources] = [await fromBuild(), await fromSources()]

afterAll(async () => {
  await Promise.all([built.close(), sources.close(), backend.close()])
  rmSync(folder, { recursive: true })
})

/** Requests the path unchanged. `fetch` would normalise it first. */
const statusOf = (origin: string, path: string, headers = {}) =>
  new Promise((resolve, reject) => {
    request(origin, { path, headers: { ...PROTOCOL_HEADER, ...headers } }, (answer) =>
      resolve(answer.resume().statusCode),
    )
      .on('error', reject)
      .end()
  })

describe.each([
  ['the build', built, '/assets/here.json'],
  ['the sources', sources, '/assets/maps/garden/interactions.json'],
])('the server of %s', (_, { origin }, file) => {
  test('answers a client route with the page and the settings of the deployment', async () => {
    const answer = await fetch(`${origin}/world/willow_quay?role_id=a.b`)
    expect(answer.headers.get('Content-Security-Policy')).toBe("frame-ancestors 'none'")
    const page = await answer.text()
    expect(page.match(/<meta name="app-locale"[^>]*>/g)).toEqual(['<meta name="app-locale" content="zh" />'])
    expect(page).toContain('name="guest-mode-enabled" content="false"')
  })

  test.each([
    [file, 200],
    ['/index.html', 200],
    ['/api/auth/me', 401],
    ['/assets/missing.png', 404],
    ['/app-bundle/manifest.json', 404],
    ['/missing.js', 404],
    ['/assets/%E0%A4%A.png', 400],
    ['/assets/..%2F..%2Fpackage.json', 400],
    ['/assets/%00.png', 400],
    ['//', 400],
  ])('answers %s with %i', async (path, status) => expect(await statusOf(origin, path)).toBe(status))
})

test("the city's data file is not served", async () => {
  const file = `.city/${randomUUID()}.json`
  mkdirSync('.city', { recursive: true })
  writeFileSync(file, '{"secret":"psst"}')
  onTestFinished(() => rmSync(file))
  for (const path of [`/${file}`, `/${file}?raw`, `/@fs${resolve(file)}`])
    expect(await (await fetch(sources.origin + path)).text(), path).not.toContain('psst')
})

test('another site cannot make the server open a file in the editor', async () => {
  expect(await statusOf(sources.origin, '/__open-in-editor')).toBe(403)
})

test.each([
  ['/assets/index-Ab3_x-9Z.js', 'public, max-age=31536000, immutable'],
  ['/assets/here.json', 'no-cache'],
  ['/worlds', 'no-cache'],
  [`/assets/bar/layers.json?v=${before.bar}`, 'public, max-age=31536000, immutable'],
  [`/assets/gym/layers.json?template=2&v=${now.gym}`, 'public, max-age=31536000, immutable'],
  [`/assets/gym/layers.json?v=${before.gym}`, 'no-cache'], // the page is older than the server
])('%s is sent compressed, with the cache header "%s", and not again while unchanged', async (path, caching) => {
  const { headers } = await fetch(built.origin + path)
  expect([headers.get('content-encoding'), headers.get('cache-control')]).toEqual(['gzip', caching])
  expect(await statusOf(built.origin, path, { 'If-None-Match': headers.get('etag') })).toBe(304)
})

test.each(['br', 'gzip'])(
  'code that the build has compressed is readable for a browser that accepts only %s',
  async (encoding) => {
    const path = 'assets/game-Ab3_x-9Z.js'
    writeFileSync(join(folder, path), 'play()')
    writeFileSync(join(folder, `${path}.br`), brotliCompressSync('play()'))
    const answer = await fetch(`${built.origin}/${path}`, { headers: { 'Accept-Encoding': encoding } })
    expect([answer.headers.get('content-encoding'), await answer.text()]).toEqual([encoding, 'play()'])
  },
)

test('a request from a foreign domain that points to this machine is refused', async () => {
  expect(await statusOf(built.origin, '/api/auth/me', { Host: 'evil.example' })).toBe(403)
})

test.each([
  ['the build', fromBuild],
  ['the sources', fromSources],
])('the server of %s answers a request for a missing picture only after all pictures are drawn', async (_, serve) => {
  const isDrawing = vi.fn(() => true)
  const server = await serve({ isDrawing })
  onTestFinished(server.close)
  expect(await statusOf(server.origin, '/assets/late.png'), 'in turns, which free the connection').toBe(307)
  isDrawing.mockClear()
  const answer = fetch(`${server.origin}/assets/late.png`)
  await vi.waitFor(() => expect(isDrawing.mock.calls.length).toBeGreaterThan(1), 20_000)
  isDrawing.mockReturnValue(false)
  expect((await answer).status).toBe(404)
})

test.each([
  ['the build', fromBuild],
  ['the sources', fromSources],
])(
  'the server of %s uses another port if its own is busy, and its backend accepts requests only from its own page',
  async (_, serve) => {
    const server = await serve({ backend: proxyTo(backend.origin), port: Number(new URL(sources.origin).port) })
    onTestFinished(server.close)
    expect(server.origin).not.toBe(sources.origin)
    const probe = async (Origin: string) =>
      (await fetch(`${server.origin}/api/auth/guest/probe`, { method: 'POST', headers: { Origin } })).status
    expect([await probe(server.origin), await probe('https://evil.example')]).toEqual([204, 403])
  },
)

test('a backend that is down results in 502 Bad Gateway', async () => {
  const server = await fromBuild({ backend: proxyTo('http://127.0.0.1:1') })
  onTestFinished(server.close)
  expect(await statusOf(server.origin, '/api/auth/me')).toBe(502)
})
