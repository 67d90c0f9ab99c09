import type { ServerResponse } from 'node:http'
import type { Fields } from '../fields'
import type { Account } from '../memory'
import type { Town } from '../town'

export interface Call {
  town: Town
  path: Record<string, string> // what stands in the braces of the operation's path
  query: Fields
  body: Fields
  session: string | null // refresh token of the cookie, or of the app's body
  app: boolean // the native shell keeps its refresh token itself
  keepSession(token: string | null): void // sets or clears the cookie
}

export interface SignedCall extends Call {
  account: Account
}

/** Gives the answer's body, or a function that writes the whole answer itself. */
type Operation<Given> = (call: Given) => unknown

/** Method and path: 'GET /world/{world_id}/info'. */
export type Operations<Given = SignedCall> = Record<string, Operation<Given>>

export type WholeAnswer = (response: ServerResponse) => void

export const DONE = {}

/** What the caller holds is still current. */
export const notModified: WholeAnswer = (response) => void response.writeHead(304).end()
