import { serverAnswers } from '@/app/http/other-requests'
import { watchScreen } from '@/app/sending/untouched-screen'

/**
 * Reloads the page, so that missing code is requested again. Without a reload, browsers never repeat a request that is
 * still pending, and some never repeat a failed one. Call this only when the player has pressed a retry button.
 */
export async function reloadPageIfOnline(isUntouched = watchScreen()): Promise<void> {
  if ((await serverAnswers()) && isUntouched()) location.reload()
}
