import { expect, test, vi } from 'vitest'
import { waitUntilVisible } from './wait-until-visible'

test('a page opened in the background goes on when it is shown, or stops waiting when it is left', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const [goOn, leaving] = [vi.fn(), new AbortController()]
  const shown = waitUntilVisible(new AbortController().signal).then(goOn)
  const left = waitUntilVisible(leaving.signal)
  leaving.abort(new Error('left'))
  await expect(left).rejects.toThrow('left')
  expect(goOn).not.toHaveBeenCalled()
  hidden.mockReturnValue(false)
  document.dispatchEvent(new Event('visibilitychange'))
  await shown
})
