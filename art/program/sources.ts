/** The code that a picture is drawn from, found by following imports: no list has to be kept by hand. */
import { createHash } from 'node:crypto'
import { readFileSync, statSync } from 'node:fs'
import { posix } from 'node:path'

/** Every file that a module needs at run time, itself among them, by its path from the project's root. */
export type Sources = Map<string, { digest: string; imports: string[] }>

const IMPORT = /(?:^(?:import|export) (?!type )(?:[\w\s,{}*$]+ from )?|\bimport\()['"]([^'"]+)['"]/gm

export const digestOf = (...parts: string[]): string =>
  createHash('sha256').update(parts.join('\0')).digest('base64url').slice(0, 22)

/** Leaves out packages: package-lock.json is in the fingerprint instead. */
function resolve(name: string, importer: string): string[] {
  if (!name.startsWith('.') && !name.startsWith('@/')) return []
  const path = name.startsWith('@/') ? `src/${name.slice(2)}` : posix.join(posix.dirname(importer), name)
  return [`${path}.ts`, path].filter((file) => statSync(file, { throwIfNoEntry: false })?.isFile()).slice(0, 1)
}

export function readSources(entry: string, sources: Sources = new Map()): Sources {
  if (sources.has(entry)) return sources
  const text = readFileSync(entry, 'utf8')
  const imports = [...text.matchAll(IMPORT)].flatMap(([, name]) => resolve(name!, entry))
  sources.set(entry, { digest: digestOf(text), imports })
  for (const file of imports) readSources(file, sources)
  return sources
}

export function withImports(sources: Sources, files: string[]): string[] {
  const found = new Set(files)
  for (const file of found) {
    const source = sources.get(file)
    if (!source) throw new Error(`${file} is named as the code of a picture, but its family does not import it`)
    for (const imported of source.imports) found.add(imported)
  }
  return [...found]
}

export const fingerprintOf = (sources: Sources, files: Iterable<string> = sources.keys()): string =>
  digestOf(...[...files].sort().map((file) => `${file} ${sources.get(file)!.digest}`))
