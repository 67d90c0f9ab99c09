/**
 * Chinese texts under the same keys as the English ones.
 */
export default {
  chrome: {
    stand_in: {
      recap: '回顾还没有做好。不过城里的日子已经开始了，去看看吧。',
      surface: '这个页面还没有做好。',
      read_story: '读读故事',
      watch_live: '看看现场',
      go_back: '回上一页',
    },
  },
}
