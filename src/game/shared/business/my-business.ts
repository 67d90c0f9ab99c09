import { getMyBusiness } from '@/app/api/phone'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { useVersionedLoad } from '@/game/core/stores/versioned-load'

/** The resident's shops, recipes and drinks. Every caller gets its own loader, and must start it. */
export const useMyBusiness = () =>
  useVersionedLoad(getMyBusiness, (failure) => actionErrorText(failure, translate('assets.business.loading')))
