/** Codes that a real backend would mail; here they are printed in the terminal. */
import { randomInt } from 'node:crypto'
import { refuse } from '../ground/refusal'
import type { Guesses } from './guesses'

/** Codes live in memory only: after a restart the player asks for a new one. */
export interface Codes {
  send(purpose: 'sign-up' | 'password', email: string): void
  redeem(purpose: 'sign-up' | 'password', email: string, code: string): void
  expire(): void
}

const CODE_LIFE = 10 * 60_000 // as the sign-up screen promises

export function openCodes(log: (line: string) => void, guesses: Guesses): Codes {
  const codes = new Map<string, { code: string; until: number }>()
  return {
    send(purpose, email) {
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      codes.set(`${purpose} ${email}`, { code, until: Date.now() + CODE_LIFE })
      log(`Mail to ${email}: your ${purpose} code is ${code}`)
    },
    redeem(purpose, email, code) {
      const key = `${purpose} ${email}`
      const sent = codes.get(key)
      guesses.count(`code ${key}`) // not reset by a new code
      if (!sent || sent.until < Date.now()) {
        return refuse(
          400,
          'This code was used or has expired. Ask for a new one.',
          '验证码已使用或已过期，请重新获取。',
        )
      }
      if (sent.code !== code)
        return refuse(400, 'This code is not right. Check the newest mail.', '验证码不正确，请查看最新的邮件。')
      codes.delete(key)
      guesses.forgive(`code ${key}`)
    },
    expire: () => codes.clear(),
  }
}
