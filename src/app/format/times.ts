/** Times as screens show them, in the player's language. Game time starts on 0001-01-01 and has no time zone. */
import { currentLocale } from '@/app/messages/catalogue'
import { parseServerTime } from './server-time'

export interface WorkShift {
  start_hour: number
  end_hour: number
  end_day_offset?: number // 1 when the shift ends on the next day
}

type Time = string | number | Date
type Maybe<T> = T | null | undefined

const inChinese = () => currentLocale() === 'zh'
const language = () => (inChinese() ? 'zh-CN' : 'en-US')
const twoDigits = (value: number) => String(value).padStart(2, '0')

function readDate(time: Maybe<Time>): Date | null {
  if (typeof time === 'string') return parseServerTime(time)
  if (time === null || time === undefined) return null
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? null : date
}

const localClock = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`

export function formatClock(time: Maybe<Time>): string {
  const written = typeof time === 'string' ? /T(\d\d:\d\d)/.exec(time)?.[1] : undefined
  if (written) return written
  const date = readDate(time)
  return date ? localClock(date) : ''
}

const isLeapYear = (year: number) => (year % 4 === 0 && year % 100 !== 0) || year % 400 === 0
const daysInMonth = (year: number, month: number) =>
  [31, isLeapYear(year) ? 29 : 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31][month - 1] ?? 0

function gameDayNumber(year: number, month: number, day: number): number {
  const past = year - 1
  let days = past * 365 + Math.floor(past / 4) - Math.floor(past / 100) + Math.floor(past / 400) + day
  for (let earlier = 1; earlier < month; earlier++) days += daysInMonth(year, earlier)
  return days
}

export function formatGameDay(gameTime: Maybe<string>): string {
  const [, year, month, day, clock] = /^(\d{4})-(\d\d)-(\d\d)[T ](\d\d:\d\d)/.exec(gameTime ?? '') ?? []
  if (Number(day) < 1 || !(Number(day) <= daysInMonth(Number(year), Number(month)))) return ''
  const number = gameDayNumber(Number(year), Number(month), Number(day))
  return inChinese() ? `第${number}天 ${clock}` : `Day ${number} ${clock}`
}

export function formatShifts(shifts: Maybe<WorkShift[]>): string {
  if (!shifts?.length) return inChinese() ? '自由接单' : 'Freelance'
  const written = shifts.map(({ start_hour, end_hour, end_day_offset }) =>
    inChinese()
      ? `${start_hour}:00-${end_day_offset ? '次日' : ''}${end_hour}:00`
      : `${start_hour}:00-${end_hour}:00${end_day_offset ? ' (+1d)' : ''}`,
  )
  return written.join(' / ')
}

export function formatShortDateTime(time: Maybe<Time>): string {
  const date = readDate(time)
  return date ? `${date.getMonth() + 1}/${date.getDate()} ${localClock(date)}` : ''
}

export function formatLastActive(time: Maybe<Time>): string {
  const date = readDate(time)
  if (!date) return inChinese() ? '从未活跃' : 'Never active'
  const minutes = Math.floor((Date.now() - date.getTime()) / 60_000)
  const hours = Math.floor(minutes / 60)
  if (minutes < 1) return inChinese() ? '刚刚' : 'Just now'
  if (hours < 1) return inChinese() ? `${minutes} 分钟前` : `${minutes}m ago`
  if (hours < 24) return inChinese() ? `${hours} 小时前` : `${hours}h ago`
  const days = Math.floor(hours / 24)
  return inChinese() ? `${days} 天前` : `${days}d ago`
}

export function formatDateTime(time: Maybe<Time>): string {
  return (
    readDate(time)?.toLocaleString(language(), {
      year: 'numeric',
      month: 'short',
      day: 'numeric',
      hour: '2-digit',
      minute: '2-digit',
      timeZoneName: 'short',
    }) ?? ''
  )
}

/** "2026-03-07" → "Mar 7" */
export function formatRealDate(date: string): string {
  const day = /^\d{4}-\d\d-\d\d$/.test(date) ? readDate(`${date}T00:00:00Z`) : null
  if (!day) throw new Error(`现实日期必须是 YYYY-MM-DD: ${date}`)
  return day.toLocaleDateString(language(), { month: 'short', day: 'numeric', timeZone: 'UTC' })
}

const readGameTime = (time: string) => Date.parse(/z$/i.test(time) ? time : `${time}Z`)

export function gameMinutesBetween(later: string, earlier: string): number {
  const minutes = Math.ceil((readGameTime(later) - readGameTime(earlier)) / 60_000)
  if (Number.isNaN(minutes)) throw new Error('Invalid game time')
  return Math.max(0, minutes)
}

export function formatTimeLeft(end: string, now: string): string {
  const total = gameMinutesBetween(end, now)
  const hours = Math.floor(total / 60)
  const minutes = total % 60
  if (inChinese()) {
    if (!hours) return `剩余 ${minutes} 分钟`
    return minutes ? `剩余 ${hours} 小时 ${minutes} 分钟` : `剩余 ${hours} 小时`
  }
  if (!hours) return `${minutes}m left`
  return minutes ? `${hours}h ${minutes}m left` : `${hours}h left`
}
