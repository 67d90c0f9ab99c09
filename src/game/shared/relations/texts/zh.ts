export default {
  dossier: {
    role: {
      relationship_map_loading: '正在整理全城关系…',
      relationship_map_load_failed: '全城关系加载失败，请稍后重试',
    },
  },
  recap: {
    circle_title: '常在一起的 {n} 个人',
    circle_meta: '有 {names}',
    circle_meta_more: '有 {names}，还有另外 {n} 个人',
    circle_alone_title: '还没跟谁走近',
    circle_meta_alone: '城里还没有他常来往的人',
    circle_name_join: '、',
    circle_open: '看关系网',
    circle_empty: '还看不出他常和谁在一起。',
    circle_canvas_label: '他所在圈子的示意图',
  },
}
