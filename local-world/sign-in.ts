/** Passwords, access tokens and the codes that a mail would bring. */
import { createHash, createHmac, randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import type { Account, Memory, Password } from './memory'
import { refuse } from './refusal'

const derive = promisify<string, Buffer, number, Buffer>(scrypt)
const HASH_BYTES = 32

export async function hashPassword(password: string): Promise<Password> {
  const salt = randomBytes(16)
  const hash = await derive(password, salt, HASH_BYTES)
  return { salt: salt.toString('base64'), hash: hash.toString('base64') }
}

const NOBODY: Password = { salt: '', hash: randomBytes(HASH_BYTES).toString('base64') }

/** Takes as long for an unknown account as for a known one. */
export async function isPassword(password: string, kept: Password | null | undefined): Promise<boolean> {
  const { salt, hash } = kept ?? NOBODY
  const given = await derive(password, Buffer.from(salt, 'base64'), HASH_BYTES)
  return timingSafeEqual(given, Buffer.from(hash, 'base64')) && Boolean(kept)
}

export const digest = (secret: string) => createHash('sha256').update(secret).digest('base64')
export const newSecret = () => randomBytes(32).toString('base64url')

const ACCESS_LIFE = 3600_000

const sign = ({ secret }: Memory, claims: string) => createHmac('sha256', secret).update(claims).digest('base64url')

/** Holds for an hour, also across a restart, as long as its session lasts. Tokens of an older series are void. */
export function accessToken(memory: Memory, session: string, series: number): string {
  const claims = `${session}.${Date.now() + ACCESS_LIFE}`
  return `${claims}.${sign(memory, `${claims}.${series}`)}`
}

/** Whose token it is; null when it is false, expired or signed out. */
export function accountOf(memory: Memory, token: string, series: number): Account | null {
  const [session = '', until = '', signature = ''] = token.split('.')
  const expected = Buffer.from(sign(memory, `${session}.${until}.${series}`))
  const given = Buffer.from(signature)
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null
  const account = memory.accounts[memory.sessions[session] ?? 0]
  return account && !account.banned && Number(until) > Date.now() ? account : null
}

/** Codes live in memory only: after a restart the player asks for a new one. */
export interface Codes {
  send(purpose: 'sign-up' | 'password', email: string): void
  redeem(purpose: 'sign-up' | 'password', email: string, code: string): void
  expire(): void // all that were sent so far
}

const CODE_LIFE = 10 * 60_000 // as the sign-up screen promises
const TRIES = 5

export function openCodes(log: (line: string) => void): Codes {
  const codes = new Map<string, { code: string; until: number; tries: number }>()
  return {
    send(purpose, email) {
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      codes.set(`${purpose} ${email}`, { code, until: Date.now() + CODE_LIFE, tries: TRIES })
      log(`Mail to ${email}: your ${purpose} code is ${code}`)
    },
    redeem(purpose, email, code) {
      const key = `${purpose} ${email}`
      const sent = codes.get(key)
      if (!sent || sent.until < Date.now() || sent.tries <= 0) {
        return refuse(
          400,
          'This code was used or has expired. Ask for a new one.',
          '验证码已使用或已过期，请重新获取。',
        )
      }
      if (sent.code !== code) {
        sent.tries -= 1
        return refuse(400, 'This code is not right. Check the newest mail.', '验证码不正确，请查看最新的邮件。')
      }
      codes.delete(key)
    },
    expire: () => codes.clear(),
  }
}
