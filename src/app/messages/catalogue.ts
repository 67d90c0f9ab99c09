/**
 * Finds the texts that players read. A folder has its own texts in `texts/zh.ts` and `texts/en.ts`, each with
 * `export default { namespace: { key: 'text with a {name}' } }`. The texts of the entry screens and the shell load
 * first. `game-texts.ts` finds and loads all others. A key doesn't tell its folder: search for the key's last word.
 */
import { shallowRef } from 'vue'
import entryEn from '@/entry/texts/en'
import entryZh from '@/entry/texts/zh'
import shellEn from '@/game/shell/texts/en'
import shellZh from '@/game/shell/texts/zh'

export type Locale = 'zh' | 'en'

export interface Texts {
  [key: string]: string | Texts
}

const STORAGE_KEY = 'kqr.player-locale'
const FALLBACK: Locale = 'zh'

const texts: Record<Locale, Map<string, string>> = { zh: new Map(), en: new Map() }
const locale = shallowRef<Locale>(FALLBACK)
let followsPlayer = true // false in the operators' console, which is always in Chinese
let isForOperator = false

export function addTexts(language: Locale, tree: Texts, path = ''): void {
  for (const [key, text] of Object.entries(tree)) {
    if (typeof text === 'string') texts[language].set(path + key, text)
    else addTexts(language, text, `${path}${key}.`)
  }
}

/**
 * The text of a key such as `common.retry`, with its placeholders filled. Components that show it update when the
 * locale changes. If a text has two forms, `{n} card | {n} cards`, `count` selects one. By default, `count` is `n`.
 */
export function translate(key: string, values: Record<string, unknown> = {}, count = values.n): string {
  const language = isForOperator ? 'zh' : locale.value
  const text = texts[language].get(key) ?? texts[FALLBACK].get(key) ?? key
  return fill(count === undefined ? text : formFor(text, Number(count)), values)
}

/** Builds a text for the operators' console: in Chinese, whatever the player's locale is. */
export function forOperator(say: () => string): string {
  isForOperator = true
  try {
    return say()
  } finally {
    isForOperator = false
  }
}

/** Whether a text exists. Check this first if the key contains a value from the backend. */
export const hasText = (key: string): boolean => texts[locale.value].has(key) || texts[FALLBACK].has(key)

function formFor(text: string, count: number): string {
  const [one = text, other = one] = text.split(' | ')
  return count === 1 ? one : other
}

const fill = (text: string, values: Record<string, unknown>): string =>
  text.replace(/\{(\w+)\}/g, (mark, name: string) => (Object.hasOwn(values, name) ? String(values[name] ?? '') : mark))

export const currentLocale = (): Locale => locale.value

export const isLocale = (value: unknown): value is Locale => value === 'zh' || value === 'en'

function supported(value: string): Locale {
  if (!isLocale(value)) throw new Error(`Unsupported player locale: ${value}`)
  return value
}

export function setLocale(value: string): void {
  locale.value = supported(value)
  document.documentElement.dataset.locale = value
  document.documentElement.lang = value === 'zh' ? 'zh-CN' : 'en'
}

export function savePlayerLocale(value: string): void {
  if (followsPlayer) setLocale(value)
  localStorage.setItem(STORAGE_KEY, supported(value))
}

/** Call it with true on player screens, and with false in the console, which doesn't apply the player's locale. */
export function followPlayerLocale(follows: boolean): void {
  followsPlayer = follows
  if (follows) setLocale(preferredPlayerLocale())
}

export function preferredPlayerLocale(): Locale {
  const stored = localStorage.getItem(STORAGE_KEY)
  if (isLocale(stored)) return stored
  const language = navigator.languages?.[0] ?? navigator.language ?? 'en'
  return language.toLowerCase().split('-')[0] === 'zh' ? 'zh' : 'en'
}

// Follows a change of language in another tab, because the backend now sends its texts in the new language.
window.addEventListener('storage', ({ key, newValue }) => {
  if (key === STORAGE_KEY && isLocale(newValue) && followsPlayer) setLocale(newValue)
})

addTexts('zh', entryZh)
addTexts('en', entryEn)
addTexts('zh', shellZh)
addTexts('en', shellEn)
setLocale(preferredPlayerLocale())
