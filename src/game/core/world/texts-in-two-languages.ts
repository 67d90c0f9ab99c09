/** For texts that the backend sends in two languages: picks the player's language, in one text or in a whole record. */
import { type Locale, currentLocale } from '@/app/messages/catalogue'

/** A text from the backend for players: either the same in all languages, or one for each language. */
export type SystemText = string | { zh: string; en: string }

export function isSystemText(value: unknown): value is SystemText {
  if (typeof value === 'string') return true
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return false
  if (!('zh' in value && 'en' in value)) return false
  return typeof value.zh === 'string' && typeof value.en === 'string' && Object.keys(value).length === 2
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

/** The type of a record after its texts in two languages have become plain strings. */
export type Localized<Value> = Value extends { zh: string; en: string }
  ? string
  : Value extends readonly (infer Item)[]
    ? Localized<Item>[]
    : Value extends object
      ? { [Key in keyof Value]: Localized<Value[Key]> }
      : Value

function localize(value: unknown, locale: Locale): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) {
    const items = value.map((item) => localize(item, locale))
    return items.some((item, index) => item !== value[index]) ? items : value
  }
  if ('zh' in value || 'en' in value) {
    if (!isSystemText(value)) throw new Error('Display translation is incomplete')
    return resolveSystemText(value, locale)
  }
  let copy: Record<string, unknown> | null = null
  for (const [key, field] of Object.entries(value)) {
    const localized = localize(field, locale)
    if (localized === field) continue
    copy ??= { ...value }
    copy[key] = localized
  }
  return copy ?? value
}

/** Puts all texts of a record into one language. Objects without texts in two languages are returned uncopied. */
export const localizeDisplayTree = <Value>(value: Value, locale: Locale = currentLocale()): Localized<Value> =>
  localize(value, locale) as Localized<Value>

const known: Record<Locale, WeakMap<object, unknown>> = { zh: new WeakMap(), en: new WeakMap() }

/** Like `localizeDisplayTree`, but caches the result for each record, so the record must never be mutated. */
export function localizeOnce<Value extends object>(value: Value): Localized<Value> {
  const locale = currentLocale()
  const translated = known[locale]
  if (!translated.has(value)) translated.set(value, localize(value, locale))
  return translated.get(value) as Localized<Value>
}
