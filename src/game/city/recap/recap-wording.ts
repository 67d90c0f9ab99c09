/** The few sentences that sum up a recap. Each is empty where there is nothing to say. */
import type { RecapData } from '@/app/api/recap'
import { formatMoney, roundMoney } from '@/app/format/money'
import { stripMarkdown } from '@/app/format/strip-markdown'
import { formatGameDay } from '@/app/format/times'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { RolePublicStatus } from '@/game/core/world/records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'

/** Group of events → key of its phrase, in the order in which the summary lists them. */
const recapSummaryKeys = new Map([
  ['work', 'recap.summary_work'],
  ['relationship', 'recap.summary_relationship'],
  ['money', 'recap.summary_money'],
  ['body', 'recap.summary_body'],
  ['skill', 'recap.summary_skill'],
  ['achievement', 'recap.summary_achievement'],
  ['housing', 'recap.summary_housing'],
  ['justice', 'recap.summary_justice'],
  ['medical', 'recap.summary_medical'],
  ['player', 'recap.summary_player'],
  ['phone', 'recap.summary_phone'],
  ['safety', 'recap.summary_safety'],
  ['hardship', 'recap.summary_hardship'],
])
const EVERYDAY = new Set(['routine', 'mood']) // groups that the summary leaves out

export function formatRecapDuration(span: number): string {
  const minutes = Math.round(span)
  const [d, h, m] = [Math.floor(minutes / 1440), Math.floor(minutes / 60) % 24, minutes % 60]
  if (minutes < 60) return translate('recap.dur_minutes', { n: Math.max(1, minutes) })
  if (!d) return m ? translate('recap.dur_hours_minutes', { h, m }) : translate('recap.dur_hours', { n: h })
  if (h === 12) return translate('recap.dur_days_half', { n: d })
  return h ? translate('recap.dur_days_hours', { d, h }) : translate('recap.dur_days', { n: d })
}

const instantOf = ({ current_datetime: time }: RecapData['now_game_time']) =>
  Date.parse(/z$/i.test(time) ? time : `${time}Z`)

const recapGameMinutes = ({ anchor_game_time, now_game_time }: RecapData): number =>
  Math.max(0, Math.round((instantOf(now_game_time) - instantOf(anchor_game_time)) / 60_000))

const isAbsence = ({ anchor_kind }: RecapData) => anchor_kind === 'since_leave'

export function recapTitle(recap: RecapData): string {
  if (isAbsence(recap)) return translate('recap.hero_title_away')
  return recap.clamped ? translate('recap.hero_title_recent') : translate('recap.hero_title_since_birth')
}

/** A time with non-breaking spaces, so that no line ends between its day and its hour. */
const unbroken = (time: string) => formatGameDay(time).replace(/ /g, '\u00A0')

export const recapRange = ({ anchor_game_time: from, now_game_time: to }: RecapData): string =>
  translate('recap.hero_eyebrow_range', {
    from: unbroken(from.current_datetime),
    to: unbroken(to.current_datetime),
  })

/**
 * Says how long the player was away or, without a recent absence, how long the resident has been in the city. Returns
 * an empty text if the recap doesn't contain this time.
 */
export function spanLine(recap: RecapData, name: string): string {
  const game = formatRecapDuration(recapGameMinutes(recap))
  if (!isAbsence(recap)) return recap.clamped ? '' : translate('recap.hero_meta_since_birth', { name, game })
  const away = recap.away_real_minutes ?? null
  return away === null ? '' : translate('recap.hero_meta_away', { real: formatRecapDuration(away), name, game })
}

export function summaryLine(recap: RecapData): string {
  const groups = new Set<string>(recap.timeline.map(({ group }) => group))
  for (const group of groups) {
    if (!recapSummaryKeys.has(group) && !EVERYDAY.has(group)) reportDisplayGap('recap.summary_group', group)
  }
  const phrases = [...recapSummaryKeys].flatMap(([group, key]) => (groups.has(group) ? translate(key) : []))
  if (phrases.length) return translate('recap.summary_line', { items: phrases.join(translate('recap.summary_join')) })
  return isAbsence(recap) ? translate('recap.summary_quiet') : ''
}

export function moneyLine({ money_delta = 0 }: RecapData): string {
  const delta = roundMoney(money_delta) // a change that would be shown as 0 counts as none
  if (!delta) return ''
  const amount = formatMoney(Math.abs(delta))
  return delta > 0 ? translate('recap.hero_money_gain', { amount }) : translate('recap.hero_money_loss', { amount })
}

export function nowLine(place: string | null, status: Localized<RolePublicStatus> | undefined): string {
  if (!place) return ''
  const running = status?.active_activity
  const activity = stripMarkdown(running?.description || running?.name || status?.process_busy_reason)
  return translate('recap.now_line', { place, activity: activity || translate('recap.now_activity_idle') })
}
