import { expect, test, vi } from 'vitest'
import * as failedRequests from '@/app/telemetry/failed-requests'
import { FakeBackend } from '../testing/fake-backend'
import { rawAuthPost, send } from './request'

test.each([
  ['a lost network', { code: 'ERR_NETWORK', message: 'Network Error', requestSent: true }],
  ['a timeout', { code: 'ECONNABORTED', message: 'timeout of 20ms exceeded', requestSent: true }],
  ['the caller', { code: 'ERR_CANCELED' }],
])('a request ended by %s fails with the matching error code', async (cause, error) => {
  const backend = new FakeBackend()
  const caller = new AbortController()
  const answer = expect(send({ method: 'GET', path: '/a', timeout: 20, signal: caller.signal })).rejects
  const request = await backend.next('/a')
  if (cause === 'a lost network') request.breakOff()
  if (cause === 'the caller') caller.abort()
  await answer.toMatchObject(error)
})

test.each([
  ['with a reason is recognised as sent by the backend', 422, { detail: 'No money today.' }, {}, true],
  ['in JSON without a reason is recognised as sent by the backend', 404, {}, {}, true],
  [
    'with the protocol version in its headers is recognised as sent by the backend',
    404,
    '',
    { 'X-KQR-Protocol-Version': '75' },
    true,
  ],
  ['in HTML is recognised as sent by a proxy, and its 404 becomes a 502', 404, '<h1>Not Found</h1>', {}, false],
  ["in HTML doesn't forbid anything to the player: its 403 becomes a 502", 403, '<h1>Blocked</h1>', {}, false],
  ['that is empty comes from a proxy, so its 403 becomes a 502', 403, '', {}, false],
  ['in HTML comes from a proxy, even if its status is 200', 200, '<h1>Back soon</h1>', {}, false],
])('an error response %s', async (_, status, body, headers, isBackends) => {
  const backend = new FakeBackend()
  const told = { status: isBackends ? status : 502, isBackends }
  const refused = expect(send({ method: 'POST', path: '/a' })).rejects.toMatchObject(told)
  await backend.answer('/a', status, body, headers)
  await refused
})

test('a request leaves out query values that are null or undefined; an empty response body becomes null', async () => {
  const backend = new FakeBackend()
  const query = { held: null, after: 0, all: false, none: undefined, text: 'a&b' }
  const [answer, request] = await Promise.all([
    send({ method: 'GET', path: '/a', query, acceptNotModified: true }),
    backend.answer('/a', 304),
  ])
  expect(answer.body).toBeNull()
  expect(request.query).toEqual({ after: '0', all: 'false', text: 'a&b' })
})

test('a failed request is reported without tokens, and its error contains nothing that was sent', async () => {
  const report = vi.spyOn(failedRequests, 'reportApiFailure')
  const backend = new FakeBackend()
  const token = 'c0ffee'.repeat(10)
  const [answer] = await Promise.allSettled([
    rawAuthPost(`/push/devices/${token}/opened`, { password: 'secret' }),
    backend.answer(`/push/devices/${token}/opened`, 404, { detail: 'Not Found' }, { 'x-request-id': 'r1' }),
  ])
  expect(report).toHaveBeenCalledWith(
    expect.objectContaining({
      method: 'POST',
      path: '/push/devices/{token}/opened',
      status: 404,
      playerFacingDetail: false,
      requestId: 'r1',
    }),
  )
  expect(JSON.stringify(answer)).not.toMatch(/secret|c0ffee/)
})
