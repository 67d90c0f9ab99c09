/** The drawn files on disk. Several runs and a server may use them at the same time. */
import { randomUUID } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { crc32 } from 'node:zlib'

/** These folders hold only drawn files: everything else in them is removed. */
const DRAWN_FOLDERS = ['public/assets', 'src/ui-kit/assets']
export const WORK_FOLDER = '.drawn'

/** The checksum of each file. */
export type Sums = Record<string, number>

function contentOf(path: string): Buffer | undefined {
  try {
    return readFileSync(path)
  } catch {
    return undefined
  }
}

/** Replaces a file atomically, so nobody reads half of it. Skips an unchanged file, so file watchers don't fire. */
export function writeWhole(root: string, file: string, bytes: Uint8Array): void {
  const path = join(root, file)
  if (contentOf(path)?.equals(bytes)) return
  const draft = join(root, WORK_FOLDER, 'drafts', randomUUID())
  for (const each of [draft, path]) mkdirSync(dirname(each), { recursive: true })
  writeFileSync(draft, bytes)
  renameSync(draft, path)
}

/** Whether the files on disk are those that were recorded. Another run may have overwritten one with an old version. */
export const areIntact = (root: string, sums: Sums): boolean =>
  Object.entries(sums).every(([file, sum]) => {
    const content = contentOf(join(root, file))
    return content !== undefined && crc32(content) === sum
  })

/** Removes files that are no longer drawn, so that they don't ship. */
export function removeOthers(root: string, wanted: Set<string>): void {
  const sweep = (folder: string): void => {
    for (const entry of readdirSync(join(root, folder), { withFileTypes: true })) {
      const file = `${folder}/${entry.name}`
      if (entry.isDirectory() && folders.has(file)) sweep(file)
      else if (!wanted.has(file)) rmSync(join(root, file), { recursive: true, force: true })
    }
  }
  const folders = new Set<string>()
  for (const file of wanted) for (let up = dirname(file); !folders.has(up); up = dirname(up)) folders.add(up)
  for (const folder of DRAWN_FOLDERS) if (existsSync(join(root, folder))) sweep(folder)
}
