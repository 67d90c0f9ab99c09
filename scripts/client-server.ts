/** Delivers the built client as its real server does, with a city behind it. The browser tests and benchmarks use it. */
import { readFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { join } from 'node:path'
import type { City } from '../local-world/city'
import { listen } from '../local-world/listen'
import { answerEmpty, isFile, namesFile, pathOf, sendFile } from './files'
import { writePage, type PageSettings } from './page'

export interface ClientServer {
  origin: string
  settings: PageSettings // may be changed between two loads of the page
  close(): Promise<void>
}

export async function serveClient(
  city: Pick<City, 'handle'>,
  settings: PageSettings,
  folder = 'dist',
): Promise<ClientServer> {
  const server = createServer((request, response) => {
    if (request.url?.startsWith('/api/')) return city.handle(request, response)
    const path = pathOf(request.url)
    if (path === null) return answerEmpty(response, 400)
    if (namesFile(path)) return sendFile(response, join(folder, path))
    const page = join(folder, 'index.html')
    if (!isFile(page)) return answerEmpty(response, 404)
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-cache' })
    response.end(writePage(readFileSync(page, 'utf8'), settings))
  })
  return { ...(await listen(server)), settings }
}
