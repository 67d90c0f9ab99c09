/** Gives each folder of pictures and maps a version, so that browsers can keep its files without asking for changes. */
import { createHash, type Hash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join, relative, sep } from 'node:path'

const VERSIONS = 'assets/versions'

/** Returns a hash of the files in each folder below `root`, by the folder's path. */
function hashFolders(root: string): [path: string, version: string][] {
  const hashes = new Map<string, Hash>()
  const files = readdirSync(root, { recursive: true, withFileTypes: true }).filter((entry) => entry.isFile())
  for (const { name, parentPath } of files.sort((a, b) => (a.name < b.name ? -1 : 1))) {
    const path = relative(root, parentPath).replaceAll(sep, '/')
    const hash = hashes.get(path) ?? createHash('sha256')
    hashes.set(path, hash.update(`${name}\0`).update(readFileSync(join(parentPath, name))))
  }
  hashes.delete('') // the code's files, which have a hash in their names
  return [...hashes].map(([path, hash]) => [path, hash.digest('base64url').slice(0, 8)])
}

/**
 * Adds the versions of all folders in `pictures/assets` to a build: to its page, from which the client takes them for its
 * addresses, and as one empty file each in `assets/versions/`, for the web server.
 */
export function addAssetVersions(build: string, pictures = build): void {
  removeAssetVersions(build)
  const versions = hashFolders(join(pictures, 'assets'))
  mkdirSync(join(build, VERSIONS))
  for (const [, version] of versions) writeFileSync(join(build, VERSIONS, version), '')
  const content = versions.map((version) => version.join('=')).join(' ')
  editPage(build, (html) => html.replace('  </head>', `    <meta name="asset-versions" content="${content}" />\n$&`))
}

/** Makes browsers ask for every picture again, for as long as pictures are being drawn. */
export function removeAssetVersions(build: string): void {
  rmSync(join(build, VERSIONS), { recursive: true, force: true })
  editPage(build, (html) => html.replace(/ *<meta name="asset-versions".*\n/, ''))
}

function editPage(build: string, edit: (html: string) => string): void {
  const page = join(build, 'index.html')
  writeFileSync(page, edit(readFileSync(page, 'utf8')))
}

/** Whether an address has a version of this build. If not, its page is older or newer, and must not keep the answer. */
export function isUpToDate(build: string, address = ''): boolean {
  const version = /[?&]v=([\w-]+)/.exec(address)?.[1]
  return version !== undefined && existsSync(join(build, VERSIONS, version))
}
