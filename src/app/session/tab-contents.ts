/** What a tab stores (drafts, e-mail addresses, choices) belongs to one player. Any other finds the tab emptied. */
import { forgetKept, keptStorage } from './kept'
import { SIGN_OUT_OWED, storedUserId } from './session-keys'
import { storeIfRoom } from './store-if-room'

const TAB_PLAYER = 'tab_player' // id of the user to whom the contents belong

/** Keys that stay for the next player, because they describe the tab and not its player. */
const OF_THE_TAB = /^(tab_player|auth_redirect_n|login_intro_seen|landing_tracked|native_\w+|px_version_reload_\w+)$/

const isTabOf = (userId: string): boolean => [null, userId].includes(keptStorage().getItem(TAB_PLAYER))

export function emptyTab(): void {
  forgetKept()
  for (const key of Object.keys(sessionStorage)) if (!OF_THE_TAB.test(key)) sessionStorage.removeItem(key)
}

/** Called before a player's screen opens. If the tab was another player's, empties it and returns false. */
export function takeOverTab(userId: string): boolean {
  const isTheirs = isTabOf(userId)
  if (!isTheirs) emptyTab()
  storeIfRoom(keptStorage(), TAB_PLAYER, userId)
  return isTheirs
}

// Empties this tab if its player has signed out in another one. A page from the browser's history hears of that late:
// the player may have signed in again.
window.addEventListener('storage', ({ key, newValue: leaver }) => {
  if (key === SIGN_OUT_OWED && leaver && leaver !== storedUserId() && isTabOf(leaver)) emptyTab()
})

// Going back in the browser's history can show this page as it was left. If the player has changed, loads it anew.
window.addEventListener('pagehide', () => {
  const player = storedUserId()
  window.addEventListener('pageshow', () => storedUserId() === player || location.reload(), { once: true })
})
