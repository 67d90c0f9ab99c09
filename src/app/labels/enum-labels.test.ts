/*
 * Checks that enum labels follow the locale and keep their order, and that a value without a label
 * is shown raw and reported as a display gap.
 */
import { expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { craftQualityLabel, entityLabel, enumKeys, enumLabel, enumLabelTable, genderLabel } from './enum-labels'
import { wording } from './wording'

/**
 * `vi.mock` is moved above the imports, so the mock it uses must be hoisted as well.
 */
const reportMessage = vi.hoisted(() => vi.fn())
vi.mock('@/app/telemetry/crash-reports', () => ({ reportMessage }))

test('enum labels follow the language, and keep the order of the backend', () => {
  setLocale('zh')
  expect([genderLabel('female'), entityLabel('Place', 'place:outdoor.beach')]).toEqual(['女', '金沙海滩'])
  setLocale('en')
  expect([genderLabel('female'), entityLabel('Place', 'place:outdoor.beach')]).toEqual(['female', 'Golden Sands Beach'])
  expect([...enumLabelTable('MarketSupplyLevel').values()]).toEqual(['scarce', 'steady', 'glutted'])
  expect(enumKeys('Weather')).toEqual(['sunny', 'cloudy', 'rainy', 'stormy', 'snowy'])
})

test('an enum value without a label is shown as it is, and reported', () => {
  const line = vi.spyOn(console, 'error').mockImplementation(() => {})
  // `constructor` exists on every plain object, so a lookup without a `Map` would find a function
  // instead of a gap.
  expect(enumLabel('Weather', 'constructor')).toBe('constructor')
  expect(line).toHaveBeenCalledWith('[display-gap] enum_label.Weather 未登记: constructor')
  const fingerprint = ['display-gap', 'enum_label.Weather', 'constructor']
  expect(reportMessage).toHaveBeenCalledWith(expect.any(String), expect.objectContaining({ fingerprint }))
  expect(craftQualityLabel(null)).toBe('')
  // Still one call: the empty quality on the line before isn't a gap.
  expect(reportMessage).toHaveBeenCalledOnce()
  expect(wording<string>('farm.pen', {})('goat')).toBe('goat')
  expect(line).toHaveBeenLastCalledWith('[display-gap] farm.pen 未登记: goat')
})
