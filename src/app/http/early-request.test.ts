import { beforeEach, expect, test } from 'vitest'
import { selectRoleWithRetry } from '@/app/api/select-role'
import { recordAiDataConsent } from '@/app/routes/ai-data-consent'
import { storeSessionResponse } from '@/app/session/session'
import { markSurveyRequired } from '@/app/session/survey-gate'
import { FakeBackend, grantFor, type HeldRequest } from '../testing/fake-backend'
import { selectRoleEarly } from './early-request'

const ENTRY = '/auth/select-role'
let backend: FakeBackend

beforeEach(async () => {
  localStorage.clear()
  backend = new FakeBackend()
  await storeSessionResponse(grantFor(7))
  recordAiDataConsent('7')
  history.replaceState(null, '', '/world/w1?role_id=r1')
})

test("the game takes the early request's answer, even if it has arrived before the game asks", async () => {
  selectRoleEarly()
  await backend.answer(ENTRY, 200, { role_id: 'r1' })
  expect(await selectRoleWithRetry('r1')).toEqual({ role_id: 'r1' })
  expect(backend.paths()).toEqual([ENTRY])
})

test('if the access token has expired, the early request finds it out, and is repeated with a new one', async () => {
  selectRoleEarly()
  const entry = selectRoleWithRetry('r1')
  await backend.answer(ENTRY, 401)
  await backend.answer('/auth/refresh', 200, grantFor(7, 'new'))
  await backend.answer(ENTRY, 200, { role_id: 'r1' })
  expect(await entry).toEqual({ role_id: 'r1' })
  expect(backend.requests.map(({ headers }) => headers.get('Authorization'))).toEqual([
    'Bearer token-7',
    null,
    'Bearer new',
  ])
})

test.each<[string, (request: HeldRequest) => void]>([
  ['the line broke', (request) => request.breakOff()],
  ['the backend was restarting', (request) => request.answer(503)],
])('if the early request failed because %s, the game sends its own at once', async (_, fail) => {
  selectRoleEarly()
  fail(await backend.next(ENTRY))
  await Promise.resolve()
  const entry = selectRoleWithRetry('r1', { onRetry: () => expect.unreachable() })
  await backend.answer(ENTRY, 200, { role_id: 'r1' })
  expect(await entry).toEqual({ role_id: 'r1' })
})

test('an early request without an answer has the same time limit as any other', async () => {
  selectRoleEarly()
  const entry = selectRoleWithRetry('r1', { retryStartedAtMs: Date.now() - 59_980 })
  await expect(entry).rejects.toMatchObject({ code: 'ECONNABORTED' })
})

test.each([
  ['another resident', () => {}, 'r2'],
  ['a new sign-in', () => storeSessionResponse(grantFor(8)), 'r1'],
])('the early answer is not used after %s', async (_, happen, role) => {
  selectRoleEarly()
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
  selectRoleEarly()
  expect(backend.requests).toEqual([])
})
