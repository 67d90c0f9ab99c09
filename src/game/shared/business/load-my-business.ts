import { getMyBusiness } from '@/app/api/phone'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { useVersionedLoad } from '@/game/core/stores/versioned-load'

/** The resident's shops, own dishes and drinks. Every caller gets a loader of its own, and must start it. */
export const useMyBusiness = () =>
  useVersionedLoad(getMyBusiness, (failure) => actionErrorText(failure, translate('assets.business.loading')))
