export default {
  changelog: {
    intro: 'What changed in the game over the past two weeks.',
    empty: 'No updates in the past two weeks.',
    new_mark: 'New',
    kinds: {
      feature: 'Feature',
      change: 'Tweak',
      fix: 'Fix',
    },
  },
}
