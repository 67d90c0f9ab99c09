import { beforeEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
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
])('the skill proficiency %j is shown as %j', (proficiency, standing) => {
  expect(standingOf('cooking', proficiency, config)).toMatchObject(standing)
})

test.each([
  ['cooking', { level: 'wizard', exp: 1 }, '未知熟练度等级: wizard'],
  ['cooking', { level: 'proficient', exp: 1 }, '熟练度 cooking/proficient 缺少升级阈值'],
  ['constructor', { exp: 1 }, '游戏配置缺少 constructor 的熟练度阈值'],
  ['cooking', { exp: NaN }, '经验必须是有限数字: NaN'],
])('for the skill "%s", the invalid proficiency %o is rejected with "%s"', (skill, proficiency, error) => {
  expect(() => standingOf(skill, proficiency, config)).toThrow(error)
})

test('every known skill has its texts; an unknown skill is labelled with its key', () => {
  for (const skill of skillPresentations.keys())
    expect(JSON.stringify(skillPresentation(skill))).not.toContain('dossier.')
  expect(skillPresentation('juggling')).toEqual({ icon: 'star', label: 'juggling', intro: '' })
})
