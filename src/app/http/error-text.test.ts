import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { actionErrorText, apiErrorText } from './error-text'
import { ApiError } from './request'

const sent = { method: 'GET', path: '/a', timeout: 1, startedAt: 0, retried: false } as const
const failure = (facts: ConstructorParameters<typeof ApiError>[2], message = 'failed') =>
  new ApiError(message, sent, facts)

beforeEach(() => setLocale('en'))

test.each([
  ['a text from the backend is shown unchanged', failure({ status: 404, detail: 'Not Found' }), 'Not Found'],
  [
    'a text that the backend sends with a code is shown unchanged',
    failure({ status: 409, detail: { code: 'full', message: 'The city is full' } }),
    'The city is full',
  ],
  [
    'a 404 with an empty text says that the content does not exist',
    failure({ status: 404, detail: { code: 'gone', message: ' ' } }),
    'The requested content does not exist or has expired.',
  ],
  [
    'a timeout says that the request timed out',
    failure({ code: 'ECONNABORTED' }, 'timeout of 10000ms exceeded'),
    'Request timed out. Please try again.',
  ],
  [
    'a network failure says to check the connection',
    failure({ code: 'ERR_NETWORK' }),
    'Network connection failed. Check your connection and try again.',
  ],
  ['a 403 says that the player has no permission', failure({ status: 403 }), "You don't have permission to do that."],
  [
    'a 422 says that the request is invalid',
    failure({ status: 422 }),
    'Invalid request. Please refresh and try again.',
  ],
  [
    'a 503 says that the server is busy',
    failure({ status: 503 }),
    'The server is busy right now. Please try again later.',
  ],
  ['a 409 without a text says which action failed', failure({ status: 409 }), 'Signing in failed. Please try again.'],
  [
    'an error before the request says which action failed',
    new Error('a check before sending'),
    'Signing in failed. Please try again.',
  ],
  ['a thrown string says which action failed', 'a thrown text', 'Signing in failed. Please try again.'],
])('error message for a failed action: %s', (_, error, text) => expect(actionErrorText(error, 'signing in')).toBe(text))

test("an error that wraps a failed request is shown with that request's text", () => {
  const wrapped = new Error('stream lost', { cause: failure({ status: 403 }) })
  expect(apiErrorText(wrapped)).toBe("You don't have permission to do that.")
  const late = new Error('stream lost', { cause: failure({ code: 'ECONNABORTED' }) })
  expect(apiErrorText(late)).toBe('Request timed out. Please try again.')
  expect(apiErrorText(failure({ status: 401 }))).toBe('Something went wrong. Please try again.')
})
