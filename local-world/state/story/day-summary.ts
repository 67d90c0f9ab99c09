/*
 * Works out what changed for a resident on each day, as its player can look it up. No summary is
 * stored: money comes from the ledger lines of the day, while skills and items are reckoned
 * backwards from what the resident has now. `changesSoFar` chooses the range of days and calls
 * `daySummary` for each, which puts the results of the helpers together. Reckoning backwards works
 * only while the ledger and the practice records still reach back to the day in question.
 */
import type { DaySummary, RoleChanges } from '@/app/api/dossier'
import { levelOf } from '../../catalogue/skills-and-effects'
import { itemOf } from '../../catalogue/things/items'
import { DAY, dayOf } from '../../ground/game-time'
import type { Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { linesOf, onDay, sumOf } from '../money/ledger-lines'
import { bondsOf } from '../people/friends'
import { countOf } from '../things/bag'
import { eventsSince } from './recap'

export function daySummary(world: World, me: Resident, day: number, locale: Locale): DaySummary {
  const lines = onDay(linesOf(world, me), day)
  const cash = sumOf(lines)
  // Buying shares is a negative line but raises what was put into them, so the sign is turned.
  // Subtracting from 0 keeps a day without trades at 0, where a plain minus would give -0.
  const shares = 0 - sumOf(lines, 'stock_purchase', 'stock_sale')
  // A debtor gets money when the debt is made and pays it back later; for a creditor it is the other way round.
  const asDebtor = lines.filter(({ kind, amount }) => (kind === 'friend_loan') === amount > 0)
  const owed = sumOf(lines, 'bank_loan', 'bank_repayment') + sumOf(asDebtor, 'friend_loan', 'friend_repayment')
  // Leaves the lines where the resident is the creditor, with the sign turned: lending 40 is
  // booked as -40 and gives 0 - (-40) = 40.
  const lent = sumOf(asDebtor, 'friend_loan', 'friend_repayment') - sumOf(lines, 'friend_loan', 'friend_repayment')
  const wages = sumOf(lines, 'system_wage', 'business_wage')
  const titles = Object.entries(me.titles).flatMap(([title, since]) => (since === day ? { title, count: 1 } : []))
  const [skills, items, debts] = [skillChanges(me, day), itemChanges(world, me, day, locale), newDebts(me, day)]
  const relationships = newBonds(world, me, day)
  // Sections without content are left out, so readers must expect missing keys. In the economic
  // change a new loan cancels out: 100 more cash and 100 more owed make 0.
  return {
    ...(lines.length > 0 && {
      finance_money_delta: cash,
      finance_stock_cost_delta: shares,
      finance_liability_delta: owed,
      finance_receivable_delta: lent,
      finance_economic_delta: cash + shares + lent - owed,
    }),
    ...(wages > 0 && { work: { salary_delta: wages } }),
    ...(skills.length > 0 && { skills }),
    ...(items.length > 0 && { items }),
    ...(relationships.length > 0 && { relationships }),
    ...(titles.length > 0 && { titles }),
    ...(debts.length > 0 && { debts }),
  }
}

export function changesSoFar(world: World, me: Resident, days: number, locale: Locale): RoleChanges {
  const through_day = dayOf(world.time)
  // Days before the arrival or before the ledger's first day can't be summarised, so the range
  // never starts earlier than the later of the two.
  const oldest = Math.max(dayOf(me.arrivedAt), world.ledger.firstDay)
  // Today counts as one of the days: on day 8, three days start at day 6.
  const from_day = Math.max(oldest, through_day - days + 1)
  const summaries = Array.from({ length: through_day - from_day + 1 }, (_, index) => ({
    day_number: from_day + index,
    summary: daySummary(world, me, from_day + index, locale),
  }))
  // Day n begins at (n - 1) * `DAY`, so the events start with the first moment of `from_day`.
  return { from_day, through_day, events: eventsSince(me, (from_day - 1) * DAY).toReversed(), summaries }
}

const newBonds = (world: World, me: Resident, day: number): NonNullable<DaySummary['relationships']> =>
  bondsOf(world, me)
    .filter(({ since }) => since === day)
    .map(({ other, type }) => ({
      change_type: 'created',
      target_name: other.name,
      before_type: null,
      after_type: type,
    }))

/**
 * Returns the debts that were made on this day and are not paid back yet. The summary's `finance_` amounts also include
 * debts that have been paid back since.
 */
function newDebts({ id, finance }: Resident, day: number): NonNullable<DaySummary['debts']> {
  const loans = finance.loans.map((loan) => ({ ...loan, kind: 'loan', party: null, amount: loan.principal }))
  // A debt that doesn't name this resident as debtor is taken as money owed to it.
  const personal = finance.personal_debts.map((debt) =>
    debt.debtor_id === id
      ? { ...debt, kind: 'personal_payable', party: debt.creditor_name }
      : { ...debt, kind: 'personal_receivable', party: debt.debtor_name },
  )
  // The number in `debt_id` is the place in the filtered list, such as "2:0" and "2:1". It shifts
  // when an earlier debt is paid back and disappears, so it identifies a debt only within one
  // summary.
  return [...loans, ...personal]
    .filter(({ created_day }) => created_day === day)
    .map(({ kind, party, amount }, index) => ({
      debt_id: `${day}:${index}`,
      debt_kind: kind,
      counterparty_name: party,
      change_type: 'created',
      before_amount: 0,
      after_amount: amount,
    }))
}

/** Only the current experience is stored, so what was gained after `day` is subtracted. */
const skillChanges = ({ practice, skills }: Resident, day: number) =>
  practice
    .filter((done) => done.day === day)
    .map(({ skill, exp }) => {
      const later = practice.filter((done) => done.skill === skill && done.day > day)
      // With 100 points now and 20 gained on later days, the day ended at 80; if it brought 10
      // itself, it began at 70.
      const after = later.reduce((left, done) => left - done.exp, skills[skill] ?? 0)
      return { skill_type: skill, exp_delta: exp, before_level: levelOf(after - exp), after_level: levelOf(after) }
    })

/** How the bag changed on a day. Things that the resident brought when it moved in don't count. */
function itemChanges({ ledger }: World, me: Resident, day: number, locale: Locale) {
  const since = ledger.things.filter(({ who, at, why }) => who === me.id && why !== 'brought' && dayOf(at) >= day)
  const thatDay = onDay(since, day)
  return [...new Set(thatDay.map(({ item }) => item))].flatMap((template_id) => {
    const sum = (lines: typeof since) =>
      lines.reduce((total, { item, quantity }) => total + (item === template_id ? quantity : 0), 0)
    // Takes everything since the start of the day off the present quantity. With 5 in the bag, 2
    // gained that day and 1 used later, the day began with 5 - 1 = 4 and ended with 6.
    const [delta, before_qty] = [sum(thatDay), countOf(me, template_id) - sum(since)]
    const { type, name } = itemOf(template_id)
    const change = { delta, before_qty, after_qty: before_qty + delta }
    // An item that was gained and used up within the same day has a change of 0 and is not listed.
    return delta ? { template_id, item_type: type, name: name[locale], ...change } : []
  })
}
