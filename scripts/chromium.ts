import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const PACKAGE = 'chromium-headless-shell' // Debian's Chromium without a window, whose drawing takes long
const NAMES = [PACKAGE, 'chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome']

function onPath(): string | undefined {
  for (const folder of (process.env.PATH ?? '').split(delimiter))
    for (const name of NAMES) {
      const file = join(folder, name)
      try {
        accessSync(file, constants.X_OK)
        return file
      } catch {
        // not here
      }
    }
  return undefined
}

const isDebian = () => existsSync('/etc/os-release') && /^ID=debian/m.test(readFileSync('/etc/os-release', 'utf8'))

/** The browser for the tests: the setting CHROMIUM, else one on the PATH, else Debian's package. */
export function findChromium(): string {
  const set = process.env.CHROMIUM
  if (set) {
    if (!existsSync(set)) throw new Error(`CHROMIUM names ${set}, which does not exist.`)
    return set
  }
  const found = onPath()
  if (found) return found
  if (isDebian() && process.getuid?.() === 0) {
    console.log('Installing Chromium …')
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    for (const args of [['update'], ['install', '-y', '--no-install-recommends', PACKAGE]]) {
      const { status, stderr } = spawnSync('apt-get', args, {
        env,
        encoding: 'utf8',
        stdio: ['ignore', 'ignore', 'pipe'],
      })
      if (status !== 0) throw new Error(`apt-get ${args.join(' ')} failed:\n${stderr}`)
    }
    const installed = onPath()
    if (installed) return installed
  }
  const command = isDebian() ? `sudo apt-get install -y ${PACKAGE}` : 'CHROMIUM=/path/to/chromium npm test'
  throw new Error(`The browser tests need Chromium and found none. Install it, or name one:\n  ${command}`)
}
