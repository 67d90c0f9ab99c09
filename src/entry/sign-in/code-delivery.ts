import type { CodeDelivery } from '@/app/api/auth'
import { apiErrorOf } from '@/app/http/request'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { Unanswered } from '@/app/sending/unanswered'

function authDeliveryStatus(delivery: unknown): CodeDelivery['delivery'] {
  if (delivery === 'sent' || delivery === 'failed') return delivery
  reportDisplayGap('authDelivery', delivery)
  return 'failed'
}

/** Whether a failed request may have taken effect. Returns false if the backend has given a reason for the failure. */
export const gotNoAnswer = (failure: unknown): boolean => failure instanceof Unanswered && !apiErrorOf(failure)?.detail

/**
 * Returns whether the backend has mailed the code that `request` asks for. `unsure` means that no answer came, but the
 * mail may still arrive with a valid code.
 */
export async function waitForCodeDelivery(
  request: Promise<CodeDelivery>,
): Promise<CodeDelivery['delivery'] | 'unsure'> {
  try {
    return authDeliveryStatus((await request).delivery)
  } catch (failure) {
    if (gotNoAnswer(failure)) return 'unsure'
    throw failure
  }
}
