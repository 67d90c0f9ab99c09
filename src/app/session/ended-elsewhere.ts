import { onMounted, onUnmounted } from 'vue'
import { checkSession, storedUserId } from './session'
import { USER_ID } from './session-keys'

/** Another tab has signed this screen's player out, or somebody else in: what it shows is not theirs. */
export function onOtherPlayer(leave: () => void): void {
  const player = storedUserId()

  function leaveIfGone({ key }: StorageEvent): void {
    if (player === null) return
    if (key === null) void checkSession() // all was cleared, which signs nobody out: the credential is kept elsewhere
    if (key === USER_ID && storedUserId() !== player) leave()
  }

  onMounted(() => window.addEventListener('storage', leaveIfGone))
  onUnmounted(() => window.removeEventListener('storage', leaveIfGone))
}
