import { onMounted, onUnmounted } from 'vue'
import { checkSession, storedUserId } from './session'
import { USER_ID } from './session-keys'

/** Calls `leave` when another tab has ended the session of this screen's player, or has signed somebody else in. */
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
