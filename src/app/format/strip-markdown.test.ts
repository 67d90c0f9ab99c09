import { expect, test } from 'vitest'
import { stripMarkdown } from './strip-markdown'

test('markdown leaves its words', () => {
  expect(stripMarkdown('## Title\n- **bold** `item`\n```\ncode\n```\n2、 *two*')).toBe('Title bold item two')
})
