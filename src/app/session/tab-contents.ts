/** What a tab holds for its player (drafts, addresses, choices) is for nobody else. */
import { forgetKept, keptStorage } from './kept'
import { SIGN_OUT_OWED, USER_ID } from './session-keys'

const LAST_PLAYER = 'last_player' // whose session has ended here

/** Whoever plays: what the tab has shown, handled and tried. */
const OF_THE_TAB = /^(last_player|auth_redirect_n|login_intro_seen|landing_tracked|native_\w+|px_version_reload_\w+)$/

export function emptyTab(): void {
  forgetKept()
  for (const key of Object.keys(sessionStorage)) if (!OF_THE_TAB.test(key)) sessionStorage.removeItem(key)
}

export function noteLeaver(userId: string | null): void {
  try {
    if (userId) keptStorage().setItem(LAST_PLAYER, userId)
  } catch {
    emptyTab() // a full storage must keep nobody from leaving
  }
}

/** For whoever has just signed in. False if the tab was another's, who may only have been sent away. */
export function takeOverTab(userId: number): boolean {
  const last = keptStorage().getItem(LAST_PLAYER)
  const isTheirs = last === null || last === String(userId)
  if (!isTheirs) emptyTab()
  return isTheirs
}

// The same for a session that ends in another tab.
window.addEventListener('storage', ({ key, oldValue, newValue }) => {
  if (key === USER_ID) noteLeaver(oldValue)
  if (key === SIGN_OUT_OWED && newValue) emptyTab()
})
