/**
 * Holds the English texts for the attribute display. The nesting spells out the dotted keys passed
 * to translate, such as dossier.attributes.short.hp, so renaming a key here means changing its
 * users and the Chinese texts, which have the same shape.
 */
export default {
  dossier: {
    attributes: {
      now: 'Right now',
      game_hour: 'Per in-game hour',
      points_hour: 'Points/hour · Tap for details',
      tap_details: 'Tap for sources',
      groups: {
        body: 'Use & recovery',
        growth: 'Mood & learning',
        production: 'Crafting speed',
        combat: 'Combat',
      },
      short: {
        stamina_cost: 'Stamina use',
        satiety_cost: 'Satiety use',
        rest_recovery: 'Net rest recovery',
        sleep_recovery: 'Net ordinary sleep',
        mood_gain: 'Mood gain',
        mood_loss: 'Mood loss',
        experience: 'Skill experience',
        cooking: 'Cooking',
        bartending: 'Bartending',
        tailoring: 'Tailoring',
        attack: 'Attack',
        defense: 'Defense',
        speed: 'Speed',
        hp: 'HP',
      },
      states: 'Current states',
    },
  },
}
