import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'

export const phoneLoadErrorText = (failure: unknown): string =>
  actionErrorText(failure, translate('phone.sheet.load_action'))
