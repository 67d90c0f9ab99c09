/*
 * Fakes `document.hidden` to check both ways in which a wait can end, with two waits pending at
 * once.
 */
import { expect, test, vi } from 'vitest'
import { waitUntilVisible } from './wait-until-visible'

test('waiting for a visible page ends when the page is shown, and rejects when it is aborted', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const [goOn, leaving] = [vi.fn(), new AbortController()]
  const shown = waitUntilVisible(new AbortController().signal).then(goOn)
  const left = waitUntilVisible(leaving.signal)
  leaving.abort(new Error('left'))
  await expect(left).rejects.toThrow('left')
  // Aborting one wait must not end the other, which has its own signal and still sees a hidden
  // page.
  expect(goOn).not.toHaveBeenCalled()
  hidden.mockReturnValue(false)
  document.dispatchEvent(new Event('visibilitychange'))
  await shown
})
