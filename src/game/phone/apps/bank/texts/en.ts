/**
 * Supplies the English texts of the phone's bank app, where `{money}` marks the place of a
 * formatted amount such as $100; the keys have to match those of the Chinese texts.
 */
export default {
  phone: {
    bank: {
      brand: 'Dalmora Bank',
      credit_rule_salary: 'Set by daily wage',
      credit_rule_min: 'No job — floor of {money}',
      credit_rule_own_pace: 'No fixed wage — floor of {money}',
      at_loan_limit: 'Loan count is at the cap; the character must pay one off first.',
      no_credit: 'The credit line is used up; repaying will free it again.',
      can_borrow: 'The character can still borrow up to {money}.',
      account_holder: 'Character account',
      total_credit: 'Credit line',
      available_credit: 'Available',
      used_credit: 'In use',
      active_loans: 'Active loans',
      debts: 'Debts',
    },
  },
}
