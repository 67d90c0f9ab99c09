import { apiErrorOf } from '@/app/http/request'
import { isSameSession, markSession } from '@/app/session/session'
import { announce } from './news'
import { NeverArrived, type OutcomeSteps, MaybeAlreadyDone, Unanswered } from './unanswered'
import { watchScreen } from './untouched-screen'

/**
 * Waits for a request, and runs the steps for its outcome, unless the player has signed out meanwhile. Returns whether
 * the request succeeded. If the outcome is unknown, returns false, and runs the steps for it as soon as it is known.
 */
export async function follow<Receipt>(sending: Promise<Receipt>, steps: OutcomeSteps<Receipt>): Promise<boolean> {
  const [sender, isUntouched] = [markSession(), watchScreen()]

  /**
   * Runs the steps for a success. Returns false if the player has used the screen since the request was sent, and so
   * may not notice the success.
   */
  function succeed(receipt: Receipt): boolean {
    const isSeen = isUntouched()
    steps.done(receipt)
    if (isSeen) steps.next?.(receipt)
    return isSeen
  }

  async function awaitLateOutcome(error: Unanswered<Receipt> | MaybeAlreadyDone<Receipt>): Promise<void> {
    const late = await error.lateOutcome
    if (!late) return
    if (late.receipt !== null)
      return void (succeed(late.receipt) || announce({ text: late.news, isGood: true }, sender))
    const { status = 0, detail } = apiErrorOf(error) ?? {}
    // The reason for a 5xx is already shown, and says enough. The reason for a 4xx was only about a repeated request.
    if (status < 500 || !detail) steps.failed(new NeverArrived())
  }

  let receipt: Receipt
  try {
    receipt = await sending
  } catch (error) {
    if (!isSameSession(sender)) return false
    steps.failed(error)
    if (error instanceof Unanswered || error instanceof MaybeAlreadyDone) void awaitLateOutcome(error)
    return false
  }
  if (!isSameSession(sender)) return false
  succeed(receipt) // outside the `try`: an error in a step is no failure of the request
  return true
}
