/**
 * Holds the English texts for skills and related parts of the dossier. Nesting forms the dotted
 * keys passed to translate, so cooking_label is reached as dossier.skills.cooking_label, and
 * renaming a key means changing its callers too. Note that skills holds names and introductions,
 * while skill holds the texts of the detail views. Names in braces must match the parameters the
 * caller passes: salary "Tips" and level "master" turn job_meta into "Tips · Needs master". A
 * vertical bar separates singular from plural, so recipe_group_count gives "1 dish" for 1 and "2
 * dishes" for 2.
 */
export default {
  dossier: {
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
    role: {
      fishing_progress: '{caught}/{total} species · {count} caught',
      fish_unknown: 'Unknown catch',
      section_fishing_log: 'Fishing Log',
      recipes_entry_meta: 'Dishes they created, kept under Assets › Collection',
      skill_exp: 'EXP',
      skills_hint: 'Tap a card for details',
      skills_empty: 'No skill experience yet',
      skill_maxed: 'Max level reached',
      skill_next: '{n} EXP to {level}',
      skill_progress_aria: '{name} {level} EXP progress {pct}%',
    },
    skill: {
      ingredient_stock: ' (own {n})',
      current_level: 'Current Level',
      next_level: 'Next Level',
      exp: 'EXP',
      next_needed: '{n} more to {level}',
      maxed: 'Max level',
      related_jobs: 'Related Jobs',
      job_meta: '{salary} · Needs {level}',
      quality_rates_title: 'Dish Quality Odds (current level highlighted)',
      quality_bonus: 'Quality bonus: {text} (applies to food fill)',
      recipe_group_craftable: 'Craftable',
      recipe_group_locked: 'Locked',
      recipe_group_count: '{n} dish | {n} dishes',
      recipe_exp: '+{n} EXP',
      nutrition_plus: 'Fill +{n}',
      servings: '×{n} servings',
      venues_title: 'Workout Spots',
      venue_stats: 'EXP +{exp}/session · Energy -{stamina}/hr · Fill -{satiety}/hr',
      bonus_title: 'Combat Stats by Level (current level highlighted)',
      equipment_stove: 'Stove',
      equipment_fallback: 'Cookware',
      level_n: 'Level {n}',
      duration_minutes: '{n} min',
      bonus_attack: 'ATK',
      bonus_defense: 'DEF',
      bonus_hp: 'HP',
      bonus_speed: 'SPD',
      combat_current_title: 'Current Combat Stats',
      combat_current_stats: 'Stats',
      combat_current_skills: 'Skills',
      combat_stats_line: '{stats} · Skills: {skills}',
      combat_skill_sep: ', ',
    },
  },
}
