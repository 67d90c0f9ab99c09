import { beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { routesWithoutScreens } from '@/app/routes/testing/routes-without-screens'
import { FakeBackend } from '@/app/testing/fake-backend'
import { landAfterAuthFlow, landAfterLogin } from './landing'
import { markNewUserGuideSeen } from './seen-new-user-guide'
import { readSurveyGate } from './survey-gate'

let backend: FakeBackend
const router = createRouter({ history: createMemoryHistory(), routes: routesWithoutScreens })
const shown = () => router.currentRoute.value.fullPath

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue() // the router warns of a path without a screen
  localStorage.clear()
  backend = new FakeBackend()
  await router.replace('/')
})

interface SignIn {
  seen?: boolean // has seen the guide for new players
  redirect?: string
  survey?: boolean // the survey is due
  last?: string // the user whose session ended in this tab
}

test.each<[string, SignIn, string]>([
  ['for the first time', {}, '/welcome'],
  ['again', { seen: true }, '/worlds'],
  ['from a game link', { redirect: '/world/w1?role_id=r1' }, '/world/w1?role_id=r1'],
  [
    'again after their session has ended there',
    { redirect: '/world/w1?role_id=r1', last: '7' },
    '/world/w1?role_id=r1',
  ],
  ['after somebody else was sent away from there', { redirect: '/world/w1?role_id=r1', last: '8' }, '/welcome'],
  ['after somebody else has left, on the page that they opened', { redirect: '/account', last: '8' }, '/account'],
  ['from a link to another site', { redirect: '//evil.example' }, '/welcome'],
  ['from a disguised one', { redirect: '/\\evil.example' }, '/welcome'],
  ['from one that browsers read as such', { redirect: '/\t/evil.example' }, '/welcome'],
  ['from a link that leads nowhere', { redirect: '/world/w1/old' }, '/welcome'],
  ['with the survey due', { redirect: '/worlds', survey: true }, '/survey?redirect=/worlds'],
])('a player who signs in %s lands where they should', async (_, { seen, redirect, survey, last }, path) => {
  sessionStorage.clear()
  if (last) sessionStorage.setItem('last_player', last)
  if (seen) markNewUserGuideSeen(7)
  await Promise.all([
    landAfterLogin(router, 7, redirect),
    backend.answer('/survey/current', 200, { required: survey ?? false }),
  ])
  expect([shown(), readSurveyGate()]).toEqual([path, { status: survey ? 'required' : 'passed' }])
})

test('the guide remembers who has seen it', async () => {
  const screens: string[] = []
  for (const player of [7, 7, 8]) {
    await Promise.all([landAfterLogin(router, player, null), backend.answer('/survey/current', 200, {})])
    screens.push(shown())
    markNewUserGuideSeen()
  }
  expect(screens).toEqual(['/welcome', '/worlds', '/welcome'])
})

test('a failed survey check holds nobody up', async () => {
  await Promise.all([landAfterLogin(router, 7, '/worlds'), backend.answer('/survey/current', 500)])
  expect(shown()).toBe('/worlds')
})

test('a registered guest goes on with the first role that can be played', async () => {
  const role = { role_id: 'r3', world_id: 'w1', pending_deletion: false, retirement_reason: 'inactive' }
  const roles = [
    { ...role, role_id: 'r1', pending_deletion: true },
    { ...role, role_id: 'r2', retirement_reason: 'banned' },
    role,
  ]
  await Promise.all([landAfterAuthFlow(router, '//evil.example'), backend.answer('/role/list', 200, { roles })])
  expect(shown()).toBe('/world/w1?role_id=r3')
})

test.each([
  ['no answer', 503],
  ['an answer without roles', 200],
])('a registered guest comes to the worlds with %s', async (_, status) => {
  await Promise.all([landAfterAuthFlow(router, null), backend.answer('/role/list', status, {})])
  expect(shown()).toBe('/worlds')
})
