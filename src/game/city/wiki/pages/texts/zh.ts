/**
 * Supplies the same keys and placeholders as the English page texts, in Chinese. A placeholder may
 * stand elsewhere in the sentence: the day is in the middle of `touched_day` here, but at the end
 * in English.
 */
export default {
  wiki: {
    now_label: '他现在',
    facts_title: '关键事实',
    you_title: '你能做什么',
    related_title: '相关',
    now_money: '身上 {money}',
    now_no_work: '还没有工作',
    now_healthy: '身体没什么毛病',
    now_sick: '{status}',
    footprints: {
      title: '他摸过的玩法',
      progress: '{touched}/{total}',
      touched_day: '第 {n} 天第一次接触',
      untouched: '还没接触过',
      side_guide: '攻略',
      side_wiki: '词条',
    },
    guides: {
      title: '玩法攻略',
      meta: '角色读到的同一份',
      empty: '攻略还没下发',
    },
    groups: {
      player: '你能做什么',
      work_life: '谋生',
      life: '生活',
      leisure: '消遣',
      people: '人与人',
      city: '这座城',
    },
  },
  story: {
    guide_eyebrow: '玩法攻略',
    guide_note: '角色读过这份攻略，所以知道怎么玩。',
    guide_missing: '这份攻略暂时看不到。',
  },
}
