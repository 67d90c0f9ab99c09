/** The client's own texts, by which a tour finds the same controls in both languages. */
import { readdirSync } from 'node:fs'
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Texts } from '@/app/messages/catalogue'

export type Locale = 'en' | 'zh'

const texts: Record<Locale, Map<string, string>> = { en: new Map(), zh: new Map() }

function add(locale: Locale, tree: Texts, path = ''): void {
  for (const [key, text] of Object.entries(tree))
    if (typeof text === 'string') texts[locale].set(path + key, text)
    else if (!Array.isArray(text)) add(locale, text, `${path}${key}.`)
}

for (const file of readdirSync('src', { recursive: true, encoding: 'utf8' })) {
  const [, locale] = /[\\/]texts[\\/](en|zh)\.ts$/.exec(file) ?? []
  if (!locale) continue
  const { default: tree }: { default: Texts } = await import(pathToFileURL(resolve('src', file)).href)
  add(locale === 'en' ? 'en' : 'zh', tree)
}

export function textOf(locale: Locale, key: string): string {
  const text = texts[locale].get(key)
  if (text === undefined) throw new Error(`The catalogue has no text "${key}"`)
  return text
}
