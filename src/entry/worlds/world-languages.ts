import type { Locale } from '@/app/messages/catalogue'

/** What a new city can speak. */
export const WORLD_LANGUAGES: Locale[] = ['zh', 'en']

/** Each names itself, whatever the player reads. */
export const LANGUAGE_NAMES: Record<Locale, string> = {
  zh: 'pregame.world_create.locale_zh',
  en: 'pregame.world_create.locale_en',
}
