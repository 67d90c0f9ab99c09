import { beforeEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { fishingProgressText, namesIn, summarizeFishingLog } from './fishing-log'
import { ingredientLine, stockByTemplate } from './ingredients'
import { standingOf } from './ladder'
import { skillPresentation, skillPresentations } from './skill-presentation'

const config = { proficiency_exp_thresholds: { cooking: { apprentice: 100, skilled: 400 } } }

beforeEach(() => {
  setLocale('en')
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test.each([
  [{ exp: 100 / 3 }, { level: 'apprentice', next: 'skilled', expText: '33.33/100', percent: 33 }],
  [
    { level: 'skilled', exp: 410.1 },
    { levelNumber: 2, next: 'proficient', expText: '410.1/400', remaining: 0, percent: 100 },
  ],
  [
    { level: 'master', exp: 7 },
    { levelNumber: 4, next: null, expText: '7', percent: 100 },
  ],
])('on the ladder, %o', (proficiency, standing) => {
  expect(standingOf('cooking', proficiency, config)).toMatchObject(standing)
})

test.each([
  ['cooking', { level: 'wizard', exp: 1 }, '未知熟练度等级: wizard'],
  ['cooking', { level: 'proficient', exp: 1 }, '熟练度 cooking/proficient 缺少升级阈值'],
  ['constructor', { exp: 1 }, '游戏配置缺少 constructor 的熟练度阈值'],
  ['cooking', { exp: NaN }, '经验必须是有限数字: NaN'],
])('nothing is guessed of %s %o', (skill, proficiency, error) => {
  expect(() => standingOf(skill, proficiency, config)).toThrow(error)
})

test('every skill has its words, and a new one its bare name', () => {
  for (const skill of skillPresentations.keys())
    expect(JSON.stringify(skillPresentation(skill))).not.toContain('dossier.')
  expect(skillPresentation('juggling')).toEqual({ icon: 'star', label: 'juggling', intro: '' })
})

test('the fishing log counts what the catalogue knows, and survives a fish that the registry lacks', () => {
  const fishing_catalog = ['carp', 'eel', 'new'].map((template_id) => ({ template_id, rarity: 'common' }))
  const names = namesIn({ carp: { name: 'Carp' }, eel: { name: 'Eel' } })
  const caught = { fishing_log: { carp: 3, new: 1, tyre: 9 }, fishing_max_weight_kg: { carp: 2.5 } }
  const log = summarizeFishingLog({ fishing_catalog }, caught, names)
  expect(log.entries.map(({ name, count, maxWeightKg }) => [name, count, maxWeightKg])).toEqual([
    ['Carp', 3, 2.5],
    ['Eel', 0, 0],
    ['Unknown catch', 1, 0],
  ])
  expect(fishingProgressText(log)).toBe('2/3 species · 4 caught')
  expect([log.unlocked, summarizeFishingLog({ fishing_catalog }, {}, names).unlocked]).toEqual([true, false])
})

test('an ingredient tells how many are in the bag, over all its stacks', () => {
  const stock = stockByTemplate([{ template_id: 'egg', quantity: 4 }, { template_id: 'egg' }, { template_id: null }])
  const lines = ['egg', 'salt'].map((name) => ingredientLine({ template_id: name, name, quantity: 2 }, stock))
  expect(lines).toEqual(['egg×2 (own 5)', 'salt×2'])
})
