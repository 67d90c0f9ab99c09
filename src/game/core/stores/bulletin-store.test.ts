import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getWorldBulletins } from '@/app/api/game-state'
import { setLocale } from '@/app/messages/catalogue'
import { reportError } from '@/app/telemetry/crash-reports'
import { useBulletinStore } from './bulletin-store'

vi.mock('@/app/api/game-state', () => ({ getWorldBulletins: vi.fn() }))
vi.mock('@/app/telemetry/crash-reports', () => ({ reportError: vi.fn() }))

const KEY = 'city_bulletin_read_v1:w1:7'
const bulletin = (bulletin_id: number) => ({ bulletin_id, title: { zh: '新闻', en: 'News' }, content: '' })
const answer = (...ids: number[]) => ({ bulletins: ids.map(bulletin), campaigns: [], fishing_contest: null })

beforeEach(() => {
  setActivePinia(createPinia())
  setLocale('en')
  localStorage.clear()
  localStorage.setItem('user_id', '7')
  vi.clearAllMocks()
  vi.mocked(getWorldBulletins).mockResolvedValue(answer(3, 9, 5))
})

test('marking bulletins as read is stored, and does not overwrite a newer read mark from another tab', async () => {
  localStorage.setItem(KEY, 'nonsense')
  const store = useBulletinStore()
  await store.load('w1')
  expect([store.unreadCount, store.bulletins[0]?.title]).toEqual([3, 'News'])
  store.markAllRead()
  expect([store.unreadCount, localStorage.getItem(KEY)]).toEqual([0, '9'])
  localStorage.setItem(KEY, '12') // another tab has seen more
  store.markAllRead()
  expect(localStorage.getItem(KEY)).toBe('12')
})

test('bulletins that another tab has marked as read no longer count as unread in this tab', async () => {
  const store = useBulletinStore()
  await store.load('w1')
  const unread = ['5', '3'].map((marker) => {
    localStorage.setItem(KEY, marker)
    window.dispatchEvent(new StorageEvent('storage', { key: KEY }))
    return store.unreadCount
  })
  expect(unread).toEqual([1, 1])
})

test("a late answer for the previous world doesn't replace the current world's bulletins", async () => {
  const store = useBulletinStore()
  let give!: (value: unknown) => void
  vi.mocked(getWorldBulletins).mockImplementationOnce(() => new Promise((resolve) => (give = resolve)))
  const first = store.load('w1')
  await store.load('w2')
  give(answer(1))
  await first
  expect([store.worldId, store.bulletins.length, store.loading]).toEqual(['w2', 3, false])
})

test.each([
  ['no content', null],
  ['no campaigns', { bulletins: [] }],
  ['null as a bulletin', { bulletins: [null], campaigns: [] }],
  ['a fishing contest without a leaderboard', { ...answer(), fishing_contest: {} }],
])('an answer with %s is reported as an error, and the loaded bulletins stay', async (_, broken) => {
  const store = useBulletinStore()
  await store.load('w1')
  vi.mocked(getWorldBulletins).mockResolvedValue(broken)
  await store.load('w1')
  expect(store.error).toBeTruthy()
  expect(store.bulletins).toHaveLength(3)
  expect(reportError).toHaveBeenCalledOnce()
})
