import { afterEach, expect, test, vi } from 'vitest'
import { downloadCode } from '@/app/waiting/code-files'
import { loadGameAhead, loadNextScreens } from './load-ahead'

vi.mock('@/app/waiting/code-files', () => ({ downloadCode: vi.fn().mockRejectedValue(new Error('No line')) }))

afterEach(() => void vi.unstubAllGlobals())

test('nothing is loaded ahead with the data saver; a load that has failed is tried again by the next screen', async () => {
  vi.stubGlobal('navigator', { connection: { saveData: true } })
  await loadNextScreens()
  await loadGameAhead(() => true)
  expect(downloadCode).not.toHaveBeenCalled()
  vi.unstubAllGlobals()
  await loadNextScreens()
  await loadGameAhead(() => true)
  await loadGameAhead(() => true)
  expect(downloadCode).toHaveBeenCalledTimes(3)
})
