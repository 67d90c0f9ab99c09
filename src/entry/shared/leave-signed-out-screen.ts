import { signalSessionExpired } from '@/app/session/lost-session'
import { storedUserId } from '@/app/session/session'

/** Opens the sign-in page. Call this when another tab has signed out this screen's player. */
export function leaveSignedOutScreen(): void {
  if (storedUserId() === null) signalSessionExpired('expired')
  else location.replace('/') // loads the page anew for the player who has signed in instead
}
