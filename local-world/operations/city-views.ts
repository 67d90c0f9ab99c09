/** What the city knows of itself. */
import type { MarketSnapshot, RecapData, RelationshipMap } from '@/app/api/city'
import { gameTime } from '../life/game-time'
import { FIRST_MONEY } from '../life/purse'
import type { Resident } from '../memory'
import type { Operations } from './operation'

const SHORT_ABSENCE = 5 // minutes; nobody calls that having been away

function recap(resident: Resident, now: number): RecapData {
  const { left, moments, thread, arrivedAt, money } = resident
  const minutes = left ? Math.floor((Date.now() - Date.parse(left.on)) / 60_000) : 0
  const anchor = left && minutes >= SHORT_ABSENCE ? left : null
  const since = anchor?.at ?? arrivedAt
  const replies = thread.filter(({ fromPlayer, at }) => !fromPlayer && at >= since)
  const latest = replies.at(-1)
  return {
    anchor_kind: anchor ? 'since_leave' : 'since_birth',
    anchor_game_time: gameTime(since),
    now_game_time: gameTime(now),
    clamped: false,
    away_real_minutes: anchor && minutes,
    timeline: moments
      .filter(({ at }) => at >= since)
      .map(({ group, at, text, entry }) => ({
        group,
        day_number: gameTime(at).day_number,
        time_label: gameTime(at).modern_time,
        text,
        log_jump: { record_entry_ids: [entry], fallback_current_datetime: gameTime(at).current_datetime },
      })),
    money_delta: money - (anchor?.money ?? FIRST_MONEY),
    player_replies: latest
      ? { count: replies.length, latest_content: latest.content, latest_game_time: gameTime(latest.at) }
      : null,
  }
}

const talks = (a: Resident, b: Resident) => Math.max(a.friends[b.id] ?? 0, b.friends[a.id] ?? 0)
const closeness = (times: number) => (times > 11 ? 'close' : times > 4 ? 'frequent' : 'known')

function relationships(residents: Resident[]): RelationshipMap {
  const pairs = residents.flatMap((a, index) => residents.slice(index + 1).map((b) => [a, b] as const))
  const known = pairs.filter(([a, b]) => talks(a, b) > 0)
  const members = residents.filter((resident) => known.some((pair) => pair.includes(resident)))
  const often = known.filter(([a, b]) => talks(a, b) > 4)
  const contacts = (me: Resident) => often.flatMap(([a, b]) => (a === me ? b.id : b === me ? a.id : []))
  const core = members.toSorted((a, b) => contacts(b).length - contacts(a).length).slice(0, 3)
  return {
    roles: residents.map((resident) => ({
      role_id: resident.id,
      name: resident.name,
      gender: resident.gender,
      appearance: resident.appearance,
      community_id: members.includes(resident) ? 'willow' : null,
      connection_ids: contacts(resident),
    })),
    communities: members.length
      ? [{ community_id: 'willow', member_ids: members.map(({ id }) => id), core_role_ids: core.map(({ id }) => id) }]
      : [],
    edges: known.map(([a, b]) => ({ role_id_a: a.id, role_id_b: b.id, closeness: closeness(talks(a, b)) })),
  }
}

export const cityViews: Operations = {
  'GET /game/recap': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return recap(resident, world.time)
  },

  'GET /game/market': ({ query, watched }): MarketSnapshot => {
    const { world } = watched(query.text('role_id'))
    return {
      day_number: gameTime(world.time).day_number,
      days: [],
      rows: [],
      merchants: [],
      real_stock: null,
      system_supermarket_enabled: false,
      catalog_updated_at: '',
      history_day: null,
      history_updated_at: null,
    }
  },

  'GET /game/relationship-map': ({ query, watched }) => {
    const { world } = watched(query.text('viewer_role_id'))
    return relationships(Object.values(world.residents))
  },

  'GET /game/map/presences': ({ query, watched }) => {
    const { world } = watched(query.text('role_id'))
    const all = Object.values(world.residents)
    return {
      presences: Object.fromEntries(all.map(({ id, place, name, gender }) => [id, { place_id: place, name, gender }])),
    }
  },
}
