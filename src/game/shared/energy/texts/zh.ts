export default {
  shop: {
    loading: '正在加载…',
    error: '加载道具',
    boost: '加速',
    boost_need: '做完需要 {n} 点能量',
    boost_have: '现有能量 {n}',
    boost_all: '用完 {n} 点做完',
    boost_partial: '用现有 {n} 点先缩短一部分',
    boost_short: '能量不够',
    boost_cancel: '算了',
    boost_sent: '已提交，角色马上就会做完。',
  },
}
