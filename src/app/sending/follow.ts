import { isSameSession, markSession } from '@/app/session/session'
import { NeverArrived, type Steps, Unanswered } from './unanswered'
import { watchScreen } from './untouched-screen'

/** Takes the steps that are due, unless whoever pressed has signed out. Answers whether it is done. */
export async function follow<Receipt>(sending: Promise<Receipt>, steps: Steps<Receipt>): Promise<boolean> {
  const [sender, isUntouched] = [markSession(), watchScreen()]

  function goOn(receipt: Receipt): boolean {
    const isSeen = isUntouched()
    steps.done(receipt)
    if (isSeen) steps.next?.(receipt)
    return isSeen
  }

  let receipt: Receipt
  try {
    receipt = await sending
  } catch (error) {
    if (!isSameSession(sender)) return false
    if (error instanceof Unanswered)
      error.take = (end) => (end === null ? (steps.failed(new NeverArrived()), true) : goOn(end))
    steps.failed(error)
    return false
  }
  if (!isSameSession(sender)) return false
  goOn(receipt) // what fails here is no failure of the request
  return true
}
