import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { getStreamTicket } from '@/app/api/game-state'
import { selectRoleWithRetry } from '@/app/api/select-role'
import { recordAiDataConsent } from '@/app/routes/ai-data-consent'
import { storeSessionResponse } from '@/app/session/session'
import { markSurveyRequired } from '@/app/session/survey-gate'
import { FakeBackend, grantFor, type HeldRequest } from '../testing/fake-backend'
import { enterWorldEarly } from './early-request'

const ENTRY = '/auth/select-role'
const TICKET = '/game/stream-ticket'
let backend: FakeBackend

beforeEach(async () => {
  localStorage.clear()
  backend = new FakeBackend()
  await storeSessionResponse(grantFor(7))
  recordAiDataConsent('7')
  history.replaceState(null, '', '/world/w1?role_id=r1')
})

test('the game takes the answers to the early requests', async () => {
  enterWorldEarly('w1')
  await backend.answer(ENTRY, 200, { role_id: 'r1' })
  expect(await selectRoleWithRetry('r1')).toEqual({ role_id: 'r1' })
  const ticket = getStreamTicket('w1', 'r1')
  await backend.answer(TICKET, 200, { ticket: 't1' })
  expect(await ticket).toEqual({ ticket: 't1' })
  expect(backend.paths()).toEqual([ENTRY, TICKET])
})

test.each([
  ['refuses the early request', 404],
  ['answers it without a ticket', 200],
])('the game asks for a ticket itself if the backend %s', async (_, status) => {
  enterWorldEarly('w1')
  const ticket = getStreamTicket('w1', 'r1')
  await backend.answer(TICKET, status, {})
  await backend.answer(TICKET, 200, { ticket: 't2' })
  expect(await ticket).toEqual({ ticket: 't2' })
})

test.each<[string, (request: HeldRequest, game: AbortController) => void]>([
  ['failed', (request) => request.answer(503)],
  ['was cancelled because the game began to enter again', (_, game) => game.abort()],
])("the game doesn't wait for the early ticket if the other early request %s", async (_, happen) => {
  const game = new AbortController()
  enterWorldEarly('w1')
  const entry = selectRoleWithRetry('r1', { signal: game.signal }).catch(() => {})
  happen(await backend.next(ENTRY), game)
  if (!game.signal.aborted) await backend.answer(ENTRY, 200, { role_id: 'r1' })
  await entry
  await backend.next(TICKET) // gets no answer
  const ticket = getStreamTicket('w1', 'r1')
  await backend.answer(TICKET, 200, { ticket: 't2' })
  expect(await ticket).toEqual({ ticket: 't2' })
})

test('the game asks for another ticket if the early one is too old', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  enterWorldEarly('w1')
  await backend.answer(TICKET, 200, { ticket: 't1' })
  await vi.advanceTimersByTimeAsync(5000)
  const ticket = getStreamTicket('w1', 'r1')
  await backend.answer(TICKET, 200, { ticket: 't2' })
  expect(await ticket).toEqual({ ticket: 't2' })
})

test('if the access token has expired, the early request finds it out, and is repeated with a new one', async () => {
  enterWorldEarly('w1')
  const entry = selectRoleWithRetry('r1')
  await backend.answer(ENTRY, 401)
  await backend.answer('/auth/refresh', 200, grantFor(7, 'new'))
  await backend.answer(ENTRY, 200, { role_id: 'r1' })
  expect(await entry).toEqual({ role_id: 'r1' })
  expect(backend.requests.map(({ headers }) => headers.get('Authorization'))).toEqual([
    'Bearer token-7',
    'Bearer token-7', // for the ticket
    null,
    'Bearer new',
  ])
})

test.each<[string, (request: HeldRequest) => void]>([
  ['the line broke', (request) => request.breakOff()],
  ['the backend was restarting', (request) => request.answer(503)],
])('if the early request failed because %s, the game sends its own at once', async (_, fail) => {
  enterWorldEarly('w1')
  fail(await backend.next(ENTRY))
  await Promise.resolve()
  const entry = selectRoleWithRetry('r1', { onRetry: () => expect.unreachable() })
  await backend.answer(ENTRY, 200, { role_id: 'r1' })
  expect(await entry).toEqual({ role_id: 'r1' })
})

test('an early request without an answer has the same time limit as any other', async () => {
  enterWorldEarly('w1')
  const entry = selectRoleWithRetry('r1', { retryStartedAtMs: Date.now() - 59_980 })
  await expect(entry).rejects.toMatchObject({ code: 'ECONNABORTED' })
})

test.each([
  ['another resident', () => {}, 'r2'],
  ['a new sign-in', () => storeSessionResponse(grantFor(8)), 'r1'],
])('the early answer is not used after %s', async (_, happen, role) => {
  enterWorldEarly('w1')
  await backend.answer(ENTRY, 200, { role_id: 'old' })
  void happen()
  const entry = selectRoleWithRetry(role)
  await backend.answer(ENTRY, 200, { role_id: 'new' })
  expect(await entry).toEqual({ role_id: 'new' })
})

test.each([
  ['nobody is signed in', () => localStorage.removeItem('access_token')],
  ['the player has not agreed to the AI', () => localStorage.removeItem('ai_data_use.2026-09-19.7')],
  ['the player must answer the survey first', markSurveyRequired],
  ['the URL names no resident', () => history.replaceState(null, '', '/world/w1')],
])('nothing is sent early if %s', (_, change) => {
  change()
  enterWorldEarly('w1')
  expect(backend.requests).toEqual([])
})
