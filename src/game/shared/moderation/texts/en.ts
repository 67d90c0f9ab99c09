/**
 * English texts for reporting a person, post, comment or article, and for blocking and unblocking
 * somebody. `{name}` is a placeholder, so its spelling and braces have to stay. The 500 characters
 * in `note_placeholder` are plain text: they don't follow a limit that is changed in code.
 */
export default {
  moderation: {
    report: {
      action: 'Report',
      title: 'Report {name}',
      title_post: 'Report this post',
      title_comment: 'Report this comment',
      title_article: 'Report this article',
      reason_label: 'What is wrong with it?',
      note_label: 'Anything else we should know? (optional)',
      note_placeholder: 'Up to 500 characters',
      submit: 'Send report',
      submitting: 'Sending…',
      sent: 'Thanks, we received your report and will review it.',
      already: 'You already reported this; it is in our queue.',
      api: 'Send report',
      cancel: 'Cancel',
    },
    block: {
      action: 'Block',
      unblock: 'Unblock',
      confirm:
        'Hide {name}’s posts, articles and speech from you? They will not be told. The two of you may still meet in town.',
      blocked_notice: 'You blocked {name}. Their posts, articles and speech are hidden from you.',
      blocked_badge: 'Blocked',
      done: '{name} is now blocked.',
      undone: '{name} is no longer blocked.',
      api_block: 'Block character',
      api_unblock: 'Unblock character',
    },
  },
}
