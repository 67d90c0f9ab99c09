/**
 * Tells the player what it costs to open a shop. After a shop was closed down for its losses, also tells from which day
 * on the resident may open another of the same kind.
 */
import type { BusinessKind, OpenableBusiness } from '@/app/api/business-records'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { businessKindIcon } from '@/ui-kit/icons/icon-registry'
import type { Row } from '../rows/rows'
import { businessKindLabel, businessKindTitle } from './business-kinds'

function reopenDay(openable: OpenableBusiness | null, currentDay: number): number | null {
  const day = openable?.reopen_available_day ?? 0
  return day > currentDay ? day : null
}

export function notOpenText(kind: BusinessKind, openable: OpenableBusiness | null, currentDay: number): string {
  const words = { kind: businessKindLabel(kind), day: reopenDay(openable, currentDay) }
  return words.day
    ? translate('phone.business.not_open_reopen_day', words)
    : translate('phone.business.not_open', words)
}

export function openableBusinessRow(openable: OpenableBusiness, currentDay: number): Row {
  const { kind, opening_cost, standard_daily_rent, startup_days: days } = openable
  const terms = { cost: formatMoney(opening_cost), rent: formatMoney(standard_daily_rent), days }
  const day = reopenDay(openable, currentDay)
  return {
    key: kind,
    icon: businessKindIcon(kind),
    title: businessKindTitle(kind),
    lines: [translate('phone.business.openable_meta', terms, days)],
    side: day ? translate('phone.business.openable_reopen', { day }) : undefined,
    tone: day ? 'warn' : 'default',
  }
}
