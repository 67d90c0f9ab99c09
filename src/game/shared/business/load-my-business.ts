import { getMyBusiness } from '@/app/api/phone'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { useVersionedLoad } from '@/game/core/stores/versioned-load'

/** The resident's shops, own dishes and drinks. Each caller has a loader of its own, and says when it loads. */
export const useMyBusiness = () =>
  useVersionedLoad(getMyBusiness, (failure) => actionErrorText(failure, translate('assets.business.loading')))
