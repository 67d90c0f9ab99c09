import { expect, test } from 'vitest'
import { chooseBrowser, type Machine } from './chromium'

const MAC = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'
const WINDOWS = 'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe'

test.each<[string, Partial<Machine>, string[], ReturnType<typeof chooseBrowser>]>([
  ['a browser in PATH is used', {}, ['/usr/bin/chromium', '/snap/bin/chromium'], { file: '/usr/bin/chromium' }],
  ["Ubuntu's snap package is found", {}, ['/snap/bin/chromium'], { file: '/snap/bin/chromium' }],
  ['an app on macOS is found', { platform: 'darwin' }, [MAC], { file: MAC }],
  [
    'a program on Windows is found',
    { platform: 'win32', env: { PROGRAMFILES: 'C:\\Program Files' } },
    [WINDOWS],
    { file: WINDOWS },
  ],
  ["as root on Debian, Debian's package is installed", { isDebian: true, isRoot: true }, [], { install: 'debian' }],
  ['without root rights on Debian, a browser is downloaded', { isDebian: true }, [], { install: 'playwright' }],
  ['on other systems without a browser, one is downloaded', { platform: 'darwin' }, [], { install: 'playwright' }],
])('choosing a browser for the tests: %s', (_, machine, programs, choice) => {
  const usual = { platform: 'linux', env: { PATH: '/usr/local/bin:/usr/bin' }, isDebian: false, isRoot: false }
  expect(chooseBrowser({ ...usual, ...machine, isProgram: (file) => programs.includes(file) })).toEqual(choice)
})
