/**
 * Supplies a one-line English teaser for each wiki entry, with a few texts for the recap and a
 * message for a style catalog that did not load. The keys under `entries` are the ids of
 * wikiEntries, so the id leads to the text, as in `wiki.entries.farm.blurb`. A new entry therefore
 * needs a blurb here and in the Chinese texts. The page texts also start at `wiki`, but share no
 * key with these beneath it; keep new names distinct so that neither hides the other. Blurbs take
 * no values, while `recap_all` needs the number of entries as `n`.
 */
export default {
  wiki: {
    recap_title: 'You might be wondering',
    recap_all: 'All {n} entries',
    recap_all_side: 'Index',
    catalog_missing: 'The style catalog could not be loaded.',
    entries: {
      spectator: {
        blurb: 'The life is theirs; you keep them company.',
      },
      sms: {
        blurb: 'Say a word. They answer in their own time.',
      },
      gift: {
        blurb: 'A little help when the purse is thin.',
      },
      time: {
        blurb: 'The clock runs on while you are away.',
      },
      screens: {
        blurb: 'Catch up, read along or watch live.',
      },
      work: {
        blurb: 'Find a post, turn up, get paid.',
      },
      jobs: {
        blurb: 'From the kitchen to the office tower.',
      },
      restaurant: {
        blurb: 'A menu, a crew and a door to open.',
      },
      bar: {
        blurb: 'Where the evening goes, by the glass.',
      },
      singer: {
        blurb: 'Songs of their own, for all to hear.',
      },
      gym: {
        blurb: 'Get stronger, or help others to.',
      },
      tailoring: {
        blurb: 'From a tuft of cotton to a new coat.',
      },
      barbershop: {
        blurb: 'Walk in one way, walk out another.',
      },
      workshop: {
        blurb: 'Where a harvest turns into goods.',
      },
      grocery: {
        blurb: 'Fill the shelves and name the price.',
      },
      farm: {
        blurb: 'Till, water and wait for the harvest.',
      },
      fishing: {
        blurb: 'It may be supper. It may be a boot.',
      },
      stocks: {
        blurb: "Shares go up, and then again they don't.",
      },
      pets: {
        blurb: 'A bowl to fill, a friend at the door.',
      },
      housing: {
        blurb: 'A door of their own, and the rent for it.',
      },
      food: {
        blurb: 'Cook it, go out for it or order it in.',
      },
      dish_effects: {
        blurb: 'Some meals do more than fill you up.',
      },
      money: {
        blurb: 'Where it comes from and where it goes.',
      },
      health: {
        blurb: 'The body keeps count. Look after it.',
      },
      stamina: {
        blurb: 'A good day starts the night before.',
      },
      inner_life: {
        blurb: 'What they feel, and what stays with them.',
      },
      gacha: {
        blurb: 'Always one card short of the set.',
      },
      marketplace: {
        blurb: "Spread out what's spare and see who stops.",
      },
      combat: {
        blurb: 'Some bouts end in a handshake.',
      },
      martial: {
        blurb: 'Round by round, until one is left.',
      },
      library: {
        blurb: 'A quiet afternoon, a little more skill.',
      },
      leisure: {
        blurb: 'Time spent on nothing much matters too.',
      },
      contact: {
        blurb: 'A chat, a text, a post for everyone.',
      },
      bonds: {
        blurb: 'From a nod in the street to old friends.',
      },
      exchange: {
        blurb: 'Gifts, swaps and money owed.',
      },
      crime: {
        blurb: 'Not everybody plays fair. Hence the police.',
      },
      campaigns: {
        blurb: "What's on in town this week.",
      },
      news: {
        blurb: 'Whatever happens, somebody writes it up.',
      },
    },
  },
}
