/*
 * Drives the screen for a new resident from the outside, against a fake backend whose requests
 * wait until a test answers them or breaks them off. `openCreation` opens the screen and answers
 * its first requests from `USUAL`, except where a test passes its own answers, and `describeBo`
 * goes on to a complete form. The tests then decide when and how `/role/create` and `/role/list`
 * end, and compare the page text, the path, the stored draft and the requests that were sent. Some
 * tests near the end call the random choices and names directly.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import type { CreationDimension } from '@/app/api/roles'
import { savePlayerLocale } from '@/app/messages/catalogue'
import { readCommunityLinks } from '@/app/routes/community-links'
import { readAdmissionInvite, saveAdmissionInvite } from '@/app/session/kept-invites'
import { storeSessionResponse } from '@/app/session/session'
import { grantFor, type FakeBackend, type HeldRequest } from '@/app/testing/fake-backend'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import { useWorldStore } from '../worlds/world-store'
import WorldLobbyView from '../worlds/WorldLobbyView.vue'
import { randomRoleName } from './random-name'
import { isComplete, newDraft, randomizeChoices } from './resident-draft'
import RoleCreationView from './RoleCreationView.vue'

// Vitest moves this call above the imports, so the mock is in place before the screens are loaded.
vi.mock('../appearance/preload-looks')

const PATH = '/world/w1/create-role'
/**
 * The key under which the draft of user 7 for city `w1` lies in `sessionStorage`. It has to match
 * the key built in `useNewcomer`, or the checks for a deleted draft would pass without proving
 * anything.
 */
const DRAFT = 'kept:role_draft.7.w1'

/**
 * Label and value are the same, so a test can press a button by the value that it expects in the
 * request.
 */
const dimension = (key: string, values: string[], changes: Partial<CreationDimension> = {}): CreationDimension => ({
  key,
  name: key,
  hint: '',
  mode: 'single',
  min: 1,
  max: 1,
  personality: false,
  options: values.map((value) => ({ value, label: value })),
  ...changes,
})
/**
 * One dimension of each kind: a personality question, a required single choice, and an optional
 * list of at most two. A draft is complete without any `likes`, since `min` is 0.
 */
const dimensions = [
  dimension('voice', ['Terse', 'Chatty'], { personality: true }),
  dimension('home', ['Coast', 'Hills']),
  dimension('likes', ['Cats', 'Music', 'Rain'], { mode: 'multi', min: 0, max: 2 }),
]
const ann = { role_id: 'ann', role_name: 'Ann', world_id: 'w1', pending_deletion: false, retirement_reason: null }
const bo = { ...ann, role_id: 'bo', role_name: 'Bo' }

type Answers = Record<string, [status: number, body?: unknown]>
/**
 * Answers that let the form open: a known city, nothing that blocks creation, and 4 of 9 places
 * taken. The invitation check is used if a code is stored.
 */
const USUAL: Answers = {
  '/world/w1/info': [200, { name: 'Quay', roles: [] }],
  '/admission-invites/check': [200, { world_id: 'w1', world_name: 'Quay' }],
  '/role/list': [200, { roles: [], creation_blocked_reason: null }],
  '/role/creation-tags': [200, { dimensions }],
  '/role/world/w1/characters': [200, { role_count: 4, public_role_count: 4, max_roles: 9 }],
}

let backend: FakeBackend

beforeEach(async () => {
  backend = await signedInAfresh()
})

/** Opens the screen and answers its checks, which it requests all at once. */
async function openCreation(answers: Answers = {}) {
  // Requests from before this call are skipped, so a test can open the screen a second time while
  // an older request is still waiting.
  const before = backend.requests.length
  const creation = await openScreen(RoleCreationView, PATH)
  // `slice` copies the list, so requests that are sent during the loop stay unanswered and are
  // left to the test. A path that has no entry in either table makes the spread throw, which
  // exposes an unexpected request.
  for (const { path } of backend.requests.slice(before)) await backend.answer(path, ...(answers[path] ?? USUAL[path]!))
  await vi.waitFor(() => expect(creation.screen.text()).not.toContain('Getting Ready'))
  return creation
}

/**
 * Leads to step 3 with one choice in each required dimension. The spaces around the name let the
 * tests see that it is trimmed.
 */
async function describeBo(answers?: Answers) {
  const creation = await openCreation(answers)
  for (const button of ['Next', 'Terse', 'Next', 'Coast']) await creation.press(button)
  await creation.fill('Name', ' Bo ')
  return creation
}

// The `s` flag lets `.*` run across line breaks. Where a pattern begins with `STEP 1`, the form
// itself must still be there beside the message; in the other rows the message is enough.
test.each<[string, Answers, RegExp]>([
  ['the city is unknown', { '/world/w1/info': [404, { detail: 'No such city.' }] }, /No such city.*Back to worlds/s],
  ['creation is not allowed', { '/role/list': [200, { roles: [], creation_blocked_reason: 'Enough.' }] }, /Enough\./],
  ['the list of residents fails to load', { '/role/list': [400] }, /Loading characters failed.*Retry.*Back to worlds/s],
  [
    'the response has no list of residents',
    { '/role/list': [200, {}] },
    /Loading characters failed.*Retry.*Back to worlds/s,
  ],
  ['the options fail to load', { '/role/creation-tags': [500] }, /STEP 1.*Failed to load configuration.*Retry/s],
  ['the response has no options', { '/role/creation-tags': [200, {}] }, /STEP 1.*Failed to load configuration.*Retry/s],
  [
    'the resident count fails to load',
    { '/role/world/w1/characters': [400] },
    /STEP 1.*Loading world characters failed/s,
  ],
  ['the city is full', { '/role/world/w1/characters': [200, { public_role_count: 4, max_roles: 4 }] }, /Quay is full/],
])('the screen for a new resident shows a message when %s', async (_, answers, text) => {
  expect((await openCreation(answers)).screen.text()).toMatch(text)
})

// Decoded, the id is `../../auth/me?`. Put into the request path as it is, it would lead to a
// different endpoint, and its question mark would cut off the rest.
test('slashes in the id of a city are escaped in the request path', async () => {
  const { screen } = await openScreen(RoleCreationView, '/world/..%2F..%2Fauth%2Fme%3F/create-role')
  await backend.answer('/world/..%2F..%2Fauth%2Fme%3F/info', 404)
  await vi.waitFor(() => expect(screen.text()).toContain('Back to worlds'))
})

test('a guest who already has a resident is led to its game', async () => {
  // Has to be stored before the screen opens, because being a guest decides where the screen
  // leads.
  await storeSessionResponse({ ...grantFor(7), is_guest: true })
  const { path } = await openCreation({ '/role/list': [200, { roles: [ann] }] })
  // No `surface=fishtank` here, in contrast to a guest whose resident has just been created.
  expect(path()).toBe('/world/w1?role_id=ann')
})

test('an invitation is accepted even if the player has gone to the next step before the answer', async () => {
  const { fill, press, screen } = await openCreation()
  await press('I have an invitation')
  await fill('Invitation code', 'abc')
  await screen.get('.invite-entry').trigger('submit')
  // The check is still waiting at this point, so the answer arrives after the step that showed the
  // invitation form was left.
  await press('Next')
  await backend.answer('/admission-invites/check', 200, { world_id: 'w1', world_name: 'Quay' })
  await vi.waitFor(() => expect(screen.text()).toContain('You are invited to Quay.'))
})

describe('an invitation stored in the tab', () => {
  // Runs after the outer `beforeEach`, so the code is stored for the new session. The spaces and
  // small letters are deliberate input: the creation request further down carries `ABC`.
  beforeEach(() => saveAdmissionInvite('w1', ' abc '))

  test('is deleted and leads to the list of residents if it was used already', async () => {
    // `used_role_id` says that this player has already created a resident with the code, so there
    // is nothing left to create.
    const { path } = await openCreation({ '/admission-invites/check': [200, { world_id: 'w1', used_role_id: 'ann' }] })
    expect([path(), readAdmissionInvite('w1')]).toEqual(['/worlds/w1/roles', null])
  })

  test('is rejected in another city', async () => {
    const { screen } = await openCreation({ '/admission-invites/check': [200, { world_id: 'w2', world_name: 'Far' }] })
    expect(screen.text()).toContain('This invitation is for another world')
  })

  test('must be accepted before the resident is created, and is sent with that request', async () => {
    // The failed check leaves a code that is stored but not accepted, which is the state that has
    // to hold the creation back.
    const { press, screen } = await describeBo({ '/admission-invites/check': [500] })
    await press('Create character')
    await press('Retry')
    await backend.answer('/admission-invites/check', 200, { world_id: 'w1', world_name: 'Quay' })
    await vi.waitFor(() => expect(screen.text()).toContain('You are invited to Quay.'))
    // The first press of the button came before the invitation was accepted, and must not have
    // been remembered and sent later.
    expect(backend.paths()).not.toContain('/role/create')
    await press('Create character')
    expect((await backend.next('/role/create')).body).toMatchObject({ invite_code: 'ABC' })
  })

  test('is no longer shown as valid if somebody else has used it meanwhile', async () => {
    const { press, screen } = await describeBo()
    await press('Create character')
    await backend.answer('/role/create', 409, { detail: 'This invitation was used already.' })
    // After a failed creation the client checks the code again by itself. The old acceptance is
    // withdrawn, while the reason for the failed creation stays on the screen.
    await backend.answer('/admission-invites/check', 409, { detail: 'Somebody has used it.' })
    await vi.waitFor(() => expect(screen.text()).toContain('Somebody has used it.'))
    expect(screen.text()).toContain('This invitation was used already.')
    expect(screen.text()).not.toContain('You are invited')
  })

  test('does not open a full city if the player discards the invitation while it is being checked', async () => {
    const { press, screen } = await openCreation({
      '/admission-invites/check': [500],
      '/role/world/w1/characters': [200, { public_role_count: 4, max_roles: 4 }],
    })
    await press('Retry')
    await press('Continue without it')
    // The answer is a valid acceptance, but the code it belongs to was dropped while it was on its
    // way. `check` compares the two and ignores it.
    await backend.answer('/admission-invites/check', 200, { world_id: 'w1', world_name: 'Quay' })
    // The expected text may be there already, so the late answer gets time to do its work before
    // the comparison. Waiting for the text would end too early.
    await flushPromises()
    expect(screen.text()).toContain('Quay is full')
  })
})

describe('creating a resident', () => {
  test('sends what was chosen, and the same request again after a failure', async () => {
    const { press, path, screen } = await describeBo()
    // `Cats` is one choice too many, so it is ignored.
    for (const button of ['Rain', 'Music', 'Cats', 'Change look', 'Next', 'Next']) await press(button)
    await press('Create character')
    // A 500 does not tell whether the resident was created, which is why the client asks for the
    // list next.
    const first = await backend.answer('/role/create', 500)
    // `likes` keeps the order in which the buttons were pressed. The detour through the first step
    // has changed nothing.
    expect(first.body).toEqual({
      request_id: expect.stringMatching(/^[\da-f-]{36}$/),
      name: 'Bo',
      gender: 'male',
      tags: { voice: 'Terse', home: 'Coast', likes: ['Rain', 'Music'] },
      appearance: newDraft().appearance,
      world_id: 'w1',
    })
    await backend.answer('/role/list', 200, { roles: [] }) // the client looks for the resident
    await vi.waitFor(() => expect(screen.text()).toContain('The server is busy'))
    await press('Create character')
    await backend.answer('/role/list', 200, { roles: [] }) // the same check before the second request
    const second = await backend.answer('/role/create', 200, { world_id: 'w1', role_id: 'bo' })
    await vi.waitFor(() => expect(path()).toBe('/world/w1?role_id=bo'))
    // Equal bodies include the same `request_id`. The empty storage shows that the draft and the
    // record of the sent request are both gone.
    expect([second.body, Object.keys(sessionStorage)]).toEqual([first.body, []])
  })

  test('reports success if only the game fails to open, and sends no second request', async () => {
    const { press, path, screen, cutOff } = await describeBo()
    // Cuts off the opening of the game, not the backend: the creation request below still gets its
    // answer.
    const reconnect = cutOff()
    await press('Create character')
    await backend.answer('/role/create', 200, { world_id: 'w1', role_id: 'bo' })
    await vi.waitFor(() => expect(screen.text()).toContain('Bo has moved in.'))
    reconnect()
    await press('Enter')
    // `Enter` uses the grant that has already arrived. One request in total proves that it does
    // not create Bo again.
    expect([path(), backend.paths().filter((path) => path === '/role/create').length]).toEqual([
      '/world/w1?role_id=bo',
      1,
    ])
  })

  test('requires the minimum number of choices, and names what is missing', async () => {
    const likes = dimension('likes', ['Cats', 'Music', 'Rain'], { mode: 'multi', min: 2, max: 3 })
    // `with` returns a changed copy, so the shared `dimensions` stay as they are for the other
    // tests.
    const { press, screen } = await describeBo({
      '/role/creation-tags': [200, { dimensions: dimensions.with(2, likes) }],
    })
    // One choice of the required two: the button must name the gap and send nothing. `Rain` then
    // fills it.
    for (const button of ['Cats', 'Create character']) await press(button)
    expect([screen.text(), backend.paths().includes('/role/create')]).toEqual([
      expect.stringContaining('Still missing: likes'),
      false,
    ])
    for (const button of ['Rain', 'Create character']) await press(button)
    await backend.next('/role/create')
  })

  test('leads a guest straight to the game, without the community page', async () => {
    await storeSessionResponse({ ...grantFor(7), is_guest: true })
    const { press, path } = await describeBo()
    await press('Create character')
    // The community link would send a registered player to the community page first. A guest skips
    // it and starts with `surface=fishtank`.
    await backend.answer('/role/create', 200, {
      world_id: 'w1',
      role_id: 'bo',
      community_link_url: 'https://chat.example',
    })
    await vi.waitFor(() => expect(path()).toBe('/world/w1?role_id=bo&surface=fishtank'))
  })

  test('is not repeated after a reload: if the resident exists by then, its game opens', async () => {
    const { press, screen } = await describeBo()
    await press('Create character')
    ;(await backend.next('/role/create')).breakOff()
    // Waits until the client has begun to look for the resident, and leaves that request open, so
    // the outcome is unknown when the screen goes away.
    await backend.next('/role/list')
    screen.unmount() // like a reload: nobody looks for the result any more
    // The list contains Bo and also forbids further residents. Finding Bo has to win, or the
    // player would see the refusal instead of the game.
    const { path } = await openCreation({ '/role/list': [200, { roles: [bo], creation_blocked_reason: 'Enough.' }] })
    expect([path(), sessionStorage.getItem(DRAFT)]).toEqual(['/world/w1?role_id=bo', null])
    expect(backend.paths().filter((path) => path === '/role/create')).toHaveLength(1)
  })

  test('announces a late success without touching the next resident in the form', async () => {
    const { press, fill, screen, path } = await describeBo()
    await press('Create character')
    ;(await backend.next('/role/create')).breakOff()
    ;(await backend.next('/role/list')).breakOff()
    await vi.waitFor(() => expect(screen.text()).toContain('Try again to be sure'))
    // From here on the form describes somebody else, so the success of Bo must neither empty it
    // nor open a game.
    await fill('Name', 'Cy')
    // Makes the client repeat its waiting look at the list now, without the delay between retries.
    window.dispatchEvent(new Event('online'))
    await backend.answer('/role/list', 200, { roles: [bo] })
    await vi.waitFor(() => expect(screen.text()).toContain('Character creation Bo: It went through after all.'))
    expect([screen.find('[role=alert]').exists(), path()]).toEqual([false, PATH])
    await press('Create character')
    // The late success has left the form usable: Cy goes out as a creation of its own.
    expect((await backend.next('/role/create')).body).toMatchObject({ name: 'Cy' })
  })

  test('creates no renamed resident if the first request succeeded after all, and keeps the new draft', async () => {
    const { press, fill, screen, path } = await describeBo()
    await press('Create character')
    for (const path of ['/role/create', '/role/list']) (await backend.next(path)).breakOff()
    await vi.waitFor(() => expect(screen.text()).toContain('Try again to be sure'))
    await fill('Name', 'Cy')
    // Unlike in the test before, the player asks for Cy while the fate of Bo is still open. The
    // client looks for Bo first, and finding him stops the second creation.
    await press('Create character')
    await backend.answer('/role/list', 200, { roles: [bo] })
    await vi.waitFor(() => expect(screen.text()).toContain('Bo has moved in.'))
    expect([path(), backend.paths().filter((path) => path === '/role/create')]).toEqual([PATH, ['/role/create']])
    await press('Enter')
    // The game that opens is Bo's, but the draft for Cy remains for a later visit.
    expect([path(), sessionStorage.getItem(DRAFT)]).toEqual([
      '/world/w1?role_id=bo',
      expect.stringContaining('"name":"Cy"'),
    ])
  })

  describe('again, with another option selected', () => {
    const creations = () => backend.requests.filter(({ path }) => path === '/role/create')

    /** Lets time pass until `isSo`, while the city lists `roles`. Returns the number of seconds. */
    async function passUntil(isSo: () => boolean, roles: object[] = []): Promise<number> {
      // Each round answers the list requests, lets their effects settle, and only then tests the
      // condition, so 0 means that no time had to pass. After 100 s it gives up and returns, and
      // the caller's comparison fails instead of the loop running on.
      for (let seconds = 0; ; seconds++) {
        for (const { path, answer } of backend.requests) if (path === '/role/list') answer(200, { roles })
        await flushPromises()
        if (isSo() || seconds > 99) return seconds
        await vi.advanceTimersByTimeAsync(1000)
      }
    }

    async function pressTwice(end: (first: HeldRequest) => void) {
      const creation = await describeBo()
      // Faked after the form is filled in, so that opening the screen still runs on real time.
      // `onTestFinished` restores the clock even if the test fails.
      vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
      onTestFinished(() => void vi.useRealTimers())
      await creation.press('Create character')
      end(creations()[0]!)
      await passUntil(() => creation.screen.find('[role=alert]').exists())
      // `Rain` makes the second request differ from the first, so it cannot pass as a plain
      // repetition.
      for (const button of ['Rain', 'Create character']) await creation.press(button)
      return creation
    }

    // The seconds count from the second press, as the wait for the alert lies inside `pressTwice`.
    // A rejection settles the first request, so nothing delays the next one. In the other two rows
    // the first request may still create Bo, and the client has to wait before it sends another.
    test.each<[string, (first: HeldRequest) => void, number]>([
      ['at once if the first one was rejected', ({ answer }) => answer(422, { detail: 'No.' }), 0],
      ['5 s later if the connection broke during the first one', ({ breakOff }) => breakOff(), 5],
      ['50 s later if the first one got no answer', () => {}, 50],
    ])('sends the second request %s', async (_, end, seconds) => {
      await pressTwice(end)
      expect(await passUntil(() => creations().length > 1)).toBe(seconds)
    })

    test('opens the game of the first resident if a slow backend has created it meanwhile', async () => {
      const { path } = await pressTwice(() => {})
      let looks = 0
      // The condition is tested once per round and holds at the ninth test, so 8 s pass with an
      // empty list before Bo appears in it.
      await passUntil(() => ++looks > 8)
      await passUntil(() => path() !== PATH, [bo])
      expect([path(), creations().length]).toEqual(['/world/w1?role_id=bo', 1])
    })
  })

  test.each([
    ['clears the form if it still describes that resident', 'Bo', /STEP 1.*Bo has moved in\./s],
    ['keeps the draft of another resident', 'Cy', /STEP 3.*Bo has moved in\./s],
  ])('announces a success after the form was reopened, and %s', async (_, name, text) => {
    const { press, screen } = await describeBo()
    await press('Create character')
    const creation = await backend.next('/role/create')
    screen.unmount()
    const again = await openCreation()
    await again.fill('Name', name)
    creation.answer(200, { world_id: 'w1', role_id: 'bo' })
    await vi.waitFor(() => expect(again.screen.text()).toMatch(text))
    // For Bo the second value has to be `false`, not `undefined`: a draft must still be stored,
    // just not one for Cy. The path stays, as the reopened screen announces the success and opens
    // no game.
    expect([again.path(), sessionStorage.getItem(DRAFT)?.includes('"name":"Cy"')]).toEqual([PATH, name === 'Cy'])
  })

  test('keeps the draft if the name is taken by an older resident', async () => {
    // A resident with the same name was there before the request. The client must not take him for
    // the result of this creation, which would delete the draft.
    const list: Answers = { '/role/list': [200, { roles: [bo], creation_blocked_reason: null }] }
    const { press, screen } = await describeBo(list)
    await press('Create character')
    await backend.answer('/role/create', 409, { detail: 'Somebody called Bo lives here already.' })
    await vi.waitFor(() => expect(screen.text()).toContain('Somebody called Bo'))
    // Opening at step 3 again shows that the draft was kept with its step.
    expect((await openCreation(list)).screen.text()).toContain('STEP 3')
  })

  test.each([409, 503])(
    'shows a late rejection (%d) once, on the screen that the player has opened meanwhile',
    async (status) => {
      const { press, router } = await describeBo()
      await press('Create character')
      const creation = await backend.next('/role/create')
      await router.push('/account')
      const { screen } = await openScreen(WorldLobbyView, '/worlds')
      creation.answer(status, { detail: 'This name is taken.' })
      if (status === 503) await backend.answer('/role/list', 200, { roles: [] }) // the client looks for the resident
      await vi.waitFor(() => expect(screen.text()).toContain('Character creation: This name is taken.'))
      window.dispatchEvent(new Event('online')) // repeats at once all requests that wait for a retry
      await flushPromises()
      // Splitting at a text that occurs once gives two pieces; a repeated message would give
      // three.
      expect(screen.text().split('This name is taken.')).toHaveLength(2)
    },
  )

  test('clears the draft, but does not open the game, if the player left the screen before the answer', async () => {
    const { press, path, router } = await describeBo()
    const worlds = useWorldStore()
    // Not awaited, because the answer is given on the next line. With the cities listed
    // beforehand, the late success has a list to refresh; otherwise `createRole` would not load
    // one.
    void worlds.loadWorlds()
    await backend.answer('/world/list', 200, { worlds: [] })
    await press('Create character')
    await router.push('/account')
    const community_link_url = 'https://chat.example/quay'
    await backend.answer('/role/create', 200, { world_id: 'w1', role_id: 'bo', community_link_url })
    // The links are kept although the player is elsewhere, so they also serve as the sign that the
    // success was handled.
    await vi.waitFor(() => expect(readCommunityLinks('w1').linkUrl).toBe(community_link_url))
    await backend.next('/world/list') // else the lobby would offer to create a first resident
    expect([path(), sessionStorage.getItem(DRAFT)]).toEqual(['/account', null])
  })
})

test('changing the language reloads the options for a new resident, and keeps the selection', async () => {
  const { press, screen } = await openCreation()
  for (const button of ['Next', 'Terse']) await press(button)
  savePlayerLocale('zh')
  // Same value, translated label: the selection is held by value and therefore survives the new
  // list of options.
  const voice = { ...dimensions[0]!, options: [{ value: 'Terse', label: '话少' }] }
  const { query } = await backend.answer('/role/creation-tags', 200, { dimensions: [voice] })
  await vi.waitFor(() => expect(screen.get('[aria-pressed=true]').text()).toBe('话少'))
  expect(query.locale).toBe('zh')
})

test.each([
  ['is unreadable', '{', /STEP 1/],
  ['has an appearance that is not offered', JSON.stringify({ step: 2, appearance: { hair_style: 99 } }), /STEP 1/],
  ['has an option that was removed', JSON.stringify({ step: 2, personality: { voice: 'Loud' } }), /Pick One In Each/],
])('a stored draft that %s does not break the screen for a new resident', async (_, kept, text) => {
  sessionStorage.setItem(DRAFT, kept)
  expect((await openCreation()).screen.text()).toMatch(text)
})

// The three values cover the lower end, the middle and the upper end of the range. For `likes`
// with `min` 2 and `max` 3 they ask for 2, 3 and 3 choices.
test.each([0, 0.5, 0.999])('random choices are complete and without duplicates if Math.random() is %d', (chance) => {
  vi.spyOn(Math, 'random').mockReturnValue(chance)
  const draft = { ...newDraft(), name: 'Bo' }
  const twoOrMore = dimension('likes', ['Cats', 'Music', 'Rain'], { mode: 'multi', min: 2, max: 3 })
  randomizeChoices(draft, dimensions.with(2, twoOrMore))
  expect(isComplete(draft, dimensions.with(2, twoOrMore))).toBe(true)
  expect([...new Set(draft.tags.likes)]).toEqual(draft.tags.likes)
})

test('"Random" keeps the selected gender, and random names match it', async () => {
  const { press, screen } = await openCreation()
  await press('female')
  for (let tries = 0; tries < 8; tries++) await press('Random')
  expect(screen.get('[aria-pressed=true]').text()).toContain('female')
  // Anchored at the start, where an English name has its given name. With 50 draws, a mix of both
  // lists would hardly pass by luck.
  const men = /^(Liam|Noah|Mason|Ethan|Lucas|Henry|Jack|Owen|Leo|Caleb)/
  const names = Array.from({ length: 50 }, () => randomRoleName('en', 'female', new Set()))
  expect(names.filter((name) => men.test(name))).toEqual([])
})

test.each([
  ['en', /^\w+ [A-Z]\. \w+$/],
  ['zh', /^\p{Script=Han}{3}$/u],
] as const)('random names in %s do not repeat, and do not run out after 400', (locale, last) => {
  const taken = new Set<string>()
  // 20 surnames times 20 given names, 10 for each gender, make exactly 400 names. The female ones
  // run out after 200, and the male ones fill the rest. Names are added in lower case, as
  // `randomRoleName` looks them up that way.
  for (let names = 0; names < 400; names++) taken.add(randomRoleName(locale, 'female', taken).toLowerCase())
  // A size of 400 means that no name came twice. The next English name gets an initial, like `Emma
  // A. Smith`; the next Chinese one is a name that is already taken.
  expect([taken.size, randomRoleName(locale, 'female', taken)]).toEqual([400, expect.stringMatching(last)])
})
