/*
 * Guards the wiki articles against two kinds of drift. The first test reduces each article to its
 * shape and compares the two languages, so that a paragraph or fact added to one alone is noticed.
 * The second pulls the screen names out of the articles and release notes by a pattern per
 * language, and looks each up among the interface texts of that same language. Wording and meaning
 * are not compared, so a translation that says something else still passes.
 */
import { expect, test } from 'vitest'
import type { Texts } from '@/app/messages/catalogue'
import { releaseNotes } from '@/game/navigation/changelog/release-notes'
import type { Article, Articles } from '../wiki-entries'
import en from './en'
import zh from './zh'

test('every article has the same parts in both languages', () => {
  // The shape of one article: paragraph count, whether the tip is absent, fact count, and the
  // placeholders in order of appearance, or null if there are none. The English restaurant article
  // gives [3, true, 5, ['{wageSupport}']]. A placeholder misspelled or dropped in one language
  // therefore shows up as a difference.
  const parts = ({ body, you, facts }: Article) => [body.length, !you, facts.length, body.join().match(/\{\w+\}/g)]
  // The entries become an array, which makes order count: both files must list their articles in
  // the same sequence, not merely have the same keys. The id goes along so that a failure tells
  // which article differs.
  const shapeOf = (articles: Articles) => Object.entries(articles).map(([id, article]) => [id, parts(article)])
  // A mismatch in either direction fails, so an article present in only one language is caught as
  // well.
  expect(shapeOf(en)).toEqual(shapeOf(zh))
})

/**
 * Vite expands this glob at transform time, so the pattern and options have to be written as
 * literals. With eager and the default import, the result maps each file path directly to its
 * catalogue, with no promises to await. A catalogue placed outside a texts folder under src/game
 * is not picked up, and names found only there would be reported as missing.
 */
const catalogues = import.meta.glob<Texts>('/src/game/**/texts/{zh,en}.ts', { eager: true, import: 'default' })

/**
 * Collects the string values at any depth, leaving out object keys. The string check must come
 * first, since Object.values would split a string into its characters. Null and undefined become
 * an empty object, and numbers or functions yield nothing, so a text that a function builds can't
 * be found by the lookup.
 */
const textsIn = (tree: unknown): string[] =>
  typeof tree === 'string' ? [tree] : Object.values(tree ?? {}).flatMap(textsIn)

// In Chinese a name is whatever stands between the corner brackets. In English it is the
// capitalised words on either side of the › sign: "Recap › Town market" yields "Recap" and "Town
// market", and "Interact › Wallet › Treat" yields three names. A name mentioned without the sign,
// such as Story, is not checked. A second word in lower case is taken only if the pattern lists
// it, so a new name of that kind has to be added, or just its first word is looked up.
test.each([
  ['zh', zh, /(?<=「).+?(?=」)/g],
  ['en', en, /(City )?[A-Z]\w+(?= ›)|(?<=› )[A-Z]\w+( [A-Z]\w+| market| side career)?/g],
] as const)(
  'in %s, every screen name mentioned in wiki articles and release notes exists in the interface',
  (locale, articles, name) => {
    // Keeps to one language, so that a Chinese article can't pass on the strength of an English
    // label. The entries are pairs of path and catalogue, so the paths land in the list too; they
    // start with a slash and match no name.
    const onScreens = textsIn(Object.entries(catalogues).filter(([file]) => file.endsWith(`/${locale}.ts`)))
    // Articles are searched whole, including the tips and both halves of each fact, together with
    // the release notes in this language. A text without any name makes match return null, hence
    // the fallback to an empty array.
    const named = textsIn([articles, releaseNotes.map((note) => note[locale])]).flatMap(
      (text) => text.match(name) ?? [],
    )
    // Without this, a pattern that has stopped matching would leave nothing to look up, and the
    // next check would pass on an empty list.
    expect(named.length).toBeGreaterThan(0)
    // A name has to equal a complete interface text; being part of a longer sentence is not
    // enough. Comparing with an empty array, rather than testing a boolean, makes a failure print
    // the names that were not found.
    expect(named.filter((words) => !onScreens.includes(words))).toEqual([])
  },
)
