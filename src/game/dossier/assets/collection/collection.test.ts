/*
 * Checks how the fishing log and the recipe ingredients are counted and worded. The tests call the
 * plain functions with small literal inputs, so no store is involved, and compare the texts in
 * English.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { fishingProgressText, namesIn, summarizeFishingLog } from './fishing-log'
import { ingredientLine, stockByTemplate } from './ingredients'

beforeEach(() => {
  setLocale('en')
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test('the fishing log counts only catalogued fish, and shows a fish without a known name as "Unknown catch"', () => {
  // "new" is in the catalogue but has no name below, while "tyre" is caught but not in the
  // catalogue.
  const fishing_catalog = ['carp', 'eel', 'new'].map((template_id) => ({ template_id, rarity: 'common' }))
  const names = namesIn({ carp: { name: 'Carp' }, eel: { name: 'Eel' } })
  const caught = { fishing_log: { carp: 3, new: 1, tyre: 9 }, fishing_max_weight_kg: { carp: 2.5 } }
  const log = summarizeFishingLog({ fishing_catalog }, caught, names)
  expect(log.entries.map(({ name, count, maxWeightKg }) => [name, count, maxWeightKg])).toEqual([
    ['Carp', 3, 2.5],
    ['Eel', 0, 0],
    ['Unknown catch', 1, 0],
  ])
  // Carp and eel and "new" make three kinds, of which two have been caught. The catches are 3 + 1
  // = 4, because the 9 tyres are left out.
  expect(fishingProgressText(log)).toBe('2/3 species · 4 caught')
  expect([log.unlocked, summarizeFishingLog({ fishing_catalog }, {}, names).unlocked]).toEqual([true, false])
})

test('a recipe ingredient shows the total quantity owned, over all its stacks', () => {
  // A stack without a quantity counts as one, so the eggs are 4 + 1 = 5. The stack without a
  // template is skipped.
  const stock = stockByTemplate([{ template_id: 'egg', quantity: 4 }, { template_id: 'egg' }, { template_id: null }])
  const lines = ['egg', 'salt'].map((name) => ingredientLine({ template_id: name, name, quantity: 2 }, stock))
  expect(lines).toEqual(['egg×2 (own 5)', 'salt×2'])
})
