/** The language picked on the sign-in page is newer than what the player's account knows, so it wins. */
import { isLocale, savePlayerLocale, type Locale } from '@/app/messages/catalogue'
import { savePreferredLocale } from '@/app/session/account-profile'

const CHOSEN_LOCALE = 'chosen_locale' // in this tab, until somebody signs in

export function chooseLanguage(locale: Locale): void {
  sessionStorage.setItem(CHOSEN_LOCALE, locale)
  savePlayerLocale(locale)
}

/** Call when somebody has signed in, whose account brings its own language. */
export function keepChosenLanguage(accountLocale: unknown): void {
  const chosen = sessionStorage.getItem(CHOSEN_LOCALE)
  sessionStorage.removeItem(CHOSEN_LOCALE)
  if (!isLocale(chosen) || chosen === accountLocale) return
  savePlayerLocale(chosen)
  savePreferredLocale(chosen).catch(() => {}) // then the account keeps its own
}
