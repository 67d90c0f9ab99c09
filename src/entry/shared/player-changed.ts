/** Who was signed in when a screen opened. Its buttons speak for this player, not for one of another tab. */
import type { Router } from 'vue-router'
import { isGuest, storedUserId } from '@/app/session/session'

interface ScreenPlayer {
  readonly guest: boolean
  /** Somebody else has signed in since: what the screen offers is not theirs. */
  wasReplaced(): boolean
}

export function rememberPlayer(): ScreenPlayer {
  const userId = storedUserId()
  const guest = isGuest()
  return {
    guest,
    wasReplaced: () => storedUserId() !== null && (storedUserId() !== userId || isGuest() !== guest),
  }
}

/** What is pressed then only leads to the account page, which says who is signed in by now. */
export async function showWhoIsSignedIn(router: Router): Promise<void> {
  await router.replace({ name: 'account' }).catch(() => {}) // the application tells of it
}
