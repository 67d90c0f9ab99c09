import type { ServerResponse } from 'node:http'
import type { Fields } from '../ground/request-fields'
import type { Account } from '../memory'
import type { Citizen, Town } from '../town'

export interface Call {
  town: Town
  path: Record<string, string> // what stands in the braces of the operation's path
  query: Fields
  body: Fields
  file: Buffer | null // of the one operation that takes a form
  app: boolean // the native shell keeps its refresh token itself; a browser has it in a cookie
  refreshToken: string | null
  setCookie(refreshToken: string | null): void
}

export interface SignedCall extends Call {
  account: Account
  session: string
  watched(role: string): Citizen // to read: the account's own resident, or anybody for an operator; else refused
  played(role: string): Citizen // to change: the account's own resident; else refused
}

/** Gives the answer's body, or a function that writes the whole answer itself. */
type Operation<Given> = (call: Given) => unknown

/** Method and path: 'GET /world/{world_id}/info'. */
export type Operations<Given = SignedCall> = Record<string, Operation<Given>>

export type WholeAnswer = (response: ServerResponse) => void

/** Whoever asked only wants to know that it worked. */
export const DONE: WholeAnswer = (response) => void response.writeHead(204).end()

/** What the caller holds is still current. */
export const notModified: WholeAnswer = (response) => void response.writeHead(304).end()
