/*
 * Shapes a gym's record into the rows of its detail view. The ledger facts cover the seven-day
 * totals, where income pairs an amount with the number sold and expenses show the amount alone.
 * Coaches and members are converted one at a time, so the caller maps over the lists.
 */
import type { GymDetail } from '@/app/api/business-records'
import { dotted } from '@/app/format/dotted'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { type Fact, fact, type Row } from '../../rows/rows'

/**
 * Joins the money earned and the number of sales behind it into one value. `countKey` names the
 * text that words the number.
 */
const takings = (amount: number, countKey: string, n: number): string =>
  dotted(formatMoney(amount), translate(countKey, { n }))

export const gymLedgerFacts = ({ totals_7d: totals }: GymDetail): Fact[] => [
  fact('phone.gym.ledger_entry', takings(totals.entry_revenue, 'phone.gym.entries_n', totals.entries_count)),
  fact('phone.gym.ledger_membership', takings(totals.membership_revenue, 'phone.gym.cards_n', totals.memberships_sold)),
  fact('phone.gym.ledger_lesson', takings(totals.lesson_revenue, 'phone.gym.packs_n', totals.lesson_packs_sold)),
  fact('phone.gym.lessons_taught', translate('phone.gym.lessons_n', { n: totals.lessons_taught })),
  fact('phone.gym.expense_commission', formatMoney(totals.commissions_paid)),
  fact('phone.gym.expense_lesson_fee', formatMoney(totals.lesson_fees_paid)),
]

/**
 * A coach who can't serve stays in the list, but gets a warning chip and tone.
 */
export const gymCoachRow = ({ name, level_label: level, can_serve }: GymDetail['coaches'][number]): Row => ({
  key: name,
  icon: 'martial',
  title: name,
  lines: [translate('phone.gym.coach_level', { level })],
  chips: can_serve ? [] : [{ tone: 'warn', text: translate('phone.gym.coach_below_bar') }],
  tone: can_serve ? 'default' : 'warn',
})

/**
 * The position is part of the key, because two members may have the same name.
 */
export function gymMemberRow(member: GymDetail['members'][number], position: number): Row {
  const { name, membership_expires_day: day, lesson_packs } = member
  // A member without an expiry day gets no membership part, and each lesson pack adds a part of
  // its own. A membership and two packs give three parts on one line; with neither, the line is
  // empty.
  const parts = [
    ...(day ? [translate('phone.gym.member_membership_expires', { day })] : []),
    ...lesson_packs.map(({ coach_name: coach, remaining: n }) =>
      translate('phone.gym.member_lesson_pack', { coach, n }),
    ),
  ]
  return { key: `${name}:${position}`, title: name, lines: [parts.join(translate('phone.gym.member_meta_sep'))] }
}
