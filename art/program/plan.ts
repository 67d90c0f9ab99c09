/** Lists a family's pictures, each with the fingerprint of its code and data. A new fingerprint means a redraw. */
import type { Family, Picture } from '../family'
import { digestOf, fingerprintOf, withImports, type Sources } from './sources'

export interface Planned {
  files: string[]
  fingerprint: string
}

/** Whether JSON keeps everything in a value. It loses functions and Maps. */
function isPlain(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return typeof value !== 'function'
  return (Array.isArray(value) || value.constructor === Object) && Object.values(value).every(isPlain)
}

export function planOf({ separateFolders = [], pictures }: Family, sources: Sources): Planned[] {
  const whole = fingerprintOf(sources)
  const shared = fingerprintOf(
    sources,
    [...sources.keys()].filter((file) => !separateFolders.some((folder) => file.startsWith(`${folder}/`))),
  )
  const codeOf = ({ data, code }: Picture): string =>
    (data ?? code) === undefined || !isPlain(data)
      ? whole
      : shared + fingerprintOf(sources, withImports(sources, code ?? []))
  return pictures().map((picture) => ({
    files: picture.files,
    fingerprint: digestOf(codeOf(picture), JSON.stringify([picture.files, picture.data])),
  }))
}
