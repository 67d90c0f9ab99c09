/**
 * The Chinese texts under the same keys and placeholders as the English ones. Counted texts have a
 * single form here, so they contain no bar.
 */
export default {
  phone: {
    gacha: {
      campaign_active: '{title}进行中',
      price_label: '单抽 {single} · {count}连 {multi}',
      spend_sub_campaign: '活动半价也计入每日上限',
      spend_sub_normal: '普通时段还可抽 {n} 次',
      duplicates_n: '{n} 张可交换重复卡',
      set_missing_n: '还缺 {n} 张',
      card_art_alt: '{name} 卡面',
      eyebrow: '扭蛋机',
      title_tiles: '今天会抽到谁？',
      campaign_idle: '普通时段',
      daily_spend: '今日花费',
      collected: '已收集',
      album: '我的卡册',
      set_complete: '已集齐',
      missing: '未获得',
    },
  },
}
