import { currentLocale } from '@/app/messages/catalogue'

/** For texts that only the gallery shows, which are therefore not in the message catalogue. */
export const say = (en: string, zh: string): string => (currentLocale() === 'zh' ? zh : en)
