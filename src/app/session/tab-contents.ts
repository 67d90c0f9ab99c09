/** Deletes what a tab stores for its player (drafts, e-mail addresses, choices) before another player uses it. */
import { forgetKept, keptStorage } from './kept'
import { SIGN_OUT_OWED, USER_ID } from './session-keys'

const LAST_PLAYER = 'last_player' // id of the user whose session ended last in this tab

/** Keys that stay for the next player, because they describe the tab and not its player. */
const OF_THE_TAB = /^(last_player|auth_redirect_n|login_intro_seen|landing_tracked|native_\w+|px_version_reload_\w+)$/

export function emptyTab(): void {
  forgetKept()
  for (const key of Object.keys(sessionStorage)) if (!OF_THE_TAB.test(key)) sessionStorage.removeItem(key)
}

export function rememberLastPlayer(userId: string | null): void {
  try {
    if (userId) keptStorage().setItem(LAST_PLAYER, userId)
  } catch {
    emptyTab() // the storage is full, so `takeOverTab` won't notice that the player changes
  }
}

/** Call this after every sign-in. If another player used the tab before, it empties the tab and returns false. */
export function takeOverTab(userId: number): boolean {
  const last = keptStorage().getItem(LAST_PLAYER)
  const isTheirs = last === null || last === String(userId)
  if (!isTheirs) emptyTab()
  return isTheirs
}

// If the session ends in another tab, remembers whose it was. After a sign-out there, empties this tab.
window.addEventListener('storage', ({ key, oldValue, newValue }) => {
  if (key === USER_ID) rememberLastPlayer(oldValue)
  if (key === SIGN_OUT_OWED && newValue) emptyTab()
})
