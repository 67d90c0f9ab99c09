import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { posix, win32 } from 'node:path'

const PACKAGE = 'chromium-headless-shell' // Debian's Chromium without a window, which is faster
const NAMES = [PACKAGE, 'chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome']

const WINDOWS_FOLDERS = ['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA']
const WINDOWS_FILES = ['Google\\Chrome\\Application\\chrome.exe', 'Microsoft\\Edge\\Application\\msedge.exe']
const MAC_FOLDERS = ['/Applications', '~/Applications']
const MAC_APPS = ['Google Chrome', 'Chromium', 'Microsoft Edge']
const LINUX_FILES = ['/opt/google/chrome/chrome', '/snap/bin/chromium']

/** If the setting CHROMIUM has this value instead of a path, Playwright uses the browser that it has installed. */
const PLAYWRIGHTS = 'playwright'

export interface Machine {
  platform: string
  env: Record<string, string | undefined>
  isDebian: boolean
  isRoot: boolean
  isProgram(file: string): boolean
}

/** Returns the paths where a browser may be installed. The folders in PATH come first; on Windows, they are ignored. */
function placesOn({ platform, env }: Machine): string[] {
  const { join, delimiter } = platform === 'win32' ? win32 : posix
  const folders = (env.PATH ?? env.Path ?? '').split(delimiter).filter(Boolean)
  const onPath = folders.flatMap((folder) => NAMES.map((name) => join(folder, name)))
  if (platform === 'win32')
    return WINDOWS_FOLDERS.flatMap((name) => env[name] ?? []).flatMap((folder) =>
      WINDOWS_FILES.map((file) => join(folder, file)),
    )
  if (platform !== 'darwin') return [...onPath, ...LINUX_FILES]
  const apps = MAC_FOLDERS.flatMap((folder) =>
    MAC_APPS.map((app) => join(folder.replace('~', env.HOME ?? ''), `${app}.app/Contents/MacOS/${app}`)),
  )
  return [...onPath, ...apps]
}

export function chooseBrowser(machine: Machine): { file: string } | { install: 'debian' | 'playwright' } {
  const file = placesOn(machine).find(machine.isProgram)
  if (file) return { file }
  return { install: machine.isDebian && machine.isRoot ? 'debian' : 'playwright' }
}

const thisMachine = (): Machine => ({
  platform: process.platform,
  env: process.env,
  isDebian: existsSync('/etc/os-release') && /^ID=debian/m.test(readFileSync('/etc/os-release', 'utf8')),
  isRoot: process.getuid?.() === 0,
  isProgram(file) {
    try {
      accessSync(file, constants.X_OK)
      return true
    } catch {
      return false
    }
  },
})

function run(command: string, args: string[]): void {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  const { status, stderr } = spawnSync(command, args, { env, encoding: 'utf8', stdio: ['ignore', 'ignore', 'pipe'] })
  if (status === 0) return
  const advice = 'Install Chrome or Chromium, or name one:\n  CHROMIUM=/path/to/chromium npm test'
  throw new Error(`The browser tests need Chromium, which could not be installed:\n${stderr}\n${advice}`)
}

/** Returns the path of the browser for the tests, and installs one if needed. Undefined means Playwright's own. */
export function findChromium(): string | undefined {
  const set = process.env.CHROMIUM
  if (set === PLAYWRIGHTS) return undefined
  if (set) {
    if (!existsSync(set)) throw new Error(`CHROMIUM names ${set}, which does not exist.`)
    return set
  }
  const chosen = chooseBrowser(thisMachine())
  if ('file' in chosen) return chosen.file
  console.log('Installing Chromium …')
  if (chosen.install === 'debian') {
    run('apt-get', ['update'])
    run('apt-get', ['install', '-y', '--no-install-recommends', PACKAGE])
    return findChromium()
  }
  const playwright = createRequire(import.meta.url).resolve('playwright-core/cli.js')
  run(process.execPath, [playwright, 'install', '--only-shell', 'chromium'])
  process.env.CHROMIUM = PLAYWRIGHTS // also for the processes that this one starts
  return undefined
}
