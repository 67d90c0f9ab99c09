/** The signed-in account. Its saved language follows the player from device to device. */
import { onMounted, onUnmounted, type Ref, watch } from 'vue'
import { savePreference } from '@/app/api/auth'
import { apiClient } from '@/app/http/api-client'
import { followPlayerLocale, type Locale, savePlayerLocale } from '@/app/messages/catalogue'
import { MAX_PROCESSING_MS } from '@/app/sending/outcome'
import { currentLocaleEpoch, getAccessToken, raiseLocaleEpoch, storedUserId } from './session'
import { ACCOUNT_DELETION, IS_GUEST } from './session-keys'
import { updateWidgetSession } from './widget-session'

export interface AccountProfile {
  user_id: number
  email: string
  is_guest: boolean
  created_at: string
  locale: Locale
  shop_enabled: boolean
}

let cached: { userId: string | null; profile: AccountProfile } | null = null

export const cachedMe = (): AccountProfile | null => (cached?.userId === storedUserId() ? cached.profile : null)

export async function fetchMe(): Promise<AccountProfile> {
  const userId = storedUserId()
  const epoch = currentLocaleEpoch()
  const profile = await apiClient.get<AccountProfile>('/auth/me')
  // The account still exists. So a deletion that was requested more than `MAX_PROCESSING_MS` ago has failed.
  if (Date.now() - Number(localStorage.getItem(ACCOUNT_DELETION)) > MAX_PROCESSING_MS)
    localStorage.removeItem(ACCOUNT_DELETION)
  if (userId === storedUserId()) {
    cached = { userId, profile }
    // Corrects the stored value if the response to a guest's registration was lost. `true` isn't stored, because the
    // guest may have registered since this profile was requested.
    if (profile.is_guest === false) localStorage.setItem(IS_GUEST, '0')
  }
  await followLocale(profile, userId, epoch)
  return profile
}

export async function savePreferredLocale(locale: Locale): Promise<AccountProfile> {
  const userId = storedUserId()
  const epoch = raiseLocaleEpoch() // answers to older requests don't know this choice yet: ignore their locale
  const profile = await savePreference(locale)
  await followLocale(profile, userId, epoch)
  return profile
}

/** Applies the profile's language, unless another user has signed in or a newer choice was made since the request. */
async function followLocale(profile: AccountProfile, userId: string | null, epoch: number): Promise<void> {
  if (userId !== storedUserId() || epoch !== currentLocaleEpoch()) return
  savePlayerLocale(profile.locale)
  const token = getAccessToken()
  if (token && userId === String(profile.user_id)) await updateWidgetSession(token, profile.user_id)
}

/**
 * Player screens follow the account's language. The player may have chosen another one on another device, so the
 * account is loaded again whenever they come back to the page.
 */
export function useAccountLanguage(isPlayerUi: Readonly<Ref<boolean>>): void {
  let refreshing = false

  async function refreshLanguage(): Promise<void> {
    if (refreshing || !isPlayerUi.value || !getAccessToken() || document.visibilityState !== 'visible') return
    refreshing = true
    try {
      await fetchMe()
    } catch (error) {
      console.error('[account] 刷新语言失败', error)
    } finally {
      refreshing = false
    }
  }

  watch(
    isPlayerUi,
    (follows) => {
      followPlayerLocale(follows)
      void refreshLanguage()
    },
    { immediate: true },
  )
  // In the native app, `resume.ts` sends the second event when the player returns to the app.
  const returns = ['visibilitychange', 'account:refresh-language']
  onMounted(() => returns.forEach((event) => document.addEventListener(event, refreshLanguage)))
  onUnmounted(() => returns.forEach((event) => document.removeEventListener(event, refreshLanguage)))
}
