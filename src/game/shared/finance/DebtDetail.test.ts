import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import type { RoleFinance } from '@/game/core/world/role-details'
import { creditLine } from './credit-line'
import { personalDebtTitle } from './debt-rows'
import DebtDetail from './DebtDetail.vue'
import { type Loan, type PersonalDebt, summarizeDebts } from './debts'

beforeEach(() => setLocale('en'))

const lin = { roleId: 'lin', roleName: 'Lin', currentDay: 10 }
const loan = (id: number, due_day: number): Loan => ({
  id,
  principal: 100,
  remaining: 110,
  daily_interest_rate: 0.015,
  created_day: 2,
  due_day,
})

function debt(creditor: string, debtor: string): PersonalDebt {
  const [[creditor_id = '', creditor_name = ''], [debtor_id = '', debtor_name = '']] = [
    creditor.split('/'),
    debtor.split('/'),
  ]
  return { id: 1, creditor_id, creditor_name, debtor_id, debtor_name, amount: 500, created_day: 1, due_day: 9 }
}

test.each([
  ['bo/Bo', 'lin/Lin', 'Borrowed from Bo', 500],
  ['bo/Bo', '/Lin', 'Borrowed from Bo', 500],
  ['lin/Lin', 'other/Lin', 'Lent to Lin', 0],
  ['other/Lin', 'bo/Bo', 'Personal loan', 0],
])('a loan from %s to %s (id/name) is titled "%s" for lin/Lin, who owes %i of it', (creditor, debtor, title, total) => {
  const one = debt(creditor, debtor)
  expect(personalDebtTitle(one, lin)).toBe(title)
  expect(summarizeDebts({ personal_debts: [one] }, lin)).toMatchObject({
    total,
    overdueCount: total ? 1 : 0,
    hasAny: true,
  })
})

test('a debt without a debtor is not counted for a resident whose name is missing', () => {
  expect(summarizeDebts({ personal_debts: [debt('bo/Bo', '/')] }, { ...lin, roleName: '' }).total).toBe(0)
})

test('the debt overview shows what is overdue, and expands one debt at a time', async () => {
  const personal_debts = [debt('lin/Lin', 'bo/Bo')]
  const finance: RoleFinance = { debt: 30, loans: [loan(1, 9), loan(2, 10)], personal_debts, days_in_debt: 1 }
  const page = mount(DebtDetail, { props: { finance, ...lin } })
  expect(page.get('.px-hero.is-red').text()).toMatch(/\$250.*1 overdue.*1 day$/)
  expect(page.text()).toMatch(/Lent out\$500 · 1 total.*Unpaid bills.*\$110 · 1 day overdue.*\$110 · Due today/)

  const [first, , third] = page.findAll('button')
  await first?.trigger('click')
  expect(page.get('.px-disclosure__body').text()).toContain('1.50%')
  await third?.trigger('click')
  expect(page.findAll('.px-disclosure__body').map((body) => body.text())).toEqual([
    expect.stringContaining('BorrowerBo'),
  ])

  await page.setProps({ finance: null })
  expect(page.text()).toContain('No debt on record')
})

test('the credit limit depends on the wage and has a minimum; available credit is never negative', () => {
  const rules = { loan_salary_multiplier: 3, loan_min_credit: 120, max_active_loans: 1 }
  const compensation = { kind: 'performance_daily', daily_amount: 100 } as const
  const jobs = [{ terms: { compensation, engagement: 'daily_task', window: { kind: 'flexible' } } } as const]
  const finance = { debt: 30, loans: [loan(1, 12)] }
  expect(creditLine({ jobs, finance }, rules)).toMatchObject({
    limit: 300,
    used: 140,
    available: 160,
    atLoanLimit: true,
  })
  expect(creditLine({ finance }, rules)).toMatchObject({ limit: 120, available: 0 })
  expect(() => creditLine(null, undefined)).toThrow('配置缺少 phone_bank')
})
