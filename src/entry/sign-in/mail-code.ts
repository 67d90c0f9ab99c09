import type { CodeDelivery } from '@/app/api/auth'
import { apiErrorOf } from '@/app/http/request'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { Unanswered } from '@/app/sending/unanswered'

/** Whether a code is on its way to the player. An answer that we do not know is no promise. */
function authDeliveryStatus(delivery: unknown): CodeDelivery['delivery'] {
  if (delivery === 'sent' || delivery === 'failed') return delivery
  reportDisplayGap('authDelivery', delivery)
  return 'failed'
}

/** Not even that the backend can't do it now. */
export const gotNoAnswer = (failure: unknown): boolean => failure instanceof Unanswered && !apiErrorOf(failure)?.detail

/** `unsure`: the mail may come, and its code is good then. */
export async function mailCode(mail: Promise<CodeDelivery>): Promise<CodeDelivery['delivery'] | 'unsure'> {
  try {
    return authDeliveryStatus((await mail).delivery)
  } catch (failure) {
    if (gotNoAnswer(failure)) return 'unsure'
    throw failure
  }
}
