import { expect, test } from 'vitest'
import { chooseBrowser, type Machine } from './chromium'

const MAC = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'
const WINDOWS = 'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe'

test.each<[string, Partial<Machine>, string[], ReturnType<typeof chooseBrowser>]>([
  ['one on the path', {}, ['/usr/bin/chromium', '/snap/bin/chromium'], { file: '/usr/bin/chromium' }],
  ['Ubuntu keeps its own aside', {}, ['/snap/bin/chromium'], { file: '/snap/bin/chromium' }],
  ['macOS has apps', { platform: 'darwin' }, [MAC], { file: MAC }],
  [
    'Windows has folders',
    { platform: 'win32', env: { PROGRAMFILES: 'C:\\Program Files' } },
    [WINDOWS],
    { file: WINDOWS },
  ],
  ['Debian has a package', { isDebian: true, isRoot: true }, [], { install: 'debian' }],
  ['which takes rights', { isDebian: true }, [], { install: 'playwright' }],
  ['elsewhere', { platform: 'darwin' }, [], { install: 'playwright' }],
])('a browser for the tests: %s', (_, machine, programs, choice) => {
  const usual = { platform: 'linux', env: { PATH: '/usr/local/bin:/usr/bin' }, isDebian: false, isRoot: false }
  expect(chooseBrowser({ ...usual, ...machine, isProgram: (file) => programs.includes(file) })).toEqual(choice)
})
