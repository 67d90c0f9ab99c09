/**
 * Chinese texts of the shopping app, with the same keys and placeholders as the English ones, so a
 * key added to one belongs in both.
 */
export default {
  phone: {
    shopping: {
      destination: '下单地址：{address}',
      fee: '送到住处 · 每单运费 {fee}',
      product_meta: '温馨值 +{warmth} · 制作 {minutes} 分钟',
      progress: '制作进度 {percent}%',
      total: '合计 {amount}',
      costs: '材料 {materials} · 手工 {service} · 配送 {delivery}',
      title: '给家添点什么',
      shops: '工坊',
      orders: '我的订单',
      furniture: '家居装饰',
      loading: '加载购物信息',
      shops_empty: '城里还没有家具工坊',
      orders_empty: '还没有家具订单',
      workshop_meta: '家居装饰按单定做 · 包含材料',
    },
  },
}
