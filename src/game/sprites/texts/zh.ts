export default {
  wiki: {
    styling_catalog: {
      title: '造型图鉴',
      intro: '点选款式，查看外形与配色。',
      count: '{n} 款',
      variants: '配色与变体',
      front: '正面',
      back: '背面',
      portrait: '头像',
      loading: '加载中',
      failed: '图片加载失败',
      retry: '重试',
    },
  },
}
