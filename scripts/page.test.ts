import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { writePage } from './page'

test('the served page carries the deployment, the file does not', () => {
  const file = readFileSync('index.html', 'utf8')
  expect(file).not.toContain('name="app-locale"')
  expect(writePage(file, { locale: 'zh', guests: false })).toContain('<meta name="app-locale" content="zh" />')
})
