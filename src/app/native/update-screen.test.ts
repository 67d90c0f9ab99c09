import { beforeEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { openFakeShell } from '@/app/testing/fake-shell'

const shell = openFakeShell({ platform: 'android' })
vi.stubEnv('VITE_SITE_ORIGIN', 'https://city.example/')
const { showBootFailure, showBootProgress } = await import('./update-screen')

const part = (name: string) => document.querySelector(`.app-boot__${name}`)
const button = () => document.querySelector('button')

beforeEach(() => {
  setLocale('en')
  document.body.innerHTML = `<div class="app-boot"><div class="app-boot__mark">
    <div class="app-boot__title"></div><p class="app-boot__hint"></p></div></div>`
})

test.each([
  [{ stage: 'downloading', percent: 37, slow: false }, '37% downloaded. The game will open when ready.', undefined],
  [
    { stage: 'installing', percent: null, slow: true },
    'Installing the update. Please wait. The update is taking longer than usual. Please wait.',
    undefined,
  ],
  [
    { stage: 'checking', percent: null, slow: true },
    'The game will open when the check is complete. The version check is taking a while. You can keep waiting or reload.',
    'Reload',
  ],
] as const)('the update screen shows the progress %o', (progress, hint, retry) => {
  showBootFailure('unavailable')
  showBootProgress(progress)
  expect(part('hint')?.textContent).toBe(hint)
  expect(button()?.textContent).toBe(retry)
  expect(document.querySelector('.app-boot')?.role).toBe('status')
})

test('on Android, the message about a failed update does not mention the App Store', () => {
  showBootFailure('skipped_failed')
  expect(part('hint')?.textContent).toBe('The latest game update could not start. Try again later.')
})

test('clicking the retry button of a failed update twice starts one retry', () => {
  const retry = vi.fn()
  showBootFailure('download_failed', retry)
  button()?.click()
  button()?.click()
  expect(retry).toHaveBeenCalledOnce()
})

test('if the download page does not open, its address is shown and the download button stays enabled', async () => {
  shell.answers['AndroidDownloadLink.open'] = new Error('no browser')
  showBootFailure('native_too_old')
  button()?.click()
  await vi.waitFor(() => expect(part('hint')?.textContent).toContain('Open city.example/android in'))
  expect(button()?.disabled).toBe(false)
})
