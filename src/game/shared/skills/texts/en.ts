/**
 * Supplies the English texts for the `dossier` keys: fishing progress and the unknown catch, a
 * name and an introduction for each skill, and an ingredient's stock. A skill is a pair of keys
 * with the same stem, such as `cooking_label` and `cooking_intro`, so the two are added or renamed
 * together. The Chinese file has the same key tree, and a key changed here must change there too.
 * Words in braces are placeholders whose names must match in both languages, while their order in
 * the sentence is free. `ingredient_stock` starts with a space because it follows other text on
 * the line.
 */
export default {
  dossier: {
    role: {
      fishing_progress: '{caught}/{total} species · {count} caught',
      fish_unknown: 'Unknown catch',
    },
    skills: {
      cooking_label: 'Cooking',
      cooking_intro:
        'Decides which dishes they can make and how good they turn out. Cooking at home or running a restaurant kitchen both earn EXP; higher levels unlock more recipes and better odds of fine or superior dishes.',
      fitness_label: 'Fitness',
      fitness_intro:
        'Decides their physique and combat stats. Working out at the gym, at home, or outdoors earns EXP; higher levels grant stronger combat bonuses.',
      programming_label: 'Programming',
      programming_intro:
        'The craft of writing code. Meet the job bar to apply as a programmer; performing at work keeps the EXP coming.',
      service_label: 'Service',
      service_intro:
        'The knack for dealing with people. Affects applying for and performing in service jobs like waiting tables.',
      farming_label: 'Farming',
      farming_intro:
        'The know-how to run a private farm. Farm work earns EXP; higher levels reveal crop stages, water, soil, pests, and finer agronomy—but never directly boost yield or growth speed.',
      taming_label: 'Taming',
      taming_intro:
        'Find stray cats in parks and at the beach, then earn their trust by spending time together. Higher skill makes both steps easier. A befriended cat has a unique name tag and settles into its owner’s home.',
      fishing_label: 'Fishing',
      fishing_intro:
        'The art of beach fishing. Every cast earns EXP; higher levels mean faster bites, better hook rates, and more shots at rare catches. Works whether or not they hold a job.',
      medical_label: 'Medicine',
      medical_intro:
        'The skill of diagnosing and caring for patients. Clinic work earns EXP; higher levels reveal more specific conditions and support better treatment decisions.',
      tailoring_label: 'Tailoring',
      tailoring_intro:
        'The craft of sewing garments at a studio machine. Every finished piece earns EXP; higher levels improve the odds of a high-tier perk.',
      singing_label: 'Singing',
      singing_intro:
        'Gain singing experience by busking on designated city streets. Proficiency influences original song quality; skilled singers can book shows at resident-owned bars.',
      bartending_label: 'Bartending',
      bartending_intro:
        'The craft of mixing cocktails. Mixing drinks at a bar and experimenting with recipes both earn EXP; higher levels improve the odds of a better-quality drink.',
    },
    skill: {
      ingredient_stock: ' (own {n})',
    },
  },
}
