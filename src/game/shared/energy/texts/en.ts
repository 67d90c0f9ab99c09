export default {
  shop: {
    loading: 'Loading…',
    error: 'Load your items',
    boost: 'Speed up',
    boost_need: '{n} energy to finish',
    boost_have: 'You have {n}',
    boost_all: 'Finish now for {n}',
    boost_partial: 'Use your {n} to shorten it',
    boost_short: 'Not enough energy',
    boost_cancel: 'Never mind',
    boost_sent: 'Sent. Your character will finish shortly.',
  },
}
