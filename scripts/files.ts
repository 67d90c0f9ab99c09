/** What both servers of the client do with addresses and files. */
import { createReadStream, statSync } from 'node:fs'
import type { ServerResponse } from 'node:http'
import { extname } from 'node:path'
import { pipeline } from 'node:stream'

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
}

/** The decoded path of an address; null for one that is malformed or tries to climb out of the served folder. */
export function pathOf(address = '/'): string | null {
  try {
    const path = decodeURIComponent(new URL(address, 'http://client').pathname)
    return /\0|\\|(^|\/)\.\.(\/|$)/.test(path) ? null : path
  } catch {
    return null
  }
}

/** Any other path is one of the client's routes, and is answered with the page. */
export const namesFile = (path: string) => extname(path) !== '' && path !== '/index.html'

export function isFile(file: string): boolean {
  try {
    return statSync(file).isFile()
  } catch {
    return false
  }
}

export const answerEmpty = (response: ServerResponse, status: number) => void response.writeHead(status).end()

export function sendFile(response: ServerResponse, file: string): void {
  if (!isFile(file)) return answerEmpty(response, 404)
  response.writeHead(200, { 'Content-Type': TYPES[extname(file)] ?? 'application/octet-stream' })
  pipeline(createReadStream(file), response, () => {}) // a reader that leaves early is no failure
}
