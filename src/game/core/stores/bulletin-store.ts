import { defineStore } from 'pinia'
import { computed, onScopeDispose, shallowRef } from 'vue'
import { getWorldBulletins } from '@/app/api/game-state'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { storedUserId } from '@/app/session/session'
import { reportError } from '@/app/telemetry/crash-reports'
import type { LogEntry } from '../story/log-records'
import { isObject } from '../stream/json-checks'
import type { LogDelta } from '../stream/protocol'
import { localizeDisplayTree, type SystemText } from '../world/texts-in-two-languages'
import { createAsyncResource } from './async-resource'

export interface Bulletin {
  bulletin_id: number // newer bulletins have higher ids
  title: SystemText
  content: SystemText
}

export interface Campaign {
  campaign_id: string
  title: SystemText
  weekday_text: SystemText
  window_text: SystemText
  timing_text: SystemText
  effect_text: SystemText
  active: boolean
}

export interface FishingContest {
  concluded: boolean
  leaderboard: { role_name: string; catches: number; score: number; prize: number }[] // best first
  participant_count: number
}

export interface CityBulletins {
  bulletins: Bulletin[]
  campaigns: Campaign[]
  fishing_contest?: FishingContest | null
}

const NOTHING: CityBulletins = { bulletins: [], campaigns: [], fishing_contest: null }

function validateBulletinsResponse(answer: unknown): asserts answer is CityBulletins {
  if (!isObject(answer)) throw new TypeError('Invalid city bulletins response')
  for (const field of ['bulletins', 'campaigns']) {
    const list = answer[field]
    if (!Array.isArray(list)) throw new TypeError(`City bulletins response missing array: ${field}`)
    if (!list.every(isObject)) throw new TypeError(`City bulletins response contains invalid item: ${field}`)
  }
  const contest = answer.fishing_contest ?? null
  if (contest !== null && !(isObject(contest) && Array.isArray(contest.leaderboard))) {
    throw new TypeError('Invalid city bulletins fishing leaderboard')
  }
}

function accept(answer: unknown): CityBulletins {
  try {
    validateBulletinsResponse(answer)
    return answer
  } catch (error) {
    reportError(error, { stage: 'city_bulletins_response', errorClass: 'bug' })
    throw error
  }
}

const isAnnouncement = (entry: LogEntry): boolean =>
  entry.kind === 'standalone' && entry.item.record_type === 'system_notice' && entry.item.category === 'announcement'

const markerKey = (worldId: string) => `city_bulletin_read_v1:${worldId}:${storedUserId()}`

/** The id of the newest bulletin that the player has read in this world, in any tab; 0 for none. */
function storedMarker(worldId: string): number {
  const stored = Number(localStorage.getItem(markerKey(worldId)))
  return Number.isSafeInteger(stored) && stored > 0 ? stored : 0
}

export const useBulletinStore = defineStore('bulletin', () => {
  const worldId = shallowRef<string | null>(null)
  const { data: held, error, loading, load: loadBoard, reset: drop } = createAsyncResource(NOTHING)
  const readMarker = shallowRef(0)

  function followOtherTab({ key }: StorageEvent): void {
    if (worldId.value && key === markerKey(worldId.value))
      readMarker.value = Math.max(readMarker.value, storedMarker(worldId.value))
  }
  window.addEventListener('storage', followOtherTab)
  onScopeDispose(() => window.removeEventListener('storage', followOtherTab))

  const shown = computed(() => localizeDisplayTree(held.value))
  const isUnread = ({ bulletin_id }: { bulletin_id: number }): boolean => bulletin_id > readMarker.value

  /** A failed request doesn't reject, but sets `error`. */
  async function load(world: string): Promise<void> {
    if (!world) throw new Error('加载城市快讯缺少世界ID')
    if (world !== worldId.value) drop()
    worldId.value = world
    readMarker.value = storedMarker(world)
    await loadBoard(async () => accept(await getWorldBulletins<unknown>(world)))
  }

  function reset(): void {
    drop()
    worldId.value = null
    readMarker.value = 0
  }

  return {
    worldId,
    bulletins: computed(() => shown.value.bulletins),
    campaigns: computed(() => shown.value.campaigns),
    fishingContest: computed(() => shown.value.fishing_contest ?? null),
    loading,
    error: computed(() => (error.value ? actionErrorText(error.value, translate('chrome.api.load_bulletins')) : null)),
    unreadCount: computed(() => held.value.bulletins.filter(isUnread).length),
    isUnread,
    load,
    reset,

    /** Called for new entries of the viewer's story. The city announces its bulletins there. */
    reloadAfterAnnouncement(world: string, { entries }: LogDelta): void {
      if (entries.some(isAnnouncement)) void load(world)
    },

    /** Never lowers the stored marker, as another tab may have read newer bulletins. */
    markAllRead(): void {
      if (!worldId.value || held.value.bulletins.length === 0) return
      const stored = storedMarker(worldId.value)
      const ids = held.value.bulletins.map(({ bulletin_id }) => bulletin_id)
      readMarker.value = Math.max(stored, readMarker.value, ...ids)
      if (readMarker.value > stored) localStorage.setItem(markerKey(worldId.value), String(readMarker.value))
    },
  }
})
