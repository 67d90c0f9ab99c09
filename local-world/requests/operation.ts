import { createHash } from 'node:crypto'
import type { ServerResponse } from 'node:http'
import type { Backend, Citizen } from '../backend'
import type { Fields } from '../ground/request-fields'
import type { Account } from '../memory'
import { toWire } from '../server/wire'

export interface Call {
  backend: Backend
  path: Record<string, string> // values of the {placeholders} in the operation's path
  query: Fields
  body: Fields
  file: Buffer | null // an upload, for the one operation that takes a form
  app: boolean // true for the phone app, which keeps its refresh token itself; browsers have it in a cookie
  refreshToken: string | null
  setCookie(refreshToken: string | null): void
}

export interface SignedCall extends Call {
  account: Account
  session: string
  watched(role: string): Citizen // for reading: players get only their own residents, operators get all
  played(role: string): Citizen // for changes: everybody gets only their own residents
}

/** Returns the answer's body, or a function that writes the whole answer itself. */
type Operation<Given> = (call: Given) => unknown

/** Operations by method and path, like 'GET /world/{world_id}/info'. */
export type Operations<Given = SignedCall> = Record<string, Operation<Given>>

export type WholeAnswer = (response: ServerResponse) => void

export const DONE: WholeAnswer = (response) => void response.writeHead(204).end()

export const notModified: WholeAnswer = (response) => void response.writeHead(304).end()

/** Answers 304 if the browser's cache has this content already. For content that hardly ever changes. */
export const unlessHeld =
  (content: unknown): WholeAnswer =>
  (response) => {
    const text = toWire(content)
    // Weak, because a proxy that compresses the answer makes the tag weak, and the browser sends that one back.
    const tag = `W/"${createHash('sha1').update(text).digest('base64url')}"`
    response.setHeader('ETag', tag).setHeader('Cache-Control', 'private, no-cache')
    if (response.req.headers['if-none-match'] === tag) return void response.writeHead(304).end()
    response.writeHead(200, { 'Content-Type': 'application/json' }).end(text)
  }
