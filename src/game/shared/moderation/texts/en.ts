export default {
  moderation: {
    block: {
      blocked_badge: 'Blocked',
    },
  },
}
