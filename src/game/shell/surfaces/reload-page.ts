import { serverAnswers } from '@/app/http/other-requests'
import { watchScreen } from '@/app/sending/untouched-screen'

/**
 * Reloads the page, because some browsers never request a code file again after it failed to load. Call this only when
 * the player has pressed a retry button.
 */
export async function reloadPageIfOnline(): Promise<void> {
  const isUntouched = watchScreen()
  if ((await serverAnswers()) && isUntouched()) location.reload()
}
