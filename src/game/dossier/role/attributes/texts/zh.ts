/**
 * Holds the Chinese texts for the attribute display, nested under the same keys as the English
 * ones. A key added or renamed on one side needs the same change on the other.
 */
export default {
  dossier: {
    attributes: {
      now: '此刻',
      game_hour: '每游戏小时',
      points_hour: '点/小时 · 点开看详情',
      tap_details: '点开看来源',
      groups: {
        body: '消耗与恢复',
        growth: '心情与学习',
        production: '制作速度',
        combat: '战斗',
      },
      short: {
        stamina_cost: '体力消耗',
        satiety_cost: '饱食消耗',
        rest_recovery: '休息净恢复',
        sleep_recovery: '普通睡眠净恢复',
        mood_gain: '心情增长',
        mood_loss: '心情消耗',
        experience: '技能经验',
        cooking: '烹饪',
        bartending: '调酒',
        tailoring: '裁缝',
        attack: '攻击',
        defense: '防御',
        speed: '速度',
        hp: '生命',
      },
      states: '当前状态',
    },
  },
}
