/** Delivers the built client as its real server does, with a city behind it. The browser tests and benchmarks use it. */
import { createReadStream, existsSync, readFileSync, statSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { extname, join, normalize } from 'node:path'
import type { City } from '../local-world/city'
import { writePage, type PageSettings } from './page'

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
}

export interface ClientServer {
  origin: string
  settings: PageSettings // may be changed between two loads of the page
  close(): Promise<void>
}

export async function serveClient(city: City, settings: PageSettings, folder = 'dist'): Promise<ClientServer> {
  const server = createServer((request, response) => {
    const url = new URL(request.url ?? '/', 'http://client')
    if (url.pathname.startsWith('/api/')) return city.handle(request, response)
    const path = normalize(decodeURIComponent(url.pathname))
    const file = join(folder, path)
    if (extname(path) && path !== '/index.html') {
      if (!existsSync(file) || !statSync(file).isFile()) return void response.writeHead(404).end()
      response.writeHead(200, { 'Content-Type': TYPES[extname(path)] ?? 'application/octet-stream' })
      return void createReadStream(file).pipe(response)
    }
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-cache' })
    response.end(writePage(readFileSync(join(folder, 'index.html'), 'utf8'), settings))
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    settings,
    async close() {
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
    },
  }
}
