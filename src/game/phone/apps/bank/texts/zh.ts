/**
 * Supplies the Chinese texts of the phone's bank app, under the same keys and with the same
 * `{money}` placeholder as the English ones.
 */
export default {
  phone: {
    bank: {
      brand: 'Dalmora银行',
      credit_rule_salary: '额度按日薪核定',
      credit_rule_min: '无受雇工作保底 {money}',
      credit_rule_own_pace: '无固定日薪，保底 {money}',
      at_loan_limit: '已达到同时在贷笔数上限；角色需要先还清一笔贷款。',
      no_credit: '当前额度已经用完；角色还款后会恢复可借额度。',
      can_borrow: '角色当前最多还可申请 {money} 网贷。',
      account_holder: '角色账户',
      total_credit: '授信额度',
      available_credit: '可用额度',
      used_credit: '已用额度',
      active_loans: '在贷笔数',
      debts: '债务',
    },
  },
}
