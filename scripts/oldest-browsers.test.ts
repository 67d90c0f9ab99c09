/** Finds features that the oldest browsers lack, and that neither the linter reports nor the build replaces. */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const shipped = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.(ts|vue|css)$/.test(file) && !/\.(test|bench)\.ts$|\btesting\b/.test(file))
  .map((file) => ({ file, code: readFileSync(`src/${file}`, 'utf8').replace(/^@supports .*?^}/gms, '') }))

test.each([
  ['the units dvh, svh and lvh (multiply var(--px-vh) instead)', /\d[dsl]v[hw]\b/],
  [':has() (set a class instead)', /:has\(/],
  ['container queries (set a class instead)', /@container|\dcq(w|h|i|b|min|max)\b/],
  ['color-mix() outside @supports', /color-mix\(/],
  ['translate, scale and rotate as properties (use transform instead)', /^\s*(translate|scale|rotate): [^\n]+;$/m],
  ['subgrid', /: subgrid/],
  ['lookbehind in regular expressions', /\(\?<[=!]/],
  ["an array's with(), a canvas's roundRect()", /\.(with|roundRect)\(/],
])('the client must not use %s, which the oldest browsers lack', (_, use) => {
  expect(shipped.filter(({ code }) => use.test(code)).map(({ file }) => file)).toEqual([])
})
