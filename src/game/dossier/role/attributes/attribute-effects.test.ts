import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { type AffectedRole, attributeEffectRows, buffSourceGroups, effectPercent } from './attribute-effects'
import { currentResourceRates, finalAttributeRates } from './attribute-rates'

const config = {
  effect_labels: { stamina_recovery: 'Recovery', mood_gain: 'Mood gain', experience: 'Experience' },
  effect_scope_labels: { all: 'All', sleep: 'Sleep' },
  effect_source_labels: {
    'food:stamina_saver': 'Light-footed',
    'clothing:stamina_saver': 'Light clothes',
    'mood:low': 'Low',
    fitness: 'Fitness',
    comfortable_sleep: 'Good bed',
  },
  effect_source_meanings: { comfortable_sleep: 'Good bed' },
  effect_source_values: { 'food:stamina_saver': [{ stamina_cost: -0.05 }, { stamina_cost: -0.1 }] },
  attribute_base_rates: { stamina_cost: 5, sleep_recovery: 12 },
}

const row = (kind: string, value: number, sources: number[], limited = false, scope = 'all') => ({
  kind,
  scope,
  value,
  sources,
  limited,
})

const role: AffectedRole = {
  combat_loadout: { attack: 7, defense: 3, speed: 4, hp: 50 },
  attribute_effects: {
    sources: [
      { key: 'food:stamina_saver', name: 'Soup', definition_tier: 1, expires_at: '0001-01-02T10:00:00' },
      { key: 'clothing:stamina_saver', values: { stamina_cost: -0.05 } },
      { key: 'fitness', permanent: true, values: { stamina_cost: -0.125 } },
      { key: 'mood:low', values: { mood_gain: -0.1, stamina_recovery: -0.9 } },
      { key: 'comfortable_sleep', values: { stamina_recovery: 0.1 } },
      { key: 'kitchen' },
    ],
    rows: [
      row('mood_gain', -0.1, [3]),
      row('stamina_cost', -0.2, [0, 1, 2], true),
      row('stamina_recovery', -0.8, [3, 4], true, 'sleep'),
      row('experience', 0, []),
      row('disease_penalty', 0.5, []),
    ],
    rates: {
      stamina_cost: 4.000000000000001,
      satiety_cost: 6,
      rest_recovery: 2,
      sleep_recovery: 9,
      mood_gain: 0.9,
      mood_loss: 1,
      experience: 1,
      production: { cooking: 1.2, bartending: 1, tailoring: 1 },
      current: { stamina: -4, mood: 1.5 },
    },
  },
}

beforeEach(() => setLocale('en'))

test('effect fractions are formatted as signed percentages; other values are rejected', () => {
  expect([0, 0.125, -0.333].map(effectPercent)).toEqual(['+0%', '+12.5%', '−33.3%'])
  for (const value of [NaN, '0.1', undefined]) expect(() => effectPercent(value)).toThrow('Invalid effect percentage')
})

test('attribute effects are listed in a fixed order with their total, limit and sources', () => {
  const rows = attributeEffectRows(role, config)
  expect(rows.map(({ label, tone, totalText, limitText }) => [label, tone, totalText, limitText])).toEqual([
    ['Sleep · Recovery', 'warn', '−80%', 'Recovery cannot fall below 20% of its base rate.'],
    ['Energy use', 'good', '20% less', 'Energy use can be reduced by at most 20%.'],
    ['Mood gain', 'warn', '−10%', ''],
  ])
  expect(rows[1]?.sources.map(({ name, contribution }) => `${name} ${contribution}`)).toEqual([
    'Light-footed −10%',
    'Light clothes −5%',
    'Fitness skill −12.5%',
  ])
})

test.each([
  ['effect_labels', 'Unknown effect mood_gain/all'],
  ['effect_source_labels', 'Unknown effect source mood:low'],
])('a config without %s makes attribute effects throw an error', (block, message) => {
  expect(() => attributeEffectRows(role, { ...config, [block]: {} })).toThrow(message)
})

test('temporary effects are grouped by source; food and clothing with the same effect share a group', () => {
  expect(buffSourceGroups(role, config)).toMatchObject([
    { kind: 'stamina_saver', label: 'Light-footed', summary: 'Food and clothing', expiresAt: null, expandable: true },
    { kind: 'mood:low', effects: [{ valueText: '−10%' }, { label: 'Sleep · Recovery', valueText: '−90%' }] },
    { kind: 'comfortable_sleep', summary: '', expandable: false },
  ])
})

test('final attributes have units and list their effects, except the bonus of a comfortable bed', () => {
  const rates = Object.fromEntries(finalAttributeRates(role, config).map((rate) => [rate.key, rate]))
  expect(Object.keys(rates)).toHaveLength(14)
  expect([rates.stamina_cost, rates.cooking, rates.hp].map((rate) => rate?.valueText)).toEqual([
    '4 points/hour',
    '1.2× base',
    '50',
  ])
  expect(rates.sleep_recovery?.note).toMatch(/Base recovery: 12 .* daily use of 4 /)
  expect(rates.sleep_recovery?.groups.map(({ sources }) => sources.length)).toEqual([1, 3])
  expect(JSON.stringify(rates)).not.toContain('dossier.')
  expect(currentResourceRates(role).map(({ label, text }) => `${label} ${text}`)).toEqual([
    'Stamina -4 points/hour',
    'Mood +1.5 points/hour',
  ])
})
