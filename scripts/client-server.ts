/** Serves the built client as its real server does, with a backend behind it. For `npm start`, tests and benchmarks. */
import { readFileSync } from 'node:fs'
import { createServer, type Server } from 'node:http'
import { join } from 'node:path'
import { listen } from '../local-world/server/listen'
import { isUpToDate } from './asset-versions'
import { answerEmpty, isFile, isHashed, namesFile, pathOf, sendFile, sendPage } from './files'
import { writePage, type PageSettings } from './page'
import type { Backend } from './proxy'

export interface ClientServer {
  origin: string
  settings: PageSettings // may be changed between two loads of the page
  close(): Promise<void>
}

export interface ClientOptions {
  port?: number // if it is busy, the next free port is used; without this setting, any free port
  pictures?: string // the folder of the pictures, if the build doesn't contain them
  isDrawing?(): boolean
}

/** The accepted hosts. Any other could be a foreign site's own name for this machine (DNS rebinding). */
const THIS_MACHINE = /^([\d.]+|\[[\d:a-f]+\]|(.+\.)?localhost)(:\d+)?$/i

export async function serveClient(
  backend: Backend,
  settings: PageSettings,
  folder = 'dist',
  { port = 0, pictures = folder, isDrawing }: ClientOptions = {},
): Promise<ClientServer> {
  const server = createServer((request, response) => {
    if (!THIS_MACHINE.test(request.headers.host ?? '')) return answerEmpty(response, 403)
    if (request.url?.startsWith('/api/')) return backend.handle(request, response)
    const path = pathOf(request.url)
    if (path === null) return answerEmpty(response, 400)
    const neverChanges = isHashed(path) || isUpToDate(folder, request.url)
    if (isHashed(path) || (isFile(join(folder, path)) && namesFile(path)))
      return sendFile(response, join(folder, path), { neverChanges })
    if (namesFile(path)) return sendFile(response, join(pictures, path), { neverChanges, isDrawing })
    const page = join(folder, 'index.html')
    if (!isFile(page)) return answerEmpty(response, 404)
    sendPage(response, writePage(readFileSync(page, 'utf8'), settings))
  })
  return { ...(await listenFrom(server, port)), settings }
}

async function listenFrom(server: Server, port: number): ReturnType<typeof listen> {
  try {
    return await listen(server, port)
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'EADDRINUSE') return listenFrom(server, port + 1)
    throw error
  }
}
