/*
 * Guards the text catalogue in two ways. The first tests read the text files and the source code
 * itself, comparing keys and placeholders between the languages and looking for keys that no
 * loaded text defines. The others call the catalogue to check how texts are filled, which language
 * is chosen at the start, and when a change of language applies. The locale and the follow flag
 * are module state shared by all tests, so a hook resets them before each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { findScreen } from '@/ui-kit/registry/screens'
import {
  addTexts,
  followPlayerLocale,
  hasText,
  preferredPlayerLocale,
  savePlayerLocale,
  setLocale,
  type Texts,
  translate,
} from './catalogue'
import './game-texts'

const files = import.meta.glob<Texts>('/src/**/texts/{zh,en}.ts', { eager: true, import: 'default' })
const folders = [...new Set(Object.keys(files).map((file) => file.replace(/\/\w+\.ts$/, '')))]

/**
 * Reduces a path to its first two folders below `/src`: `/src/game/shell/texts/zh.ts` becomes
 * `/src/game/shell`.
 */
const roomOf = (file: string) => file.split('/').slice(0, 4).join('/')

function placeholders(texts: Texts[string]): unknown {
  // Duplicates are dropped and the rest sorted, because languages may repeat or reorder
  // placeholders: `{n} card | {n} cards` gives just `{n}`. A text without any gives an empty list.
  if (typeof texts === 'string') return [...new Set(texts.match(/\{\w+\}/g))].sort()
  return Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, placeholders(text)]))
}

test.each(folders)('%s has the same keys and placeholders in both languages', (folder) => {
  const [zh, en] = [files[`${folder}/zh.ts`], files[`${folder}/en.ts`]]
  expect(placeholders(en ?? {})).toEqual(placeholders(zh ?? {}))
})

const keysOf = (texts: Texts, path = ''): string[] =>
  Object.entries(texts).flatMap(([key, text]) =>
    typeof text === 'string' ? path + key : keysOf(text, `${path}${key}.`),
  )

test('every text key used in the code exists in the texts that are loaded with that code', () => {
  const sources = import.meta.glob<string>(['/src/**/*.{ts,vue}', '!/src/**/*.test.ts'], {
    eager: true,
    query: '?raw',
    import: 'default',
  })
  // Each key gets its folder as a prefix. A surface's texts load only with that surface, so a key
  // defined in another surface must not count as found.
  const written = new Set(Object.entries(files).flatMap(([file, texts]) => keysOf(texts, `${roomOf(file)}:`)))
  const namespaces = Object.values(files).flatMap(Object.keys).join('|')
  // Keys of two words are only recognized inside `translate()`, because event names look the same. `findScreen`
  // excludes screen ids.
  const named = new RegExp(`'((?:${namespaces})(?:\\.\\w+){2,})'|\\btranslate\\(\\s*'(\\w+\\.\\w+)'`, 'g')
  // A key passes if it is already loaded, written in the same folder as the source file, or the id
  // of a screen.
  const missing = Object.entries(sources).flatMap(([file, source]) =>
    Array.from(source.matchAll(named), ([, listed, called = '']) => listed ?? called)
      .filter((key) => !hasText(key) && !written.has(`${roomOf(file)}:${key}`) && !findScreen(key))
      .map((key) => `${file}: ${key}`),
  )
  expect(missing).toEqual([])
})

// Storage is cleared first, because `followPlayerLocale(true)` reads the stored language.
beforeEach(() => {
  localStorage.clear()
  followPlayerLocale(true)
})
afterEach(() => void vi.unstubAllGlobals())

test('a text gets its placeholders and plural form; one without a translation falls back to Chinese', () => {
  addTexts('zh', { test: { only: '只有中文', cards: '{n} 张 | {n} 张' } })
  addTexts('en', { test: { cards: '{n} card | {n} cards' } })
  setLocale('en')
  expect(translate('common.day_n', { n: 3 })).toBe('Day 3')
  expect([0, 1, 2].map((n) => translate('test.cards', { n }))).toEqual(['0 cards', '1 card', '2 cards'])
  expect(translate('test.only')).toBe('只有中文')
  // The inserted value is neither scanned for placeholders again nor read as a replacement
  // pattern, so `{action} $&` stays as it is.
  expect(translate('common.action_failed', { action: '{action} $&' })).toBe('{action} $& failed. Please try again.')
})

test('special characters in a text are kept, and a placeholder with the value null becomes empty', () => {
  addTexts('en', { test: { signs: 'you@example.com | $5 {} {constructor} {name}.' } })
  setLocale('en')
  // Without `n` there is no count, so the text isn't split at the bar. `{constructor}` stays
  // because only a value's own keys are filled in.
  expect(translate('test.signs', { name: null })).toBe('you@example.com | $5 {} {constructor} .')
})

test('setting the language updates the <html> element, and an unsupported language throws', () => {
  setLocale('zh')
  const { documentElement: root } = document
  expect([root.lang, root.dataset.locale]).toEqual(['zh-CN', 'zh'])
  expect(() => setLocale('fr')).toThrow('Unsupported player locale: fr')
  expect(root.lang).toBe('zh-CN')
})

// Only the browser's first language counts: `fr-FR` before `zh` gives English. A stored language
// that isn't supported is ignored.
test.each([
  [null, ['zh-TW', 'en'], 'zh'],
  [null, ['fr-FR', 'zh'], 'en'],
  ['en', ['zh-CN'], 'en'],
  ['fr', ['zh-CN'], 'zh'],
])('with the stored language %s, a browser that prefers %s starts in %s', (stored, languages, locale) => {
  if (stored) localStorage.setItem('kqr.player-locale', stored)
  vi.stubGlobal('navigator', { languages })
  expect(preferredPlayerLocale()).toBe(locale)
})

test("the operators' console keeps its language when the account's language changes", () => {
  savePlayerLocale('zh')
  followPlayerLocale(false)
  setLocale('zh')
  // While the console is open this only stores the choice, and `followPlayerLocale(true)` applies
  // it later.
  savePlayerLocale('en')
  expect(translate('common.retry')).toBe('重试')
  followPlayerLocale(true)
  expect(translate('common.retry')).toBe('Retry')
})

test("a language chosen in another tab applies here too, except in the operators' console", () => {
  // Browsers send `storage` events only to other tabs, so the event is dispatched by hand.
  const chooseElsewhere = (newValue: string) =>
    window.dispatchEvent(new StorageEvent('storage', { key: 'kqr.player-locale', newValue }))
  chooseElsewhere('zh')
  expect(translate('common.retry')).toBe('重试')
  followPlayerLocale(false)
  setLocale('zh')
  chooseElsewhere('en')
  expect(translate('common.retry')).toBe('重试')
})
