import { currentLocale } from '@/app/messages/catalogue'

/** The gallery's own texts, in the language it is opened in. */
export const say = (en: string, zh: string): string => (currentLocale() === 'zh' ? zh : en)
