import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { listRoles } from '@/app/api/roles'
import { listWorlds } from '@/app/api/worlds'
import { USER_ID } from '@/app/session/session-keys'
import { findGuestHome, findGuestHomeAhead } from './guest-home'

vi.mock('@/app/api/roles')
vi.mock('@/app/api/worlds')

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.setItem(USER_ID, '7')
  vi.mocked(listRoles).mockResolvedValue({ roles: [], creation_blocked_reason: null })
  vi.mocked(listWorlds).mockResolvedValue({ worlds: [] })
})

test.each([
  ['needs no further request', () => {}, 1],
  ['is not used for another guest', () => localStorage.setItem(USER_ID, '8'), 2],
  ['is not used after a minute', () => vi.spyOn(Date, 'now').mockReturnValue(Infinity), 2],
])('a home that was found while the guest read %s', async (_, change, requests) => {
  await findGuestHomeAhead()
  change()
  await findGuestHome()
  expect(listRoles).toHaveBeenCalledTimes(requests)
})

test('nothing is requested ahead with the data saver', async () => {
  vi.stubGlobal('navigator', { connection: { saveData: true } })
  onTestFinished(() => void vi.unstubAllGlobals())
  await findGuestHomeAhead()
  expect(listRoles).not.toHaveBeenCalled()
})

test('a guest does not wait for an early request that gets no answer', async () => {
  vi.mocked(listRoles).mockReturnValueOnce(new Promise(() => {}))
  void findGuestHomeAhead()
  expect(await findGuestHome()).toBeNull()
  expect(vi.mocked(listRoles).mock.calls[0]?.[0]?.signal?.aborted).toBe(true) // else the browser would still wait for it
})
