import { readdirSync } from 'node:fs'
import { join, sep } from 'node:path'

const FOLDERS = ['src', 'art', 'local-world', 'dev', 'e2e', 'scripts']

/** Returns the project's files with this ending and this word in their path, e.g. `.bench.ts` and `feed`. */
export const ownFiles = (ending: string, word = ''): string[] =>
  FOLDERS.flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file)),
  )
    .map((file) => file.replaceAll(sep, '/'))
    .filter((file) => file.endsWith(ending) && file.includes(word))
    .sort()
