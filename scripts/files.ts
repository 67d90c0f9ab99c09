/** Functions for addresses and files, which `client-server.ts` and `source-server.ts` share. */
import { createHash } from 'node:crypto'
import { statSync } from 'node:fs'
import { readFile, stat } from 'node:fs/promises'
import type { ServerResponse } from 'node:http'
import { extname } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { gzip } from 'node:zlib'

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
}

/** Returns the decoded path of an address. Null if the address is malformed, or leads out of the served folder. */
export function pathOf(address = '/'): string | null {
  try {
    const path = decodeURIComponent(new URL(address, 'http://client').pathname)
    return /\0|\\|(^|\/)\.\.(\/|$)/.test(path) ? null : path
  } catch {
    return null
  }
}

/** Whether a path names a file. All other paths are routes of the client: the server answers them with the page. */
export const namesFile = (path: string) => extname(path) !== '' && path !== '/index.html'

export function isFile(file: string): boolean {
  try {
    return statSync(file).isFile()
  } catch {
    return false
  }
}

export const answerEmpty = (response: ServerResponse, status: number) => void response.writeHead(status).end()

const COMPRESSED = /^text\/|json|svg/
/** Whether a file's name contains a hash of its content. Files of the build have one, pictures in subfolders don't. */
export const isHashed = (address = '') => /^\/assets\/[^/]+-[\w-]{8}\.\w+$/.test(address)

/** Answers 304 if the browser has this version already. Browsers ask each time, unless the file `neverChanges`. */
function answerIfUnchanged(response: ServerResponse, version: string, neverChanges = false): boolean {
  const tag = `W/"${version}"`
  response.setHeader('Cache-Control', neverChanges ? 'public, max-age=31536000, immutable' : 'no-cache')
  response.setHeader('ETag', tag).setHeader('Vary', 'Accept-Encoding')
  if (response.req.headers['if-none-match'] !== tag) return false
  answerEmpty(response, 304)
  return true
}

/** Forbids other pages to show the client in a frame, where they could trick players and operators into clicks. */
export const refuseFrames = (response: ServerResponse) =>
  response.setHeader('Content-Security-Policy', "frame-ancestors 'none'")

export function sendPage(response: ServerResponse, page: string): void {
  refuseFrames(response)
  if (!answerIfUnchanged(response, createHash('sha1').update(page).digest('base64url')))
    sendContent(response, '.html', page)
}

function sendContent(response: ServerResponse, extension: string, content: Buffer | string): void {
  const { headers } = response.req
  const type = TYPES[extension] ?? 'application/octet-stream'
  response.setHeader('Content-Type', type)
  if (!COMPRESSED.test(type) || !headers['accept-encoding']?.includes('gzip')) return void response.end(content)
  gzip(content, (error, packed) =>
    error ? response.end(content) : response.setHeader('Content-Encoding', 'gzip').end(packed),
  )
}

const TURN = 1500 // ms
const MOST_TURNS = 16 // browsers follow at most twenty redirects

/**
 * Sends a file. While pictures are being drawn, waits for a missing one. A browser has only six connections, and
 * waiting requests would block the API. So after each turn, a redirect sends the request to the end of the browser's
 * queue.
 */
export async function sendFile(
  response: ServerResponse,
  file: string,
  { neverChanges = false, isDrawing = (): boolean => false } = {},
): Promise<void> {
  const turn = Number(/[?&]turn=(\d+)/.exec(response.req.url ?? '')?.[1] ?? 1)
  const endOfTurn = turn < MOST_TURNS ? Date.now() + TURN : Infinity
  while (isDrawing() && !isFile(file) && !response.destroyed) {
    if (Date.now() > endOfTurn) return void response.writeHead(307, { Location: `?turn=${turn + 1}` }).end()
    await wait(100)
  }
  try {
    const { mtimeMs, size } = await stat(file) // shows whether the file has changed, without reading it
    if (answerIfUnchanged(response, `${mtimeMs}-${size}`, neverChanges)) return
    const copy = `${file}.br` // the build compresses code files with Brotli, too
    if (!response.req.headers['accept-encoding']?.includes('br') || !isFile(copy))
      return sendContent(response, extname(file), await readFile(file))
    response.setHeader('Content-Type', TYPES[extname(file)] ?? '').setHeader('Content-Encoding', 'br')
    response.end(await readFile(copy))
  } catch {
    answerEmpty(response, 404)
  }
}
