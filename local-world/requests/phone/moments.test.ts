/*
 * Tests the moments feed and the newspaper through requests to a running city, as a guest with one
 * new resident. The first test reads whole feeds and compares their counts with the lists behind
 * them, then lets days pass to see new posts. The second compares an issue with its summary and
 * files reports. Both share the city and its clock.
 */
import { afterAll, expect, test, vi } from 'vitest'
import type { MomentActivity, MomentPost } from '@/app/api/moments'
import type { NewspaperIssue, NewspaperIssueSummary } from '@/app/api/newspaper'
import { startCity } from '../../city'
import { newResident, visitAsGuest } from '../../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

const { ask } = await visitAsGuest(origin)
const role = (await ask<{ role_id: string }>('POST', '/role/create', newResident('willow_quay'))).body.role_id
const get = async <Body>(path: string, query = '') => (await ask<Body>('GET', `${path}?role_id=${role}&${query}`)).body

/**
 * Follows `next_before` from page to page until it is null, so the result runs from the newest
 * post to the oldest.
 */
async function wholeFeed(channel: string, before = ''): Promise<MomentPost[]> {
  const page = await get<{ posts: MomentPost[]; next_before: number | null }>(
    '/game/moments',
    `channel=${channel}${before}`,
  )
  return [...page.posts, ...(page.next_before ? await wholeFeed(channel, `&before=${page.next_before}`) : [])]
}

test('the like and comment counts of posts match their lists, and new posts keep coming', async () => {
  const [friends, all] = [await wholeFeed('friends'), await wholeFeed('city')]
  expect(friends.length).toBeGreaterThan(1)
  expect(all.length).toBeGreaterThan(Math.max(10, friends.length))
  // No two posts in the feed may have the same text.
  expect(new Set(all.map(({ content }) => content)).size).toBe(all.length)
  for (const { id, like_count, comment_count } of all) {
    // Only the first page of likes and of comments is read here, and it holds ten. So the test
    // also relies on no post having more than that.
    expect((await get<{ people: [] }>(`/game/moments/${id}/likes`)).people).toHaveLength(like_count)
    expect((await get<{ comments: [] }>(`/game/moments/${id}/comments`)).comments).toHaveLength(comment_count)
  }
  const { activities } = await get<{ activities: MomentActivity[] }>('/game/moments/activity')
  expect(new Set(activities.map(({ kind }) => kind))).toEqual(new Set(['like', 'comment']))

  controls.until('14:00')
  // `all` was read before the clock moved, so its first post is the newest of that time.
  expect((await get<{ latest_id: number }>('/game/moments/head', 'channel=city')).latest_id).toBeGreaterThan(all[0]!.id)

  // Each round runs to 13:00 of the next day, so four days of posts are added.
  for (let day = 0; day < 4; day++) controls.until('13:00')
  const later = (await wholeFeed('city')).map(({ content }) => content)
  expect(later.length).toBeGreaterThan(20)
  expect(new Set(later).size).toBe(later.length)
})

test('a newspaper issue matches its summary, and a report of an article is filed only once', async () => {
  const [newest] = (await get<{ issues: NewspaperIssueSummary[] }>('/game/newspaper/issues')).issues
  const { articles } = (await get<{ issue: NewspaperIssue }>(`/game/newspaper/issues/${newest!.report_day}`)).issue
  expect([articles.length, articles[0]?.title]).toEqual([newest?.article_count, newest?.headline])
  // A match would be a placeholder such as {name} that was never filled in.
  expect(JSON.stringify(articles)).not.toMatch(/\{\w+\}/)

  const report = (target_kind: string, target_id: unknown) =>
    ask('POST', '/game/report', {
      reporter_role_id: role,
      target_kind,
      target_id: `${target_id}`,
      reason: 'other',
      note: '',
    })
  // Counting first lets the last check look only at reports that this test has filed.
  const before = controls.memory.reports.length
  expect((await report('newspaper_article', articles[0]?.article_id)).body).toEqual({ already_reported: false })
  expect((await report('newspaper_article', articles[0]?.article_id)).body).toEqual({ already_reported: true })
  // The player's own resident can't be reported, and a post with the id 0 doesn't exist.
  expect([(await report('role', role)).status, (await report('moment_post', 0)).status]).toEqual([400, 404])
  // The lengths must match as well, so this also proves that the second report and the two refused
  // ones left nothing behind.
  expect(controls.memory.reports.slice(before)).toMatchObject([{ content: expect.stringContaining(newest!.headline) }])
})
