export default {
  changelog: {
    intro: '最近两周游戏里改了什么。',
    empty: '最近两周没有更新。',
    new_mark: '新',
    kinds: {
      feature: '新功能',
      change: '调整',
      fix: '修复',
    },
  },
}
