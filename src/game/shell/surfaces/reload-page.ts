import { serverAnswers } from '@/app/http/other-requests'
import { watchScreen } from '@/app/sending/untouched-screen'

/** Reloads the page, because some browsers never request a failed code file again. Call this only after a press. */
export async function reloadPageIfOnline(): Promise<void> {
  const isUntouched = watchScreen()
  if ((await serverAnswers()) && isUntouched()) location.reload()
}
