/**
 * Sessions and their tokens. An access token contains only a digest of the refresh token, so a stolen access token
 * can't renew the session. The saved file contains only a digest of that digest, which is of no use to a thief.
 */
import { createHmac, timingSafeEqual } from 'node:crypto'
import { digest, newSecret } from '../ground/secrets'
import type { Account, Memory } from '../memory'

const ACCESS_LIFE = 3600_000

export const sessionOf = (refreshToken: string) => digest(digest(refreshToken))

export function openSession({ sessions }: Memory, account: Account): string {
  const refreshToken = newSecret()
  sessions[sessionOf(refreshToken)] = account.id
  return refreshToken
}

export const accountIn = ({ accounts, sessions }: Memory, session: string): Account | undefined =>
  accounts[sessions[session] ?? 0]

export const isLive = (memory: Memory, session: string) => accountIn(memory, session)?.banned === false

export function signOutEverywhere({ sessions }: Memory, account: Account) {
  for (const [session, id] of Object.entries(sessions)) if (id === account.id) delete sessions[session]
}

const sign = ({ secret }: Memory, claims: string) => createHmac('sha256', secret).update(claims).digest('base64url')

/** Makes an access token. It expires after an hour, when its session ends or when the backend starts a new `series`. */
export function accessToken(memory: Memory, refreshToken: string, series: number): string {
  const claims = `${digest(refreshToken)}.${Date.now() + ACCESS_LIFE}`
  return `${claims}.${sign(memory, `${claims}.${series}`)}`
}

export interface Bearer {
  account: Account
  session: string
}

/** Returns null if the token is forged or expired, its session has ended, or its account is banned. */
export function bearerOf(memory: Memory, token: string, series: number): Bearer | null {
  const [proof = '', until = '', signature = ''] = token.split('.')
  const expected = Buffer.from(sign(memory, `${proof}.${until}.${series}`))
  const given = Buffer.from(signature)
  if (given.length !== expected.length || !timingSafeEqual(given, expected) || Number(until) < Date.now()) return null
  const session = digest(proof)
  const account = accountIn(memory, session)
  return account && !account.banned ? { account, session } : null
}
