/**
 * Supplies the English words around a wiki article: headings, the resident's status line, the list
 * of activities tried and the messages for absent guides. Names in braces must match what the
 * caller passes, such as `money` and `status` from wikiNowStatus. `now_sick` is nothing but its
 * placeholder, so the whole sentence comes from another text.
 */
export default {
  wiki: {
    now_label: 'Right now',
    facts_title: 'Key facts',
    you_title: 'What you can do',
    related_title: 'Related',
    now_money: 'Carrying {money}',
    now_no_work: 'No job yet',
    now_healthy: 'Feeling fine',
    now_sick: '{status}',
    footprints: {
      title: 'What they have tried',
      progress: '{touched}/{total}',
      touched_day: 'First tried on day {n}',
      untouched: 'Not tried yet',
      side_guide: 'Guide',
      side_wiki: 'Entry',
    },
    guides: {
      title: 'Gameplay guides',
      meta: 'The same text the character reads',
      empty: 'Guides have not been delivered yet',
    },
    groups: {
      player: 'What you can do',
      work_life: 'Making a living',
      life: 'Daily life',
      leisure: 'Pastimes',
      people: 'People',
      city: 'The city',
    },
  },
  story: {
    guide_eyebrow: 'How to play',
    guide_note: 'Your character has read this guide, so they know how it works.',
    guide_missing: 'This guide is not available right now.',
  },
}
