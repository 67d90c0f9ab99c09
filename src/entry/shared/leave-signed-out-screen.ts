import type { Router } from 'vue-router'
import { signalSessionExpired } from '@/app/session/lost-session'
import { storedUserId } from '@/app/session/session'

/** Opens the sign-in page. Call this when another tab has signed out this screen's player. */
export function leaveSignedOutScreen(router: Router): void {
  if (storedUserId() === null) signalSessionExpired('expired')
  // If somebody has signed in again meanwhile, the route guard opens their start page instead of the sign-in page.
  else void router.replace({ name: 'login' })
}
