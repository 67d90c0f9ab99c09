import type { Labels } from '@/app/labels/data/labels'

export interface Pair {
  en: string
  zh: string
}

export type Locale = keyof Pair
export const LOCALES: readonly Locale[] = ['en', 'zh']

export const say = (en: string, zh: string): Pair => ({ en, zh })

export const labelOf = ([zh, en]: Labels[string]): Pair => say(en, zh)

export const inMoney = (sum: number): Pair => say(`$${sum}`, `${sum}元`)

/** Puts words into the braces of a text: `{name} eats {dish}`. */
export function fill({ en, zh }: Pair, words: Record<string, Pair | string>): Pair {
  const put = (text: string, locale: Locale) =>
    text.replaceAll(/\{(\w+)\}/g, (braces, key: string) => {
      const word = words[key]
      return word === undefined ? braces : typeof word === 'string' ? word : word[locale]
    })
  const sentence = put(en, 'en')
  return { en: sentence.charAt(0).toUpperCase() + sentence.slice(1), zh: put(zh, 'zh') }
}

export const listOf = (words: Pair[]): Pair =>
  say(new Intl.ListFormat('en').format(words.map(({ en }) => en)), words.map(({ zh }) => zh).join('、'))

/** The name that friends use: the first name, or the last two of three Chinese characters. */
export function callName(name: string, locale: Locale): string {
  if (locale === 'zh' && /^\p{Script=Han}{3}$/u.test(name)) return name.slice(1)
  return name.split(' ')[0]!
}

export const withNote = (text: Pair, note = '') => (note ? say(`${text.en} “${note}”`, `${text.zh}“${note}”`) : text)
