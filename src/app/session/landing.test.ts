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
  ['for the first time opens the welcome page', {}, '/welcome'],
  ['again opens the world list', { seen: true }, '/worlds'],
  ['from a game link opens the game', { redirect: '/world/w1?role_id=r1' }, '/world/w1?role_id=r1'],
  [
    'again after an expired session returns to the game',
    { redirect: '/world/w1?role_id=r1', last: '7' },
    '/world/w1?role_id=r1',
  ],
  [
    "after another player's session has expired does not open that player's game",
    { redirect: '/world/w1?role_id=r1', last: '8' },
    '/welcome',
  ],
  [
    "after another player's session has expired still opens the requested account page",
    { redirect: '/account', last: '8' },
    '/account',
  ],
  ['from a link to another site opens the welcome page', { redirect: '//evil.example' }, '/welcome'],
  ['from a link to another site with a backslash opens the welcome page', { redirect: '/\\evil.example' }, '/welcome'],
  [
    'from a link to another site with a tab character opens the welcome page',
    { redirect: '/\t/evil.example' },
    '/welcome',
  ],
  ['from a link to a missing page opens the welcome page', { redirect: '/world/w1/old' }, '/welcome'],
  ['with a survey due opens the survey', { redirect: '/worlds', survey: true }, '/survey?redirect=/worlds'],
])('signing in %s', async (_, { seen, redirect, survey, last }, path) => {
  sessionStorage.clear()
  if (last) sessionStorage.setItem('tab_player', last)
  if (seen) markNewUserGuideSeen(7)
  await Promise.all([
    landAfterLogin(router, 7, redirect),
    backend.answer('/survey/current', 200, { required: survey ?? false }),
  ])
  expect([shown(), readSurveyGate()]).toEqual([path, { status: survey ? 'required' : 'passed' }])
})

test('the guide for new players is shown once to each player', async () => {
  const screens: string[] = []
  for (const player of [7, 7, 8]) {
    await Promise.all([landAfterLogin(router, player, null), backend.answer('/survey/current', 200, {})])
    screens.push(shown())
    markNewUserGuideSeen()
  }
  expect(screens).toEqual(['/welcome', '/worlds', '/welcome'])
})

test('a failed survey check does not stop the player after signing in', async () => {
  await Promise.all([landAfterLogin(router, 7, '/worlds'), backend.answer('/survey/current', 500)])
  expect(shown()).toBe('/worlds')
})

test('a guest who has registered continues with the first playable role', async () => {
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
  ['a failed request for roles', 503],
  ['an answer without roles', 200],
])('a guest who has registered lands on the world list after %s', async (_, status) => {
  await Promise.all([landAfterAuthFlow(router, null), backend.answer('/role/list', status, {})])
  expect(shown()).toBe('/worlds')
})
