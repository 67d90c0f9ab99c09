import { isSameSession, markSession } from '@/app/session/session'
import { type Steps, Unanswered } from './unanswered'

/** Takes the step that is due, unless whoever pressed has signed out. Answers whether it is done. */
export async function follow<Receipt>(sending: Promise<Receipt>, steps: Steps<Receipt>): Promise<boolean> {
  const sender = markSession()
  let receipt: Receipt
  try {
    receipt = await sending
  } catch (error) {
    if (!isSameSession(sender)) return false
    if (error instanceof Unanswered) error.steps = steps
    steps.failed(error)
    return false
  }
  if (!isSameSession(sender)) return false
  steps.done(receipt) // what fails here is no failure of the request
  return true
}
