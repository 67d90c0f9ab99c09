/** When somebody has to be at work. A night shift belongs to the day on which it began. */
import { hoursOf, postingOf, type Shift } from '../../catalogue/work/jobs'
import { DAY, dayOf, HOUR } from '../../ground/game-time'
import type { Job } from '../records'

export function isOnShift(shift: Shift, time: number): boolean {
  const sinceBegin = time + 7 * DAY - shift.from * HOUR
  const isWeekend = Math.floor(sinceBegin / DAY) % 7 > 4
  const isWorkday = shift.days === 'every_day' || isWeekend === (shift.days === 'weekends')
  return isWorkday && sinceBegin % DAY < hoursOf(shift) * HOUR
}

export const hasBegun = ({ firstDay = 0 }: Job, time: number) => dayOf(time) >= firstDay

const hourText = (hour: number) => `${String(hour).padStart(2, '0')}:00`

export const shiftText = ({ posting, from, to }: Job) =>
  postingOf(posting).ownPace ? null : `${hourText(from)}–${hourText(to)}`
