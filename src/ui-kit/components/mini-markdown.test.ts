import { expect, test } from 'vitest'
import { renderMiniMarkdown } from './mini-markdown'

test.each([
  [null, ''],
  ['one\ntwo\n  \nthree', '<p>one<br>two</p><p>three</p>'],
  ['## Title\n- ## a\nmore\n+ b', '<p>Title</p><ul><li>## a<br>more</li><li>b</li></ul>'],
  ['1、 甲\n- 乙', '<ol><li>甲</li><li>乙</li></ol>'],
  [
    '`x` ***both*** *a* *b* and 2 * 3',
    '<p><code>x</code> <em><strong>both</strong></em> <em>a</em> <em>b</em> and 2 * 3</p>',
  ],
  ['**a*b**', '<p>**a*b**</p>'],
  ['<img src=x onerror="go()"> &amp;', '<p>&lt;img src=x onerror="go()"&gt; &amp;amp;</p>'],
])('the Markdown text %j is rendered as %j', (text, markup) => expect(renderMiniMarkdown(text)).toBe(markup))

test('a Markdown text given as an object of translations throws a TypeError', () => {
  expect(() => renderMiniMarkdown(JSON.parse('{"zh":"好","en":"Good"}'))).toThrow(TypeError)
})
