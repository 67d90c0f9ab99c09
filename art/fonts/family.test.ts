/*
 * Collects the Chinese characters written in the .ts, .vue and .json files of a folder, tests left
 * out, and fails with a list of those without a glyph in the pixel font, each with its file.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { pixelFont } from './family'

test.each(['src', 'local-world'])('the pixel font has every Chinese character that is written in %s', (folder) => {
  const { glyphs } = pixelFont()
  const missing = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /(?<!\.test)\.(ts|vue|json)$/.test(file))
    .flatMap((file) =>
      (readFileSync(`${folder}/${file}`, 'utf8').match(/\p{Script=Han}/gu) ?? [])
        .filter((character) => !glyphs.has(character.codePointAt(0)!))
        .map((character) => `${character} in ${file}`),
    )
  expect(missing).toEqual([])
})
