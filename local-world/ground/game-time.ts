/** The city's calendar: its first day is a Monday in spring. */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { GameTime } from '@/game/core/world/records'

/** Game seconds in a real second. Time runs faster while almost everybody sleeps. */
export const PACE = 30

export const MINUTE = 60
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** A real day in ms. Accounts use real time, residents use game time. */
export const REAL_DAY = 86_400_000

const FIRST_DAY = Date.parse('0001-01-01T00:00:00Z') // the client computes day numbers from this date
const SEASONS: EnumValue<'Season'>[] = ['spring', 'summer', 'autumn', 'winter']
const DAYS_A_SEASON = 91
const WEEKDAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday']

/** Converts game seconds since the first midnight to the form that the client reads. */
export function gameTime(seconds: number): GameTime {
  const date = new Date(FIRST_DAY + Math.floor(seconds) * 1000)
  const days = Math.floor(seconds / DAY)
  const weekday = days % 7
  return {
    current_datetime: date.toISOString().slice(0, 19),
    day_number: days + 1,
    modern_time: date.toISOString().slice(11, 16),
    day_of_week: weekday,
    day_of_week_name: WEEKDAYS[weekday]!,
    is_weekend: weekday > 4,
    season: SEASONS[Math.floor(days / DAYS_A_SEASON) % SEASONS.length]!,
  }
}

export const dayOf = (seconds: number) => Math.floor(seconds / DAY) + 1

/** Converts a game date and time to a game second; NaN if the text is invalid. */
export const secondOf = (datetime: string) => (Date.parse(`${datetime}Z`) - FIRST_DAY) / 1000

/** Converts a time like '07:30' to seconds after midnight. */
export function clock(text: string): number {
  const [hours, minutes] = text.split(':').map(Number)
  return hours! * HOUR + minutes! * MINUTE
}
