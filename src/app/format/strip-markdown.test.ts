import { expect, test } from 'vitest'
import { stripMarkdown } from './strip-markdown'

test('stripping markdown keeps only the plain text', () => {
  expect(stripMarkdown('## Title\n- **bold** `item`\n```\ncode\n```\n2、 *two*')).toBe('Title bold item two')
})
