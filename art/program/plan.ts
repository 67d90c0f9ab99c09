/** Lists a family's pictures, each with its print: a fingerprint of its code and data. A new print means a redraw. */
import type { Family, Picture } from '../family'
import { digestOf, fingerprint, withImports, type Sources } from './sources'

export interface Planned {
  files: string[]
  print: string
}

/** Whether JSON keeps everything in a value. It loses functions and Maps. */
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
