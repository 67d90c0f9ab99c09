/** What a family draws, and from what: a picture is drawn anew when its print changes. */
import type { Family, Picture } from '../family'
import { digestOf, fingerprint, withImports, type Sources } from './sources'

export interface Planned {
  files: string[]
  print: string
}

/** Whether its JSON tells everything about a value; that of a function or a Map does not. */
function isPlain(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return typeof value !== 'function'
  return (Array.isArray(value) || value.constructor === Object) && Object.values(value).every(isPlain)
}

export function planOf({ apart = [], pictures }: Family, sources: Sources): Planned[] {
  const whole = fingerprint(sources)
  const shared = fingerprint(
    sources,
    [...sources.keys()].filter((file) => !apart.some((folder) => file.startsWith(`${folder}/`))),
  )
  const codeOf = ({ data, code }: Picture): string =>
    (data ?? code) === undefined || !isPlain(data)
      ? whole
      : shared + fingerprint(sources, withImports(sources, code ?? []))
  return pictures().map((picture) => ({
    files: picture.files,
    print: digestOf(codeOf(picture), JSON.stringify([picture.files, picture.data])),
  }))
}
