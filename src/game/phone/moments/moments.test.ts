import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { MomentComment, MomentPerson, MomentPost } from '@/app/api/moments'
import { trackEvent } from '@/app/telemetry/analytics'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import MomentsPhonePanel from './MomentsPhonePanel.vue'
import { useMomentsStore } from './moments-store'

vi.mock('@/app/telemetry/analytics', { spy: true })

const AT = '0001-01-02T09:00:00'
const FEED = '/game/moments'
const HEAD = '/game/moments/head'

const person = (role_id: string): MomentPerson => ({ role_id, name: role_id, gender: 'male', appearance: null })
const comment = (id: number, by: string): MomentComment => ({
  id,
  author: person(by),
  reply_to: null,
  content: `${by} says ${id}`,
  created_at: AT,
})
const post = (id: number, by = 'ada', comments: MomentComment[] = []): MomentPost => ({
  id,
  author: person(by),
  content: `<b>post</b> ${id}`,
  created_at: AT,
  photo: null,
  like_count: 0,
  comment_count: comments.length,
  comments,
})
const feedOf = (ids: number[], next_before: number | null = null) => ({
  posts: ids.map((id) => post(id)),
  next_before,
  latest_id: ids[0] ?? 0,
})
const after = (ms: number, answer: object) => () => new Promise((resolve) => setTimeout(resolve, ms, answer))

async function openMoments(answers: Parameters<typeof enterScriptedWorld>[0]) {
  const world = await enterScriptedWorld(answers)
  const ui = useUiStore()
  await ui.openPhoneApp('moments')
  const panel = mount(MomentsPhonePanel, { attachTo: document.body })
  onTestFinished(async () => {
    panel.unmount()
    await wait(20_000) // until the toasts are gone
  })
  await wait()
  const body = panel.get('[data-shell-region=body]').element
  const shown = () => panel.findAll('[data-post-id]').map((card) => Number(card.attributes('data-post-id')))
  async function press(name: string) {
    const buttons = [...document.querySelectorAll('button')]
    buttons.find((button) => (button.getAttribute('aria-label') ?? button.textContent).includes(name))!.click()
    await wait()
  }
  return { ...world, ui, panel, body, shown, press }
}

test('a Moments feed that failed to load reloads automatically when the network is back', async () => {
  const { answers, panel, shown } = await openMoments({ [FEED]: refusal(400, 'No line') })
  expect(panel.get('[role=alert]').text()).toBe('No line')
  expect(panel.text()).not.toContain('No posts')

  answers[FEED] = () => feedOf([2, 1])
  window.dispatchEvent(new Event('online'))
  await wait()
  expect(shown()).toEqual([2, 1])
})

test('posts stay visible with a notice while offline, and Retry repeats a failed refresh', async () => {
  const { answers, panel, shown, press } = await openMoments({ [FEED]: () => feedOf([1]) })
  answers[FEED] = refusal(400)
  await press('Refresh')
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  window.dispatchEvent(new Event('offline'))
  await wait()
  online.mockRestore()
  expect([panel.get('.offline').text(), shown()]).toEqual(['Offline. Showing previously loaded posts.', [1]])

  answers[FEED] = () => feedOf([2, 1])
  await press('Retry')
  expect(shown()).toEqual([2, 1])
})

test('an empty friends feed links to the city feed', async () => {
  const { shown, press } = await openMoments({ [FEED]: ({ channel }) => feedOf(channel === 'friends' ? [] : [1]) })
  await press('Explore the city')
  expect(shown()).toEqual([1])
})

test('"New posts" scrolls to the top only once the posts have loaded, and then disappears', async () => {
  const { answers, body, shown, press } = await openMoments({
    [FEED]: () => feedOf([1]),
    [HEAD]: () => ({ latest_id: 2 }),
  })
  await wait(30_000)
  answers[HEAD] = after(3000, { latest_id: 1 })
  answers[FEED] = after(1000, feedOf([2, 1]))
  await wait(30_000)
  body.scrollTop = 300

  await press('New posts')
  expect(body.scrollTop).toBe(300)
  await wait(3000)
  expect([shown(), body.scrollTop]).toEqual([[2, 1], 0])
  expect(document.body.textContent).not.toContain('New posts')
})

test('if new posts fail to load and the player scrolls on, a reconnect does not move the feed', async () => {
  const { answers, body, shown, press } = await openMoments({
    [FEED]: () => feedOf([1]),
    [HEAD]: () => ({ latest_id: 2 }),
  })
  await wait(30_000)
  answers[FEED] = refusal(503)
  await press('New posts')
  answers[FEED] = () => feedOf([2, 1])
  body.scrollTop = 900
  body.dispatchEvent(new Event('scroll'))
  window.dispatchEvent(new Event('online'))
  await wait(10_000)
  expect([shown(), body.scrollTop]).toEqual([[1], 900])
  await press('New posts')
  expect([shown(), body.scrollTop]).toEqual([[2, 1], 0])
})

test('new posts and linked comments are scrolled into view even if loading takes several attempts', async () => {
  const scrolled = vi.spyOn(Element.prototype, 'scrollIntoView')
  const { answers, ui, panel, body, shown, press } = await openMoments({
    [FEED]: () => feedOf([1]),
    [HEAD]: () => ({ latest_id: 2 }),
    '/game/moments/1': refusal(503),
    '/game/moments/1/comments': () => ({ comments: [comment(57, 'bo')], next_after: null }),
  })
  await wait(30_000)
  body.scrollTop = 300
  answers[FEED] = refusal(503)
  await press('New posts')
  expect(body.scrollTop).toBe(300)
  answers[FEED] = () => feedOf([2, 1])
  window.dispatchEvent(new Event('online'))
  await wait()
  expect([shown(), body.scrollTop]).toEqual([[2, 1], 0])

  ui.openMoment('post', 1, 57)
  await wait()
  answers['/game/moments/1'] = () => post(1)
  await wait(2000)
  expect(scrolled.mock.contexts).toContain(panel.get('.discussion').element)
})

test('each page keeps its scroll position, even if a feed refresh finishes while a post is open', async () => {
  const { answers, ui, body, press } = await openMoments({
    [FEED]: () => feedOf([1]),
    [HEAD]: () => ({ latest_id: 1 }),
    '/game/moments/1': () => post(1),
    '/game/moments/1/comments': () => ({ comments: [], next_after: null }),
  })
  body.scrollTop = 300
  answers[FEED] = after(1000, feedOf([1]))
  await press('Refresh')
  ui.openMoment('post', 1)
  await wait()
  expect(body.scrollTop).toBe(0)
  body.scrollTop = 40
  await wait(1000)
  expect(body.scrollTop).toBe(40)

  ui.setMomentsChannel('friends')
  await wait()
  expect(body.scrollTop).toBe(300)
})

test('Retry requests the older posts that failed to load, and the loaded posts stay visible', async () => {
  const { answers, askedFor, shown, press } = await openMoments({ [FEED]: () => feedOf([4, 3], 3) })
  answers[FEED] = refusal(400, 'No line')
  await press('Older posts')
  expect(shown()).toEqual([4, 3])

  answers[FEED] = () => ({ ...feedOf([3, 2]), latest_id: 5 })
  await press('Retry')
  expect(shown()).toEqual([4, 3, 2])
  expect(askedFor(FEED).map(({ before }) => before)).toEqual([undefined, '3', '3'])
  expect(document.body.textContent).toContain('New posts')
})

test.each([
  ['post', '1', '/game/moments/1/comments', 'after'],
  ['likes', '1', '/game/moments/1/likes', 'before'],
  ['activity', '', '/game/moments/activity', 'before'],
  ['profile', 'ada', FEED, 'before'],
] as const)('the %s page loads older entries from its cursor and appends them', async (kind, id, path, cursor) => {
  const pageOf = (n: number, next: number | null) => ({
    posts: [post(n, `writer${n}`)],
    comments: [comment(n, `writer${n}`)],
    people: [person(`writer${n}`)],
    activities: [{ ...comment(1, `writer${n}`), kind: 'like' }], // a like has no id of its own
    next_after: next,
    next_before: next,
  })
  const { ui, panel, press } = await openMoments({
    '/game/moments/1': () => post(1),
    '/game/moments/profiles/ada': () => ({ person: person('ada') }),
    [path]: (query) => (query[cursor] === '5' ? pageOf(4, null) : pageOf(5, 5)),
  })
  ui.openMoment(kind, id)
  await wait()
  await press('Older posts')
  expect(panel.text()).toMatch(/writer5.*writer4.*reached the end/s)
})

test('a profile loads the posts of its owner only once; a later visit reloads only the signature', async () => {
  const profileOf = (signature: string) => () => ({ person: person('mei'), signature, is_self: true })
  const { answers, ui, panel, askedFor, press } = await openMoments({
    [FEED]: () => feedOf([1]),
    '/game/moments/profiles/mei': profileOf('Newly here'),
  })
  await press('My posts')
  await press('Friends')
  answers['/game/moments/profiles/mei'] = profileOf('At home')
  ui.openMoment('profile', 'mei')
  await wait()
  expect(panel.text()).toContain('At home')
  expect(askedFor(FEED).slice(1)).toEqual([{ role_id: 'mei', channel: 'city', author_id: 'mei' }])
})

test('the feed checks for new posts only while it is visible', async () => {
  const { answers, ui, askedFor } = await openMoments({
    [FEED]: () => feedOf([1]),
    [HEAD]: () => ({ latest_id: 1 }),
    '/game/moments/1': () => post(1),
  })
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  await wait(30_000)
  hidden.mockRestore()
  ui.openMoment('photo', 1)
  await wait(30_000)
  expect([askedFor(HEAD).length, askedFor('/game/moments/1').length]).toEqual([0, 1])

  answers[HEAD] = refusal(400)
  ui.setMomentsChannel('friends')
  await wait(30_000)
  expect(askedFor(HEAD)).toHaveLength(1)
})

test('a slowly loading photo page starts at the top, and the feed keeps its scroll position on return', async () => {
  const { ui, body } = await openMoments({
    [FEED]: () => feedOf([1]),
    '/game/moments/1': after(1000, post(1)),
  })
  body.scrollTop = 300
  ui.openMoment('photo', 1)
  await wait()
  expect(body.scrollTop).toBe(0)
  ui.setMomentsChannel('friends')
  await wait(1000)
  expect(body.scrollTop).toBe(300)
})

/** Fakes the IntersectionObserver. Returns a function that brings the last observed element into view. */
function watchSightings() {
  const sightings: ((seen: object[]) => void)[] = []
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe = vi.fn()
      disconnect = vi.fn()
      constructor(see: (seen: object[]) => void) {
        sightings.push(see)
      }
    },
  )
  return async () => {
    sightings.at(-1)?.([{ isIntersecting: true }])
    await wait()
  }
}

test('a photo that failed to load can be retried; one that arrives after leaving the page is discarded', async () => {
  const held = vi.spyOn(URL, 'createObjectURL')
  const { answers, ui, panel, press } = await openMoments({ [FEED]: () => feedOf([1]) })
  const comeNear = watchSightings()
  answers['/game/moments/1'] = () => ({ ...post(1), photo: { place_name: 'Pool' } })
  ui.openMoment('photo', 1)
  await wait()
  await comeNear()
  expect(panel.get('.moment-photo [role=alert]').text()).toBe('The photo could not load')

  answers['/game/moments/1/photo'] = after(1000, {})
  await press('Retry')
  expect(panel.find('.moment-photo [role=status]').exists()).toBe(true)
  ui.setMomentsChannel('friends')
  await wait(1000)
  expect(held).not.toHaveBeenCalled()
})

test('content from blocked residents is hidden on every page, and posts are rendered as plain text', async () => {
  const comments = [comment(7, 'bo'), comment(8, 'ada')]
  const activity = { kind: 'comment', post_id: 1, post_content: '', created_at: AT, role_has_read: true }
  const { ui, panel } = await openMoments({
    '/game/blocks': () => ({ roles: [{ role_id: 'bo' }] }),
    [FEED]: () => ({ ...feedOf([2]), posts: [post(2, 'bo'), post(1, 'ada', comments)] }),
    '/game/moments/1': () => post(1, 'ada', comments),
    '/game/moments/1/comments': () => ({ comments, next_after: null }),
    '/game/moments/2': () => post(2, 'bo'),
    '/game/moments/2/comments': () => ({ comments, next_after: 8 }),
    '/game/moments/profiles/bo': () => ({ person: person('bo'), signature: 'Hear me' }),
    '/game/moments/1/likes': () => ({ people: [person('bo'), person('ada')], next_before: null }),
    '/game/moments/activity': () => ({
      activities: comments.map((one) => ({ ...one, ...activity })),
      next_before: null,
    }),
  })
  expect(panel.text()).toContain('<b>post</b> 1')
  for (const kind of [null, 'post', 'likes', 'activity'] as const) {
    if (kind) ui.openMoment(kind, 1)
    await wait()
    expect(panel.text(), `${kind}`).toContain('ada')
    expect(panel.text(), `${kind}`).not.toMatch(/bo\b/)
  }
  ui.openMoment('profile', 'bo')
  await wait()
  expect(panel.get('.person').text()).not.toContain('Hear me')
  for (const kind of ['post', 'photo'] as const) {
    ui.openMoment(kind, 2)
    await wait()
    expect(panel.text()).toContain(`This ${kind} is unavailable.`)
    expect(panel.text()).not.toMatch(/says|Older posts/)
  }
})

test('a comment opened from the activity list is highlighted; an invalid post id sends no request', async () => {
  const activities = ['like', 'comment'].map((kind) => ({ ...comment(57, 'bo'), kind, post_id: 1 }))
  const scrolled = vi.spyOn(Element.prototype, 'scrollIntoView')
  const { ui, panel, askedFor, press } = await openMoments({
    [FEED]: () => ({ ...feedOf([]), posts: [post(1, 'ada', [comment(57, 'bo')])] }),
    '/game/moments/activity': () => ({ activities, next_before: null }),
    '/game/moments/1': () => post(1),
    '/game/moments/1/comments': () => ({ comments: [comment(57, 'bo'), comment(58, 'ada')], next_after: null }),
  })
  const isBroughtUp = () => scrolled.mock.contexts.includes(panel.get('.discussion').element)
  for (const [entry, isAboutComments] of [
    ['Liked your post', false],
    ['bo says 57', true],
  ] as const) {
    ui.openMoment('activity')
    await wait()
    await press(entry)
    expect(isBroughtUp()).toBe(isAboutComments)
  }
  expect(panel.get('li[aria-current]').attributes('data-comment-id')).toBe('57')
  await press('Earlier comments')
  expect(askedFor('/game/moments/1/comments').map((query) => query.after)).toEqual(['0', '56', '0'])

  ui.openMoment('post', 'head')
  await wait()
  expect([panel.text(), askedFor(HEAD)]).toEqual([expect.stringContaining('This post is unavailable'), []])

  for (const link of ['Comments · 1', 'View 1 comment']) {
    ui.setMomentsChannel('friends')
    await wait()
    await press(link)
    expect(isBroughtUp(), link).toBe(true)
  }
})

test('a report keeps its reason and note after a failure, and a double click sends it only once', async () => {
  const { answers, askedFor, press } = await openMoments({
    [FEED]: () => feedOf([1]),
    '/game/report': refusal(400, 'No line'),
  })
  const sent = vi.spyOn(globalThis, 'fetch')
  await press('Report')
  await press('Send report')
  expect(askedFor('/game/report')).toEqual([])

  await press('Hate speech')
  const note = document.querySelector('textarea')!
  note.value = '  rude '
  note.dispatchEvent(new Event('input'))
  await press('Send report')
  const toasts = () => useNotifyStore().toasts.map(({ text }) => text)
  expect(toasts()).toEqual(['No line'])
  answers['/game/report'] = after(100, { already_reported: true })
  await press('Send report')
  await press('Sending')
  await wait(100)

  const report = { reporter_role_id: 'mei', target_kind: 'moment_post', target_id: '1', reason: 'hate', note: 'rude' }
  expect(sent.mock.calls.map(([, init]) => JSON.parse(String(init?.body)))).toEqual([report, report])
  expect(toasts()).toEqual([expect.stringContaining('we received your report')]) // the first report may have arrived
  expect(document.querySelector('[role=dialog]')).toBeNull()
  expect(trackEvent).toHaveBeenCalledWith('moderation.report_sent', { target_kind: 'moment_post', already: false })
})

test("a report on a comment names that comment, and the resident's own content cannot be reported", async () => {
  const { ui, panel, press } = await openMoments({
    '/game/moments/1': () => post(1, 'mei'),
    '/game/moments/1/comments': () => ({ comments: [comment(7, 'mei'), comment(8, 'bo')], next_after: null }),
    '/game/report': () => ({ already_reported: false }),
  })
  ui.openMoment('post', 1)
  await wait()
  expect(panel.findAll('[aria-label=Report]')).toHaveLength(1)
  const sent = vi.spyOn(globalThis, 'fetch')
  for (const name of ['Report', 'Spam', 'Send report']) await press(name)
  expect(JSON.parse(String(sent.mock.lastCall?.[1]?.body))).toMatchObject({
    target_kind: 'moment_comment',
    target_id: '8',
  })

  await press('Report')
  ui.setMomentsChannel('city')
  await wait()
  expect(document.querySelector('[role=dialog]'), 'the sheet goes with its page').toBeNull()
})

test('the Moments store keeps up to forty pages, dropping the oldest; switching roles clears them', async () => {
  await enterScriptedWorld({ [FEED]: after(100, feedOf([1])) })
  const store = useMomentsStore()
  store.selectRole('mei')
  const [first, second] = Array.from({ length: 40 }, (_, id) => store.page(`post:${id}:`))
  store.page('post:0:')
  void store.load('feed:city', null, 'city')
  expect(store.page('post:1:')).toBe(second)
  expect(store.page('post:0:')).not.toBe(first)

  store.selectRole('bo')
  await wait(100)
  expect(store.page('feed:city')).toMatchObject({ loaded: false, loading: null, content: { posts: [] } })
})
