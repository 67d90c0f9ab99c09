import { translate } from '@/app/messages/catalogue'
import type { StatusTone } from '@/ui-kit/tokens/status-tone'

/** What nobody knows yet does not look like a failure. */
export const errorTone = (text: string): StatusTone =>
  text === translate('common.error_unanswered') ? 'warn' : 'danger'
