import { onMounted, onUnmounted } from 'vue'
import { storedUserId } from '@/app/session/session'

/** Another tab has signed somebody else in, whose resident this is not. */
export function onOtherPlayer(leave: () => void): void {
  const player = storedUserId()

  function leaveIfReplaced(): void {
    const now = storedUserId()
    if (now !== null && now !== player) leave()
  }

  onMounted(() => window.addEventListener('storage', leaveIfReplaced))
  onUnmounted(() => window.removeEventListener('storage', leaveIfReplaced))
}
