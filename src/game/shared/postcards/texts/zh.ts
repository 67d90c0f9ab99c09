/**
 * Chinese texts under the same keys as the English ones, with the same `{name}` placeholder.
 */
export default {
  phone: {
    postcard: {
      photo_alt: '{name} 的明信片照片',
      developing: '冲洗中',
      photo_failed: '照片没洗出来',
      exporting: '正在导出',
      share: '分享',
      share_failed: '导出失败了，过一会儿再试试。',
      signature: '—— {name}',
      share_title: '{name} 的明信片',
      default_scene: '近况',
    },
  },
}
