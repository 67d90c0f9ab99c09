export default {
  chrome: {
    wallet: {
      can_order: 'Available',
      only_available: 'Available only',
      no_matching_food: 'No matching items. Try another search or filter.',
      insufficient: 'Insufficient wallet balance',
    },
  },
}
