/** Builds the client for `npm start`. The build contains no pictures, so it needn't wait until they are drawn. */
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { isFile } from './files'

export const BUILT = '.built/client'
const FINGERPRINT_FILE = '.built/print'

/** A hash of everything that a build is made from. */
function fingerprint(): string {
  const sources = ['src', 'scripts/bundle'].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file)),
  )
  const settings = readdirSync('.').filter((file) => /^(\.env|index\.html|vite\.config|tsconfig|package)/.test(file))
  const hash = createHash('sha256')
  for (const file of [...sources, ...settings].filter(isFile).sort()) hash.update(file).update(readFileSync(file))
  const variables = Object.entries(process.env).filter(([name]) => name.startsWith('VITE_'))
  return hash.update(JSON.stringify(variables.sort())).digest('hex')
}

export async function buildIfChanged(): Promise<void> {
  const current = fingerprint()
  if (
    existsSync(join(BUILT, 'index.html')) &&
    existsSync(FINGERPRINT_FILE) &&
    readFileSync(FINGERPRINT_FILE, 'utf8') === current
  )
    return
  console.log('Building the client …')
  rmSync(FINGERPRINT_FILE, { force: true })
  const { build } = await import('vite')
  await build({ logLevel: 'error', build: { outDir: BUILT, copyPublicDir: false } })
  writeFileSync(FINGERPRINT_FILE, current)
}
