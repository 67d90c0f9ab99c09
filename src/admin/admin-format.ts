/** Writes times, figures and names for the console, in Chinese. Real times are always in Beijing time. */
import { parseServerTime } from '@/app/format/server-time'

type Maybe<T> = T | null | undefined

export const BEIJING = 'Asia/Shanghai'

const beijing = new Intl.DateTimeFormat('zh-CN', {
  timeZone: BEIJING,
  month: '2-digit',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
  second: '2-digit',
  hourCycle: 'h23',
})

function inBeijing(time: Maybe<string>): Partial<Record<Intl.DateTimeFormatPartTypes, string>> | null {
  const date = parseServerTime(time)
  return date && Object.fromEntries(beijing.formatToParts(date).map(({ type, value }) => [type, value]))
}

export function formatBeijingTime(time: Maybe<string>): string {
  const parts = inBeijing(time)
  return parts ? `${parts.month}/${parts.day} ${parts.hour}:${parts.minute}` : '—'
}

export function formatBeijingClock(time: Maybe<string>): string {
  const parts = inBeijing(time)
  return parts ? `${parts.hour}:${parts.minute}:${parts.second}` : '—'
}

/** The hours and minutes of a game time. Game times have no time zone, so nothing is converted. */
export const clockOfIso = (time: Maybe<string>): string => time?.slice(11, 16) ?? ''

export function describeElapsed(time: string, now = new Date()): string | null {
  const minutes = Math.floor((now.getTime() - (parseServerTime(time) ?? now).getTime()) / 60_000)
  const hours = Math.floor(minutes / 60)
  if (minutes < 1) return null
  if (hours < 1) return `${minutes} 分钟`
  return hours < 24 ? `${hours} 小时` : `${Math.floor(hours / 24)} 天`
}

export function describeAgo(time: Maybe<string>, now = new Date()): string {
  if (!time || !parseServerTime(time)) return '—'
  const elapsed = describeElapsed(time, now)
  return elapsed ? `${elapsed}前` : '刚刚'
}

export const formatDayRange = (first: number, last: number): string =>
  first === last ? `第 ${first} 日` : `第 ${first}–${last} 日`

export const formatCount = (count: Maybe<number>): string => count?.toLocaleString('zh-CN') ?? '—'

export const formatRatioPercent = (ratio: number): string => `${(ratio * 100).toFixed(1)}%`

export const formatRoundedPercent = (ratio: Maybe<number>): string =>
  typeof ratio === 'number' ? `${Math.round(ratio * 100)}%` : '—'

interface NamedUser {
  user_id: number
  email: Maybe<string>
}

export const adminEmailOrNone = (user: Pick<NamedUser, 'email'>): string => user.email || '未留邮箱'
export const adminUserLabel = (user: NamedUser): string => user.email || `用户 #${user.user_id}`
export const initialOf = (name: string): string => ([...name][0] ?? '').toUpperCase()
export const adminUserInitial = (user: NamedUser): string => initialOf(adminUserLabel(user))

export const worldDisplayName = (world: { world_id: string } & ({ world_name: string } | { name: string })): string =>
  ('world_name' in world ? world.world_name : world.name) || world.world_id
