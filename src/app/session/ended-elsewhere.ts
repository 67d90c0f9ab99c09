import { onMounted, onUnmounted } from 'vue'
import { checkSession, storedUserId } from './session'
import { USER_ID } from './session-keys'

/** Calls `leave` when this screen's player has signed out in another tab, or somebody else has signed in there. */
export function onOtherPlayer(leave: () => void): void {
  const player = storedUserId()

  function leaveIfGone({ key }: StorageEvent): void {
    if (player === null) return
    if (key === null) void checkSession() // localStorage was cleared: restores the session, if it is still valid
    if (key === USER_ID && storedUserId() !== player) leave()
  }

  onMounted(() => window.addEventListener('storage', leaveIfGone))
  onUnmounted(() => window.removeEventListener('storage', leaveIfGone))
}
