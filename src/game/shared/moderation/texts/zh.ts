/**
 * The Chinese badge for somebody blocked, under the same keys as in English.
 */
export default {
  moderation: {
    block: {
      blocked_badge: '已屏蔽',
    },
  },
}
