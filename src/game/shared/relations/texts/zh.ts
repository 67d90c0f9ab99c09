/**
 * Chinese texts for the relationship map while it loads and after a failure.
 */
export default {
  dossier: {
    role: {
      relationship_map_loading: '正在整理全城关系…',
      relationship_map_load_failed: '全城关系加载失败，请稍后重试',
    },
  },
}
