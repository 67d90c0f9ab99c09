export default {
  dossier: {
    clothing: {
      filter_all: '全部',
      filter_empty: '没有符合筛选的衣服',
      filter_kind: '属性',
      filter_tier: '稀有度',
    },
    food: {
      filter_all: '不限',
      filter_empty: '没有符合筛选的东西',
      filter_kind: '这份的效果',
      filter_quality: '品质',
    },
    package: {
      detail_title: '物品详情',
      empty: '这里还空着',
    },
  },
}
