/**
 * English texts for what a month card brings and how long it lasts. Values in braces such as
 * `{days}` are filled in; the 24 hours and the 30 days per card are fixed text.
 */
export default {
  shop: {
    benefit_offline: 'They keep living for 24 hours after you leave',
    benefit_retire: 'They never retire for inactivity, and are kept {days} more days after it ends',
    benefit_retire_short: 'They never retire for inactivity',
    benefit_energy: 'Your account gets {energy} energy a day, the first day right away',
    benefit_interact: 'Daily interactions on your account rise to {limit}',
    benefit_requests: 'Adds an extra memory review step to help your characters remember your requests',
    benefit_stack: 'Cards stack: each extra one adds 30 days',
    role_card_title: 'Month card',
    role_card_until: 'Active until {time}',
  },
}
