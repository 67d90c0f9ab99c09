import { currentLocale } from '@/app/messages/catalogue'

/** A text the backend wrote for players: one for every language, or one for each. */
export type SystemText = string | { zh: string; en: string }

export function isSystemText(value: unknown): value is SystemText {
  if (typeof value === 'string') return true
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return false
  return (
    Object.keys(value).length === 2 &&
    'zh' in value &&
    'en' in value &&
    typeof value.zh === 'string' &&
    typeof value.en === 'string'
  )
}

export function isNonEmptySystemText(value: unknown): value is SystemText {
  if (!isSystemText(value)) return false
  return typeof value === 'string' ? value !== '' : value.zh !== '' && value.en !== ''
}

export function resolveSystemText(text: SystemText, locale: string = currentLocale()): string {
  if (typeof text === 'string') return text
  if (locale !== 'zh' && locale !== 'en') throw new Error(`Unsupported display locale: ${locale}`)
  if (typeof text?.zh !== 'string' || typeof text.en !== 'string') {
    throw new Error('System text must include both zh and en')
  }
  return text[locale]
}
