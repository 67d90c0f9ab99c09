/*
 * Presents the staff of any shop that employs people: its postings, who is on duty, and each
 * employee's pay and past week. The input types are cut down to the fields in use, so that the
 * details of different shops fit without conversion. The only thing that varies by trade is the
 * evaluation text, which the caller picks with a `StaffPiece`.
 */
import type { BarbershopDetail, ShopEmployee } from '@/app/api/business-records'
import { dotted } from '@/app/format/dotted'
import { formatMoney, formatNumber } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import type { Row } from '../../rows/rows'

export type Staff = Pick<BarbershopDetail, 'staff_postings' | 'employees'>
/**
 * Follows the keys of `EVALUATIONS`, so a new kind of work needs only a new entry there.
 */
export type StaffPiece = keyof typeof EVALUATIONS

/** The texts that sum up an employee's past week. */
const EVALUATIONS = {
  orders: 'phone.shop_staff.eval_7d_orders',
  haircuts: 'phone.shop_staff.eval_7d_haircuts',
  drinks: 'phone.shop_staff.eval_7d_drinks',
  furniture: 'phone.furniture.staff_evaluation',
}

export const openPosts = ({ staff_postings }: Pick<Staff, 'staff_postings'>): number =>
  staff_postings.filter(({ filled }) => !filled).length

export const onDuty = ({ employees }: Staff): number => employees.filter(({ on_duty }) => on_duty).length

/**
 * The label is the key, so a shop's postings need different labels.
 */
export const postingRows = ({ staff_postings }: Pick<Staff, 'staff_postings'>): Row[] =>
  staff_postings.map(({ label, filled }) => ({
    key: label,
    title: label,
    status: filled
      ? { icon: 'check', tone: 'default', text: translate('phone.shop_staff.posting_filled') }
      : { icon: 'jobs', tone: 'info', text: translate('phone.shop_staff.posting_hiring') },
  }))

export function employeeRow(employee: ShopEmployee, piece: StaffPiece): Row {
  const { name, attendance_pct_7d: pct, piece_count_7d: count } = employee
  // Zero evaluated days or a missing attendance figure leads to the "none" text. The `typeof`
  // check also narrows `pct` to a number for `formatNumber` below.
  const isEvaluated = Boolean(employee.evaluated_days_7d) && typeof pct === 'number'
  return {
    key: name,
    title: name,
    lines: [
      employee.shift,
      dotted(
        translate('phone.shop_staff.hourly_wage', { money: formatMoney(employee.hourly_wage) }),
        translate('phone.shop_staff.hours_today', { n: formatNumber(employee.hours_today) }),
      ),
      isEvaluated
        ? translate(EVALUATIONS[piece], { pct: formatNumber(pct), count }, count)
        : translate('phone.shop_staff.eval_none'),
    ],
    status: employee.on_duty
      ? { icon: 'check', tone: 'good', text: translate('phone.shop_staff.on_duty') }
      : { icon: 'pause', tone: 'default', text: translate('phone.shop_staff.off_duty') },
  }
}
