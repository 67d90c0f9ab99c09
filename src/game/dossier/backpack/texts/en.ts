export default {
  dossier: {
    clothing: {
      filter_all: 'All',
      filter_empty: 'No clothes match these filters',
      filter_kind: 'Perk',
      filter_tier: 'Rarity',
    },
    food: {
      filter_all: 'Any',
      filter_empty: 'Nothing matches these filters',
      filter_kind: 'Serving effect',
      filter_quality: 'Quality',
    },
    package: {
      detail_title: 'Item detail',
      empty: 'Nothing here yet',
    },
  },
}
