import type { Locale } from '@/app/messages/catalogue'

export const WORLD_LANGUAGES: Locale[] = ['zh', 'en']

/** Text keys of the languages' names. Each name is in its own language, whatever the player's language is. */
export const LANGUAGE_NAMES: Record<Locale, string> = {
  zh: 'pregame.world_create.locale_zh',
  en: 'pregame.world_create.locale_en',
}
