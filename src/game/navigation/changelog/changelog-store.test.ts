/*
 * Tests the changelog store against the notes that are bundled with the client, at a pinned date.
 * The expected ids and counts therefore depend on the files in `entries/`: a new note dated within
 * one of the tested windows changes them. Each `openOn` makes a new Pinia, so its store reads the
 * clock and the local storage again, as after a page reload.
 */
import { createPinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { type Locale, setLocale } from '@/app/messages/catalogue'
import { deploymentLocale } from '@/app/start/deployment-locale'
import { useChangelogStore } from './changelog-store'
import { groupChangelogByDate, readEntries } from './release-notes'

vi.mock('@/app/start/deployment-locale')

/**
 * The date is set before the store is created, because the store computes its window once, during
 * setup. Month 10 is November. At 23:30 local time, the UTC date is already the next day in zones
 * west of UTC, so a window counted in UTC would fail there.
 */
function openOn(day: number, locale: Locale = 'zh', deployment: Locale = 'zh') {
  vi.setSystemTime(new Date(2026, 10, day, 23, 30))
  vi.mocked(deploymentLocale).mockReturnValue(deployment)
  setLocale(locale)
  return useChangelogStore(createPinia())
}

afterEach(() => {
  vi.useRealTimers()
  // The stub below has no `clear`, so the real storage must be back before the next line.
  vi.unstubAllGlobals()
  localStorage.clear()
})

test('the changelog lists the notes of the last 14 days, newest first and features before changes', () => {
  const days = groupChangelogByDate(openOn(27).entries)
  // Cutting 8 characters removes `2026-11-` and leaves the day and the slug.
  expect(days.map(({ entries }) => entries.map(({ id }) => id.slice(8)))).toEqual([
    ['15-mobile-apps'],
    ['14-furniture-workshops', '14-player-shop', '14-singer', '14-solo-activity-boosts'],
  ])
  // On the 28th the window begins on the 15th, so the four notes of the 14th drop out.
  expect(openOn(28).entries).toHaveLength(1)
  expect(openOn(14).entries.at(-3)?.id).toBe('2026-11-01-styling-salon')
})

test.each<[Locale, Locale, boolean, boolean]>([
  ['zh', 'zh', true, true],
  ['en', 'zh', false, true],
  ['zh', 'en', true, false],
])(
  'a player who reads %s on the %s deployment sees only changelog notes for that language and deployment',
  (locale, deployment, cats, advertising) => {
    const { hasEntry } = openOn(15, locale, deployment)
    expect([hasEntry('2026-11-06-pet-cats'), hasEntry('2026-11-09-no-advertising')]).toEqual([cats, advertising])
  },
)

test('marking the changelog as read keeps the "new" badges, and skips notes hidden in this language', () => {
  // One id lies outside the window, the other inside it.
  localStorage.setItem('changelog_seen_v1', '["2020-01-01-old","2026-11-15-mobile-apps"]')
  const store = openOn(24, 'en')
  expect(store.unreadCount).toBe(5)
  store.markAllSeen()
  expect([store.unreadCount, store.entries.filter(store.isFresh).length]).toEqual([0, 5])
  expect(localStorage.getItem('changelog_seen_v1')).not.toContain('old')
  // The note without English text was not marked, so it is still unread in Chinese.
  expect(openOn(24, 'zh').unreadCount).toBe(1)
})

test.each(['{', '{"a":1}', 'null', null])(
  'all changelog notes are unread if local storage is damaged or blocked (stored text: %j)',
  (stored) => {
    const refuse = () => {
      throw new Error('forbidden')
    }
    // The three texts are broken JSON, an object and a JSON null. The null case stands for blocked
    // storage, where reading and writing both throw.
    if (stored) localStorage.setItem('changelog_seen_v1', stored)
    else vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse })
    const store = openOn(28)
    expect(store.unreadCount).toBe(1)
    store.markAllSeen()
    expect(store.unreadCount).toBe(0)
  },
)

test('a changelog file with an invalid name is rejected', () => {
  const note = { kind: 'fix', zh: { title: '', body: '' } } as const
  expect(() => readEntries({ './entries/Cats.json': note })).toThrow('更新日志文件名必须是')
})
