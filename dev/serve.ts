/** Builds one of the developers' pages as the client is built, and serves it, for browser tests and benchmarks. */
import { mkdtempSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { build } from 'vite'
import type { City } from '../local-world/city'
import { serveClient } from '../scripts/client-server'

interface DevPage {
  address: string
  folder: string // holds the build; scripts and styles are in `code`
  close(): Promise<void>
}

const NO_CITY: Pick<City, 'handle'> = { handle: (_, response) => void response.writeHead(404).end() }

/** `page`: the file below dev/, such as 'gallery/index.html'. */
export async function serveDevPage(page: string, city = NO_CITY): Promise<DevPage> {
  const folder = mkdtempSync(join(tmpdir(), 'dev-page-'))
  await build({
    publicDir: false,
    logLevel: 'error',
    build: { outDir: folder, assetsDir: 'code', rollupOptions: { input: `dev/${page}` } },
  })
  symlinkSync(resolve('public/assets'), join(folder, 'assets'))
  const server = await serveClient(city, { locale: 'en', guests: true }, folder)
  return {
    address: `${server.origin}/dev/${page}`,
    folder,
    async close() {
      await server.close()
      rmSync(folder, { recursive: true })
    },
  }
}
