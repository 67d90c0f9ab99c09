import type { Router } from 'vue-router'
import { signalSessionExpired } from '@/app/session/lost-session'
import { storedUserId } from '@/app/session/session'

/**
 * Call this when another tab has signed this screen's player out. Opens the sign-in page, which leads on if another
 * player is signed in now.
 */
export function leaveSignedOutScreen(router: Router): void {
  if (storedUserId() === null) signalSessionExpired('expired')
  else void router.replace({ name: 'login' }) // redirects players who are signed in
}
