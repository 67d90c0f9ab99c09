/*
 * Offers the release notes of the last 14 days that fit the player's language and deployment, and
 * tracks which of them are read. The window and the stored ids are read once, when the store is
 * set up; the visible entries and the unread count are computed from them. Two sets of seen ids
 * exist: `seen` grows when notes are marked, while `seenAtStart` stays as loaded, so that badges
 * survive the marking.
 */
import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { currentLocale } from '@/app/messages/catalogue'
import { deploymentLocale } from '@/app/start/deployment-locale'
import { CHANGELOG_KINDS, type ChangelogEntryData, releaseNotes } from './release-notes'

const SEEN_KEY = 'changelog_seen_v1'
const WINDOW_DAYS = 14
const DAY_MS = 86_400_000

function recentNotes(): ChangelogEntryData[] {
  // Today counts as one of the 14 days, so only 13 are subtracted: 27 November gives 14 November.
  const first = new Date(Date.now() - (WINDOW_DAYS - 1) * DAY_MS)
  // The padding makes text order equal date order, which the filter below relies on.
  const since = [first.getFullYear(), first.getMonth() + 1, first.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-')
  const rank = ({ kind }: ChangelogEntryData) => CHANGELOG_KINDS.indexOf(kind)
  // `filter` returns a new array, so sorting leaves the shared `releaseNotes` in place.
  return releaseNotes
    .filter(({ date }) => date >= since)
    .sort((a, b) => b.date.localeCompare(a.date) || rank(a) - rank(b) || (a.id < b.id ? -1 : 1))
}

/** If the storage is damaged or forbidden, all notes count as unread. */
function readSeen(): ReadonlySet<unknown> {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(SEEN_KEY) || '[]')
    return new Set(Array.isArray(stored) ? stored : [])
  } catch {
    return new Set()
  }
}

function writeSeen(ids: string[]): void {
  try {
    localStorage.setItem(SEEN_KEY, JSON.stringify(ids))
  } catch {
    // Without storage, the notes count as seen only until the page is reloaded.
  }
}

export const useChangelogStore = defineStore('changelog', () => {
  const recent = recentNotes()
  const seenAtStart = readSeen()
  // A shallow ref notices only a new set, not an id added to the old one.
  const seen = shallowRef(seenAtStart)

  const entries = computed(() =>
    recent.filter((entry) => entry[currentLocale()] && (entry.deployments?.includes(deploymentLocale()) ?? true)),
  )
  const isUnread = ({ id }: ChangelogEntryData): boolean => !seen.value.has(id)
  const hasEntry = (id: string): boolean => entries.value.some((entry) => entry.id === id)

  return {
    entries,
    unreadCount: computed(() => entries.value.filter(isUnread).length),
    /** Whether the note was unseen when the page was loaded. The list highlights it even after `markAllSeen`. */
    isFresh: ({ id }: ChangelogEntryData): boolean => !seenAtStart.has(id),
    hasEntry,

    entryById(id: string): ChangelogEntryData {
      const entry = entries.value.find((shown) => shown.id === id)
      if (!entry) throw new Error(`更新日志窗口内没有这条: ${id}`)
      return entry
    },

    markAllSeen(): void {
      // Starts from all recent notes, not just the visible ones, so that ids read in another
      // language stay marked. Hidden unread notes are left out, and ids older than the window are
      // dropped.
      const ids = recent.map(({ id }) => id).filter((id) => seen.value.has(id) || hasEntry(id))
      seen.value = new Set(ids)
      writeSeen(ids)
    },
  }
})
