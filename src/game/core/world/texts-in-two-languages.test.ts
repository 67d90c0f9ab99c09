import { expect, test } from 'vitest'
import { isNonEmptySystemText, isSystemText, localizeDisplayTree, resolveSystemText } from './texts-in-two-languages'

test.each([
  ['', true, false],
  ['text', true, true],
  [{ zh: '早', en: 'Morning' }, true, true],
  [{ zh: '早', en: '' }, true, false],
  [{ zh: '早' }, false, false],
  [{ zh: 1, en: 'Morning' }, false, false],
  [{ zh: '早', en: 'Morning', fr: 'Matin' }, false, false],
])('the checks of the text %j return valid: %s, non-empty: %s', (value, isText, hasWords) => {
  expect([isSystemText(value), isNonEmptySystemText(value)]).toEqual([isText, hasWords])
})

test('a plain string is used for any language; a translated text throws for a language it lacks', () => {
  expect(resolveSystemText('text', 'fr')).toBe('text')
  expect(() => resolveSystemText({ zh: '早', en: 'Morning' }, 'fr')).toThrow('Unsupported display locale: fr')
})

test('texts within an object are translated; parts without translations stay the same object', () => {
  const plain = { n: [1, { deep: null }] }
  const tree = { title: { zh: '标题', en: 'Title' }, list: [plain, { zh: '一', en: 'One' }], plain }
  const shown = localizeDisplayTree(tree, 'en')
  expect(shown).toEqual({ title: 'Title', list: [plain, 'One'], plain })
  expect(shown.plain).toBe(plain)
  expect(localizeDisplayTree(plain, 'en')).toBe(plain)
  for (const incomplete of [{ zh: '标题' }, { zh: '标题', en: 'Title', id: 1 }]) {
    expect(() => localizeDisplayTree([incomplete], 'en')).toThrow('Display translation is incomplete')
  }
})
