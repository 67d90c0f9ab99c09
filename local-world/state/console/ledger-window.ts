/*
 * Gives the console's reports a common window of game days, and common forms for times and names.
 */
import type { LedgerWindow } from '@/app/api/admin-records'
import { dayOf, gameTime } from '../../ground/game-time'
import type { World } from '../../memory'
import { LEDGER_DAYS } from '../money/ledger'
import { daysFrom } from './sums'

export const RECENT_ROWS = 20

export const LEDGER_NOTE = `流水保留最近 ${LEDGER_DAYS} 个游戏日，窗口包含进行中的当日。`

/** The last `days` days, including today. `covered` lists those that are still in the ledger. */
export function ledgerWindow({ time, ledger }: World, days: number) {
  const end_day = dayOf(time)
  // On day 3 a window of 7 days starts on day 1, not on day -3.
  const start_day = Math.max(1, end_day - days + 1)
  const window: LedgerWindow = { start_day, end_day, coverage_start_day: ledger.firstDay }
  return { window, covered: daysFrom(Math.max(start_day, ledger.firstDay), end_day) }
}

/**
 * `at` is game time, while `on` is real time in milliseconds.
 */
export function timeOf(at: number, on: number) {
  const { day_number, current_datetime } = gameTime(at)
  return { day_number, current_datetime, real_time: new Date(on).toISOString() }
}

export const residentName = ({ residents }: World, id: string) => residents[id]?.name ?? '已离城的居民'
