export default {
  chrome: {
    wallet: {
      can_order: '可下单',
      only_available: '只看可下单',
      no_matching_food: '没有符合条件的商品，试试其他关键词或筛选。',
      insufficient: '钱包余额不足',
    },
  },
}
