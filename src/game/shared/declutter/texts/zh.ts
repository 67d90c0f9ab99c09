export default {
  chrome: {
    player: {
      declutter: {
        start: '整理',
        select_all: '全选',
        cancel: '取消',
        submit: '发给 TA',
        selected: '已选 {n}/{max}',
        hint_clothing: '勾选要分解的衣服发给{name}，{name}同意后才会分解；裁缝衣能拆回一半原料，白板衣拆不出东西',
        hint_recipe:
          '勾选要删掉的菜谱发给{name}，{name}同意后才会删，删了就做不出来了；每种食材按配方退回一半，不足一份的不退',
        sending: '上一份整理请求还在送过去',
        waiting: '上一份整理请求还在等{name}回复',
        quota_used: '今天的整理次数用完了，北京时间 0 点后再来',
        limit_reached: '一次最多选 {max} 件',
        sent: '已发给{name}，等回复',
        card_clothing: '请{name}分解 {n} 件衣服',
        card_recipe: '请{name}删掉 {n} 道菜谱',
        card_song: '请{name}删掉 {n} 首歌曲',
        hint_song: '勾选要删掉的歌曲发给{name}，同意后从收藏和歌单移除，以后不能再唱；正在进行的演出不受影响',
        card_drink: '请{name}删掉 {n} 款酒谱',
        hint_drink:
          '勾选要删掉的酒谱发给{name}，同意后删除并撤下酒单，以后无法再上架；每种基酒退一半，不足一份的不退，辅料按柜价退一半现金',
        cash_refund: '，辅料退款 {amount}',
        status_sending: '正在送过去',
        status_waiting: '等{name}回复',
        status_delivered: '已送到',
        accepted: '已同意，处理掉 {removed} 件',
        accepted_with_skipped: '已同意，处理掉 {removed} 件，{skipped} 件已经不在了',
      },
    },
  },
}
