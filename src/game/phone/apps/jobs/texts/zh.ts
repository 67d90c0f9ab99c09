/**
 * Chinese texts under the same keys and placeholders as the English ones, which must stay in step.
 */
export default {
  phone: {
    jobs: {
      short_n: '缺{n}人',
      slot_taken_chip: '{tier}已有',
      loading: '岗位加载中…',
      unlimited: '人数不限',
      employed_chip: '在职',
      full: '已满',
      filter_open: '在招',
      filter_all: '全部',
      filter_current: '我的工作',
      empty: '这个筛选下没有岗位',
    },
  },
}
