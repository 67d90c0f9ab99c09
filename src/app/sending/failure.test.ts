import { expect, test } from 'vitest'
import { ApiError } from '@/app/http/request'
import { meaningOf } from './failure'

const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const

test.each([
  // what came back                                  first press, another press
  ['nothing', { code: 'ERR_NETWORK' }, 'nothing', 'nothing'],
  ['nothing, for it never left', { wasOffline: true }, 'refused', 'nothing'],
  ['a refusal', { status: 422 }, 'refused', 'refused'],
  ['a refusal at the door', { status: 429 }, 'refused', 'nothing'],
  ['there is one already', { status: 409 }, 'echo', 'echo'],
  ['a failure', { status: 500, detail: 'Sorry.' }, 'nothing', 'nothing'],
  ['the refusal of a server in between', { status: 404, isBackends: false }, 'nothing', 'nothing'],
])('%s', (_, facts, first, again) => {
  const failure = new ApiError('failed', sent, facts)
  expect([meaningOf(failure, false), meaningOf(failure, true)]).toEqual([first, again])
})
