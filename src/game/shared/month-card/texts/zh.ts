/**
 * The month card texts in Chinese, with the same keys and the same placeholders in braces as in
 * English.
 */
export default {
  shop: {
    benefit_offline: '你离开后继续生活 24 小时',
    benefit_retire: '不会因长期离线退场，到期后再保留 {days} 天',
    benefit_retire_short: '不会因长期离线退场',
    benefit_energy: '每天给账号发 {energy} 点能量，用卡当下就发第一天',
    benefit_interact: '账号每日互动次数提高到 {limit} 次',
    benefit_requests: '增加额外的记忆整理步骤，更容易记住你的嘱咐',
    benefit_stack: '可以叠加，再用一张顺延 30 天',
    role_card_title: '月卡',
    role_card_until: '有效至 {time}',
  },
}
