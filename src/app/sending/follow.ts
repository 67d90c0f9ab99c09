import { Unanswered } from './unanswered'

interface Steps<Receipt> {
  done(receipt: Receipt): unknown
  failed(error: unknown): unknown
}

/** Takes the step that is due: now, and where no answer came, once more when it is known. Answers whether it is done. */
export async function follow<Receipt>(sending: Promise<Receipt>, steps: Steps<Receipt>): Promise<boolean> {
  let receipt: Receipt
  try {
    receipt = await sending
  } catch (error) {
    steps.failed(error)
    if (error instanceof Unanswered) {
      error.isFollowed = true
      void follow<Receipt>(error.later, steps)
    }
    return false
  }
  steps.done(receipt)
  return true
}
