import { expect, test } from 'vitest'
import { ApiError } from '@/app/http/request'
import { outcomeOf } from './failure'

const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const

test.each([
  // what came back                                  first press, another press
  ['a network failure leaves unknown whether the request took effect', { code: 'ERR_NETWORK' }, 'unknown', 'unknown'],
  [
    'a request that was sent offline had no effect, but an earlier attempt may have had one',
    { wasOffline: true },
    'noEffect',
    'unknown',
  ],
  [
    'a 422 means that neither the request nor an earlier attempt had an effect',
    { status: 422 },
    'noEffect',
    'noEffect',
  ],
  [
    'a 429 means that the request had no effect, but an earlier attempt may have had one',
    { status: 429 },
    'noEffect',
    'unknown',
  ],
  ['a 409 may mean that the request has already taken effect', { status: 409 }, 'maybeAlreadyDone', 'maybeAlreadyDone'],
  ['a 500 leaves unknown whether the request took effect', { status: 500, detail: 'Sorry.' }, 'unknown', 'unknown'],
  [
    'a 404 from a proxy leaves unknown whether the request took effect',
    { status: 404, isBackends: false },
    'unknown',
    'unknown',
  ],
])('%s', (_, facts, first, again) => {
  const failure = new ApiError('failed', sent, facts)
  expect([outcomeOf(failure, false), outcomeOf(failure, true)]).toEqual([first, again])
})
