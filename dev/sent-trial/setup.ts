/** Prepares the trial's city: a player who is also its operator, a neighbour, and ways to sign others in. */
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import { newResident } from '../../local-world/visitor'
import type { InProcessCity } from '../fault-trial/in-process-city'
import { runClockUntil } from '../fault-trial/run-clock-until'
import type { FaultyNetwork } from './faulty-network'
import { PASSWORD, type Setup } from './wishes'

export async function createSetup({ controls }: InProcessCity, { forward }: FaultyNetwork): Promise<Setup> {
  let number = 0
  const ask = async <Body>(path: string, body: object, token?: string): Promise<Body> => {
    const headers = {
      'X-KQR-Protocol-Version': String(PROTOCOL_VERSION),
      ...(token && { Authorization: `Bearer ${token}` }),
    }
    return (await runClockUntil(forward(`/api${path}`, { method: 'POST', headers, body: JSON.stringify(body) }))).json()
  }
  const mailCode: Setup['mailCode'] = async (path, email) => {
    await ask(`/auth/${path}`, { email, locale: 'en' })
    return controls.codeFor(email)
  }
  const register: Setup['register'] = async (email) => {
    const signup = { email, code: await mailCode('register', email), password: PASSWORD, locale: 'en' }
    return controls.memory.accounts[(await ask<{ user_id: number }>('/auth/complete-signup', signup)).user_id]!
  }
  controls.until('11:00')
  controls.appoint('sam@example.com')
  const account = await register('sam@example.com')
  const { access_token } = await ask<{ access_token: string }>('/auth/login', {
    email: account.email,
    password: PASSWORD,
  })
  const { role_id } = await ask<{ role_id: string }>(
    '/role/create',
    newResident('willow_quay', { name: 'Sam' }),
    access_token,
  )
  const world = controls.memory.worlds.willow_quay!
  world.maxRoles = 10_000
  const me = world.residents[role_id]!
  const neighbour = Object.values(world.residents).find((one) => one !== me)!

  const next = () => (number += 1)
  const guestKey = () => String(next()).padStart(64, '0')

  /** Puts a new session into the browser's storage, without the client's own sign-in. */
  async function signIn(by: 'guest' | 'nobody' | 'player'): Promise<void> {
    localStorage.clear()
    if (by === 'nobody') return
    const credential = by === 'guest' ? { key: guestKey() } : { email: account.email, password: PASSWORD }
    const path = by === 'guest' ? '/auth/guest' : '/auth/login'
    const session = await ask<{ access_token: string; user_id: number }>(path, { ...credential, locale: 'en' })
    localStorage.setItem('access_token', session.access_token)
    localStorage.setItem('user_id', String(session.user_id))
    localStorage.setItem('is_guest', by === 'guest' ? '1' : '0')
  }
  return { controls, world, me, neighbour, account, next, guestKey, register, mailCode, signIn }
}

/** Restores what earlier wishes have used up, and ends what they have left open. */
export function tidyUp({ me, account, controls }: Setup): void {
  account.interactions = { day: 0, spent: 0 }
  account.orders = []
  // Keeps the last three of each kind, to check that the client doesn't mistake an old entry for its new one.
  const { reach } = me
  reach.gestures = reach.gestures.slice(-3).map((one) => ({ ...one, outcome: 'accepted' }))
  reach.calls = reach.calls.slice(-3).map((one) => ({ ...one, phase: 'ended', endReason: 'player_hung_up' }))
  reach.notes = reach.notes.slice(-3)
  me.thread = me.thread.slice(-3)
  me.suggestions = me.suggestions.slice(-3).map((one) => ({ ...one, outcome: 'declined' }))
  me.declutters = []
  controls.memory.surveyRequired = false
}
