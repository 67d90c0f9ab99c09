import type { Router } from 'vue-router'
import { signalSessionExpired } from '@/app/session/lost-session'
import { storedUserId } from '@/app/session/session'

/** From a screen whose player was signed out by another tab: to whoever is signed in by now, or to the sign-in page. */
export function showOut(router: Router): void {
  if (storedUserId() === null) signalSessionExpired('expired')
  else void router.replace({ name: 'login' }) // from where the signed-in are led on
}
