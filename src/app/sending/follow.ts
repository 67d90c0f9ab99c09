import { apiErrorOf } from '@/app/http/request'
import { isSameSession, markSession } from '@/app/session/session'
import { announce } from './news'
import { NeverArrived, PerhapsEcho, type Steps, Unanswered } from './unanswered'
import { watchScreen } from './untouched-screen'

/** Runs the steps for the request's outcome, unless its sender has signed out. Returns whether it succeeded. */
export async function follow<Receipt>(sending: Promise<Receipt>, steps: Steps<Receipt>): Promise<boolean> {
  const [sender, isUntouched] = [markSession(), watchScreen()]

  function goOn(receipt: Receipt): boolean {
    const isSeen = isUntouched()
    steps.done(receipt)
    if (isSeen) steps.next?.(receipt)
    return isSeen
  }

  async function waitFor(lost: Unanswered<Receipt> | PerhapsEcho<Receipt>): Promise<void> {
    const end = await lost.end
    if (!end) return
    if (end.receipt !== null) return void (goOn(end.receipt) || announce({ text: end.news, isGood: true }, sender))
    const { status = 0, detail } = apiErrorOf(lost) ?? {}
    if (status < 500 || !detail) steps.failed(new NeverArrived()) // else the backend's reason is already shown
  }

  let receipt: Receipt
  try {
    receipt = await sending
  } catch (error) {
    if (!isSameSession(sender)) return false
    steps.failed(error)
    if (error instanceof Unanswered || error instanceof PerhapsEcho) void waitFor(error)
    return false
  }
  if (!isSameSession(sender)) return false
  goOn(receipt) // outside the `try`: an error in a step is no failure of the request
  return true
}
