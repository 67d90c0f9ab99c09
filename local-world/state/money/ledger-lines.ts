/*
 * Reads a resident's money lines from the ledger, narrows them by day, adds them up by kind and
 * turns them into records for the client.
 */
import type { FinanceTransaction } from '@/app/api/dossier'
import { dayOf, gameTime } from '../../ground/game-time'
import type { Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import type { MoneyLine } from '../records'
import { kindName, partyName } from './payment-labels'

export const linesOf = ({ ledger }: World, me: Resident): MoneyLine[] => ledger.money.filter(({ who }) => who === me.id)

export const onDay = <Line extends { at: number }>(lines: Line[], day: number) =>
  lines.filter(({ at }) => dayOf(at) === day)

/**
 * Without kinds, all lines count. Amounts are signed, so 100 earned and 30 spent give 70.
 */
export const sumOf = (lines: MoneyLine[], ...kinds: MoneyLine['kind'][]): number =>
  lines.reduce((sum, { kind, amount }) => sum + (!kinds.length || kinds.includes(kind) ? amount : 0), 0)

/**
 * The sign becomes `direction`, and `amount` is positive: -30 turns into 'out' and 30.
 */
export const transaction = (world: World, line: MoneyLine, locale: Locale): FinanceTransaction => ({
  id: line.id,
  direction: line.amount < 0 ? 'out' : 'in',
  amount: Math.abs(line.amount),
  kind_label: kindName(line.kind)[locale],
  counterparty_label: partyName(world, line.party)[locale],
  current_datetime: gameTime(line.at).current_datetime,
})
