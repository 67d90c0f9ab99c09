import { afterEach, expect, test, vi } from 'vitest'
import { FakeBackend } from '../testing/fake-backend'
import { send } from './http'
import { isAnswerLost } from './lost-answer'

afterEach(() => void vi.restoreAllMocks())

test.each([
  ['the line broke', 0, undefined, true],
  ['a gateway answered', 502, '<html>', true],
  ['the device was offline from the start', 0, undefined, false],
  ['the backend says what is wrong', 500, { detail: 'Closed for today.' }, false],
  ['it was refused', 409, undefined, false],
])('a request may have taken effect when %s', async (what, status, body, isLost) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!what.includes('offline'))
  const backend = new FakeBackend()
  const failure = send({ method: 'POST', path: '/a' }).catch((error: unknown) => error)
  const request = await backend.next('/a')
  if (status) request.answer(status, body)
  else request.breakOff()
  expect(isAnswerLost(await failure)).toBe(isLost)
})
