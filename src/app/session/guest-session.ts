/** Playing without an account: a guest is a user like any other, but can only return in this browser. */
import { createGuest, probeGuest } from '@/app/api/auth'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { isNativeApp } from '@/app/native/shell'
import { deploymentLocale } from '@/app/start/deployment-locale'
import { identifyUser, trackEvent } from '@/app/telemetry/analytics'
import { checkSession, storeSessionResponse } from './session'
import { ACCESS_TOKEN, GUEST_CREATION_KEY } from './session-keys'
import { createTurns } from './tab-turns'

const inGuestTurn = createTurns({ name: 'dalmora-guest-session', guards: ACCESS_TOKEN })

/** An error whose message is shown to the player. */
export class GuestSessionError extends Error {
  override name = 'GuestSessionError'
  constructor(key: 'guest.identity_changed' | 'guest.cookies' | 'guest.session_error') {
    super(translate(key))
  }
}

export function guestModeEnabled(): boolean {
  if (isNativeApp() || deploymentLocale() !== 'en') return false
  const setting = document.querySelector<HTMLMetaElement>('meta[name=guest-mode-enabled]')?.content ?? 'false'
  if (setting !== 'true' && setting !== 'false') throw new Error('Invalid guest-mode-enabled meta')
  return setting === 'true'
}

/** Resolves once somebody is signed in: the earlier user, or a new guest. Two tabs at once create only one guest. */
export async function startGuestSession(): Promise<void> {
  // Only a safeguard: without guest mode, the sign-in page has no button for this. The text is meant for another case.
  if (!guestModeEnabled()) throw new GuestSessionError('guest.identity_changed')
  if (!navigator.locks || !globalThis.crypto?.getRandomValues) throw new GuestSessionError('guest.cookies')
  await inGuestTurn(findOrMakeGuest)
}

async function findOrMakeGuest(): Promise<void> {
  const { status } = await checkSession()
  if (status === 'active') return localStorage.removeItem(GUEST_CREATION_KEY)
  if (status === 'unreachable' || status === 'account_unavailable') throw new GuestSessionError('guest.session_error')
  const key = creationKey()
  await probeGuest()
  try {
    const grant = await createGuest(key)
    await storeSessionResponse(grant)
    localStorage.removeItem(GUEST_CREATION_KEY)
    identifyUser(grant.user_id, { is_guest: true, is_admin: false })
    trackEvent('auth.guest_started', { user_id: grant.user_id })
  } catch (error) {
    const refusal = apiErrorOf(error)
    if (refusal?.status !== 410) throw error
    localStorage.removeItem(GUEST_CREATION_KEY)
    throw refusal // not `error`, which may be an `Unanswered`: a 410 is a clear answer
  }
}

/** Returns the key for creating a guest. A repeated request uses the same key, so that it creates no second guest. */
function creationKey(): string {
  const stored = localStorage.getItem(GUEST_CREATION_KEY)
  if (stored) return stored
  const bytes = crypto.getRandomValues(new Uint8Array(32))
  const key = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
  try {
    localStorage.setItem(GUEST_CREATION_KEY, key)
  } catch {
    // the check below also notices failures that don't throw
  }
  if (localStorage.getItem(GUEST_CREATION_KEY) !== key) throw new GuestSessionError('guest.cookies')
  return key
}
