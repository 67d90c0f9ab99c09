/*
 * Checks the skill helpers with small hand-made configs: recipe grouping, quality tables, job
 * requirements and the summary of top skills. Expected values are the English texts, so rewording
 * a message can break a test here.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { JobPosting } from '@/app/jobs/job-presentation'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import type { RecipeTemplate } from '@/game/core/stores/game-config'
import { defaultOpenLevel, recipeGroups } from './recipe-groups'
import { factTables } from './level-benefits'
import { relatedJobs } from './related-jobs'
import { topSkillsText } from './skill-rows'

beforeEach(() => {
  setLocale('en')
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

/**
 * Builds one recipe per level given, alike except for id and level; repeated levels give several
 * recipes in one group.
 */
const recipes = (...levels: number[]): RecipeTemplate[] =>
  levels.map((required_proficiency_level, index) => ({
    id: String(index),
    name: 'Soup',
    required_proficiency_level,
    product_template_id: 'soup',
    product_quantity: 1,
    required_equipment: 'stove',
    duration_minutes: 10,
    ingredients: [],
  }))

// Each row holds the recipe levels, the cook's level and the expected open group. In the second
// row no recipe needs level 2, so group 1 is the highest unlocked; in the third nothing is
// unlocked, so the lowest opens.
test.each([
  [[0, 1, 2, 3], 2, 2],
  [[0, 1, 3, 4], 2, 1],
  [[3, 4], 1, 3],
  [[], 1, null],
])(
  'with recipes of the levels %j and a cooking level of %i, the group expanded by default is %s',
  (levels, own, open) => {
    expect(defaultOpenLevel(recipeGroups(recipes(...levels), own))).toBe(open)
  },
)

test('a recipe group shows its required level and whether the cook has reached it', () => {
  // The input is unsorted and repeats level 2, which covers both the ordering and the merging into
  // one group of two dishes.
  expect(recipeGroups(recipes(7, 2, 0, 2), 2).map(({ title }) => title)).toEqual([
    'No requirement · Craftable · 1 dish',
    'skilled · Craftable · 2 dishes',
    'Level 7 · Locked · 1 dish',
  ])
})

test('the dish quality table omits qualities with no chance and multipliers without effect', () => {
  // Splits the probability between two qualities: odds(0.25) gives normal 0.75 and fine 0.25,
  // while odds(0) leaves fine with no chance, so it must vanish from the first row.
  const odds = (fine: number) => [
    { quality: 'normal', probability: 1 - fine },
    { quality: 'fine', probability: fine },
  ]
  const config = {
    craft_quality_rates: { apprentice: odds(0), skilled: odds(0.25) },
    craft_quality_multipliers: { normal: 1, fine: 1.2 },
  }
  expect(factTables('cooking', 'skilled', config, null)).toMatchObject([
    {
      facts: [
        { value: 'standard 100%', strong: false },
        { value: 'standard 75% · fine 25%', strong: true },
      ],
      note: 'Quality bonus: fine×1.2 (applies to food fill)',
    },
  ])
  expect(factTables('fitness', 'skilled', config, null).map(({ icon }) => icon)).toEqual(['gym', 'star'])
})

test('a job requirement is met if the skill has at least the required level', () => {
  const posting = (id: string, required_skills: JobPosting['required_skills']): JobPosting => ({
    id,
    title: id,
    pay_text: 'Tips',
    terms: { engagement: 'self_employed', window: { kind: 'flexible' } },
    required_skills,
  })
  // The chef posting lists another skill first, so the lookup has to search past it. The clerk
  // posting requires no skill and must be left out.
  const job_postings = [
    posting('cook', [{ skill_type: 'cooking', min_level: 'skilled' }]),
    posting('chef', [
      { skill_type: 'service', min_level: 'apprentice' },
      { skill_type: 'cooking', min_level: 'master' },
    ]),
    posting('clerk', []),
  ]
  // toMatchObject ignores extra fields but compares array lengths, so a clerk entry would fail the
  // test.
  expect(relatedJobs('cooking', 'skilled', { job_postings })).toMatchObject([
    { id: 'cook', isMet: true },
    { id: 'chef', isMet: false, meta: 'Tips · Needs master' },
  ])
})

test('the two best skills are chosen by level, then by experience', () => {
  const steps = { apprentice: 100, skilled: 400 }
  const config = { proficiency_exp_thresholds: { cooking: steps, fishing: steps, singing: steps } }
  // Singing wins by level despite having 1 EXP. Fishing and cooking tie as apprentices, so 90 EXP
  // beats 5 and cooking is cut.
  const life_skill_proficiency = { cooking: { exp: 5 }, fishing: { exp: 90 }, singing: { level: 'skilled', exp: 1 } }
  expect(topSkillsText({ life_skill_proficiency }, config)).toBe('Singing skilled, Fishing apprentice')
  expect(topSkillsText({}, config)).toBe('No skill experience yet')
})
