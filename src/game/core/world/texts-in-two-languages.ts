/** Where the backend writes in both languages, the player's is picked: of one text, or throughout a record. */
import { type Locale, currentLocale } from '@/app/messages/catalogue'

/** A text the backend wrote for players: one for every language, or one for each. */
export type SystemText = string | { zh: string; en: string }

export function isSystemText(value: unknown): value is SystemText {
  if (typeof value === 'string') return true
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return false
  if (!('zh' in value && 'en' in value)) return false // as most records of a story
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

/** The same record with every text that has two languages in the player's. */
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

/** Parts without such texts stay the very same objects. */
export const localizeDisplayTree = <Value>(value: Value, locale: Locale = currentLocale()): Localized<Value> =>
  localize(value, locale) as Localized<Value> // the type says what the walk does

const known: Record<Locale, WeakMap<object, unknown>> = { zh: new WeakMap(), en: new WeakMap() }

/** For records that are replaced and never changed: each is walked once for a language. */
export function localizeOnce<Value extends object>(value: Value): Localized<Value> {
  const locale = currentLocale()
  const translated = known[locale]
  if (!translated.has(value)) translated.set(value, localize(value, locale))
  return translated.get(value) as Localized<Value>
}
