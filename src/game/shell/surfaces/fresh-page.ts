import { serverAnswers } from '@/app/http/other-requests'
import { watchScreen } from '@/app/sending/untouched-screen'

/** Some browsers never ask twice for a code file that did not arrive; only a new page does. The player's press brings it. */
export async function openFreshPage(): Promise<void> {
  const isUntouched = watchScreen()
  if ((await serverAnswers()) && isUntouched()) location.reload()
}
