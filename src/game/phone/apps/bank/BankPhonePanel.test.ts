/*
 * Checks the credit figures and the explanations in the bank app, for residents without a fixed
 * wage. The limit is then the configured minimum of $100.
 */
import { expect, test } from 'vitest'
import { openPhone } from '../../testing/open-phone'

const phone_bank = { loan_salary_multiplier: 3, loan_min_credit: 100, max_active_loans: 2 }
const loan = (remaining: number, id: number) => ({
  id,
  principal: remaining,
  remaining,
  daily_interest_rate: 0,
  created_day: 1,
  due_day: 9,
})

// The figures are credit line, available, in use and loan count. A loan of 150 exceeds the line of
// 100, but the available credit stops at $0. With 150 and 10, the count reaches 2/2, and the
// message about the cap takes precedence over the one about used-up credit.
test.each([
  [[], '$100 $100 $0 0/2', 'can still borrow up to $100'],
  [[150], '$100 $0 $150 1/2', 'used up'],
  [[150, 10], '$100 $0 $160 2/2', 'at the cap'],
])('with the loans %o, the bank shows the credit figures %s', async (amounts, figures, standing) => {
  const finance = amounts.length
    ? { debt: 0, loans: amounts.map(loan), personal_debts: [], days_in_debt: 0 }
    : undefined
  const { phone, textsOf } = await openPhone('bank', { config: { phone_bank }, role: { finance } })
  expect(textsOf('.px-metric-tile strong').join(' ')).toBe(figures)
  expect(phone.get('.px-callout').text()).toContain(standing)
  expect(phone.text()).toContain('No job — floor of $100')
})

test('a resident with a flexible job sees "No fixed wage" instead of "No job"', async () => {
  const terms = { tier: 'primary', engagement: 'daily_task', window: { kind: 'flexible' } } as const
  const role = { jobs: [{ posting_id: 'farmer', title: 'Farmer', terms }] }
  const { phone } = await openPhone('bank', { config: { phone_bank }, role })
  expect(phone.text()).toContain('No fixed wage — floor of $100')
})
