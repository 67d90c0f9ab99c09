import type { CodeDelivery } from '@/app/api/auth'
import { apiErrorOf } from '@/app/http/request'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { Unanswered } from '@/app/sending/unanswered'

/** Returns the status of the mailed code. One that the client doesn't know is reported, and counts as failed. */
function authDeliveryStatus(delivery: unknown): CodeDelivery['delivery'] {
  if (delivery === 'sent' || delivery === 'failed') return delivery
  reportDisplayGap('authDelivery', delivery)
  return 'failed'
}

/** Whether the backend has not answered at all, not even with a reason for its failure. */
export const gotNoAnswer = (failure: unknown): boolean => failure instanceof Unanswered && !apiErrorOf(failure)?.detail

/** Waits for the request to mail a code. `unsure`: no answer came, but the mail may still arrive with a valid code. */
export async function mailCode(mail: Promise<CodeDelivery>): Promise<CodeDelivery['delivery'] | 'unsure'> {
  try {
    return authDeliveryStatus((await mail).delivery)
  } catch (failure) {
    if (gotNoAnswer(failure)) return 'unsure'
    throw failure
  }
}
