import { beforeEach, expect, test, vi } from 'vitest'
import type { FakeBackend } from '@/app/testing/fake-backend'
import type { SurveyQuestion } from '@/app/api/survey'
import { readSurveyGate } from '@/app/session/survey-gate'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import SurveyView from './SurveyView.vue'

let backend: FakeBackend

const head = { required: true, title: 'Q' }
const questions: SurveyQuestion[] = [
  { ...head, id: 'likes', kind: 'multi', options: ['a', 'b', 'c'].map((id) => ({ id, label: id })), max_selections: 2 },
  { ...head, id: 'close', kind: 'scale', min: 1, max: 5, labels: { '1': 'far', '5': 'near' } },
  { ...head, id: 'wish', kind: 'text', max_length: 20 },
]
const survey = {
  required: true,
  submitted: false,
  enabled: true,
  trigger_day: 3,
  account_day: 3,
  title: 'T',
  intro: 'I',
}

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  backend = await signedInAfresh()
})

async function openSurvey(answer: object, path = '/survey') {
  const opened = await openScreen(SurveyView, path)
  await backend.answer('/survey/current', 200, { ...survey, ...answer })
  await vi.waitFor(() => expect(opened.screen.text()).not.toContain('Loading'))
  return opened
}

test('the survey is sent only when all required questions are answered; a reload keeps the answers', async () => {
  const { screen, press, submit, path } = await openSurvey({ questions })
  const alerts = () => screen.findAll('[role=alert]')
  const shown = () => alerts().flatMap((alert) => (alert.isVisible() ? alert.text() : []))
  for (const choice of ['a', 'b', 'c']) await press(choice)
  expect(shown()).toEqual(['!Pick at most 2 options'])
  await press('a')
  await press('c')
  await submit()
  expect([shown().length, backend.paths()]).toEqual([3, ['/survey/current']])
  await press('4')
  expect([shown().length, alerts().length], 'old errors keep their places, so that nothing moves').toEqual([1, 4])
  await screen.get('textarea').setValue('  ')
  const { screen: again } = await openSurvey({ questions }) // like a phone that has ended the page and opens it again
  expect([again.findAll('[aria-pressed=true]').length, again.get('textarea').element.value]).toEqual([3, '  '])
  await submit()
  const sent = await backend.answer('/survey/current/submit', 403, { detail: 'Not now.' })
  expect(sent.body).toEqual({ answers: { likes: ['b', 'c'], close: 4, wish: '  ' } })
  await vi.waitFor(() => expect(screen.text()).toContain('Not now.'))
  await submit()
  await backend.answer('/survey/current/submit')
  await vi.waitFor(() => expect(path()).toBe('/worlds'))
  expect([readSurveyGate(), Object.keys(sessionStorage)]).toEqual([{ status: 'passed' }, []])
})

test('an accepted survey is shown as completed even if the next screen fails to open', async () => {
  const { submit, screen, cutOff } = await openSurvey({ questions: [] })
  cutOff()
  await submit()
  await backend.answer('/survey/current/submit')
  await vi.waitFor(() => expect(screen.text()).toContain('Survey Completed'))
})

test.each([
  ['is shown as completed if the backend has the answers', { required: false, submitted: true }, 'Survey Completed'],
  ['shows the error if the backend does not have the answers', {}, 'Not like this.'],
])('a rejected survey %s', async (_, now, text) => {
  const { submit, screen, cutOff } = await openSurvey({ questions: [] })
  cutOff()
  await submit()
  await backend.answer('/survey/current/submit', 409, { detail: 'Not like this.' })
  await backend.answer('/survey/current', 200, { ...survey, ...now })
  await vi.waitFor(() => expect(screen.text()).toContain(text))
})

test('a required question of an unknown kind does not prevent sending the survey', async () => {
  const { submit } = await openSurvey({ questions: [{ ...head, id: 'new', kind: 'drawing' }] })
  await submit()
  expect((await backend.next('/survey/current/submit')).body).toEqual({ answers: {} })
})

test.each([
  ['/world/w1?role_id=r1', '/world/w1?role_id=r1'],
  ['/survey?redirect=/account', '/account'], // a sign-in came between
  ['/survey', '/worlds'],
  ['//evil.example', '/worlds'],
])('"Continue" on a completed survey with ?redirect=%s leads to %s', async (redirect, leadsTo) => {
  const path = `/survey?redirect=${encodeURIComponent(redirect)}`
  const { press, screen, path: shown } = await openSurvey({ required: false, submitted: true }, path)
  expect(screen.text()).toContain('The survey opens on day 3.')
  await press('Continue')
  expect(shown()).toBe(leadsTo)
})
