/*
 * Tests the cards and the summary made from a chosen personality, and the picker that shows them.
 * The made-up dimensions offer two options, `calm` with a card and `bare` without, so that both
 * outcomes of `buildPersonalityCard` occur. English is set before each test because labels and the
 * space between sentences depend on the locale.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, test } from 'vitest'
import type { CreationDimension } from '@/app/api/roles'
import { savePlayerLocale, translate } from '@/app/messages/catalogue'
import { buildPersonalityCard, personalityPortraitText } from './personality'
import PersonalityPicker from './PersonalityPicker.vue'

const dimension = (key: string, mood?: string): CreationDimension => ({
  key,
  name: key,
  hint: '',
  mode: 'single',
  min: 1,
  max: 1,
  personality: true,
  options: [
    { value: 'calm', label: 'Calm', card: { gist: `Calm ${key}.`, traits: [], quotes: ['Hm.'], cost: 'Slow', mood } },
    { value: 'bare', label: 'Bare' },
  ],
})
const dimensions = ['temperament', 'social', 'conduct', 'voice'].map((key) => dimension(key))

beforeEach(() => savePlayerLocale('en'))

test.each([
  ['temperament', 'easy', 'red', ['The catch', 'Usual moods']],
  ['voice', undefined, 'yellow', ['The limit']],
])('the personality card for "%s" has the right accent colour and facts', (key, mood, accent, facts) => {
  const card = buildPersonalityCard(dimension(key, mood), 'calm', translate)
  expect([card?.accent, card?.facts.map(({ label }) => label)]).toEqual([accent, facts])
})

test('an unknown personality dimension is rejected', () => {
  // The option needs a card here: the accent is looked up, and the error thrown, only once a card
  // is found.
  expect(() => buildPersonalityCard(dimension('humour'), 'calm', translate)).toThrow('未登记的性格维度：humour')
})

test.each([
  ['en', 'Calm temperament. Calm voice.'],
  ['zh', 'Calm temperament.Calm voice.'],
])('the personality summary in %s omits options without a description', (locale, text) => {
  savePlayerLocale(locale)
  // The order follows `dimensions`, although the selection names `voice` first. `bare` has no card
  // and `conduct` isn't chosen, so neither adds anything.
  expect(personalityPortraitText(dimensions, { voice: 'calm', social: 'bare', temperament: 'calm' })).toBe(text)
})

test('the personality picker shows the card of a selected option, which cannot be deselected', async () => {
  // The selection is frozen, so the picker can't change it in place and has to emit a new one.
  const picker = mount(PersonalityPicker, { props: { dimensions, modelValue: Object.freeze({ social: 'calm' }) } })
  expect(picker.findAll('.personality-card').map((card) => card.text())).toEqual([expect.stringMatching(/social.*Hm/s)])
  await picker.get('[aria-pressed=true]').trigger('click')
  await picker.get('[aria-label=voice] button').trigger('click')
  // Clicking the pressed option emits the same selection again, not an empty one.
  expect(picker.emitted('update:modelValue')).toEqual([[{ social: 'calm' }], [{ social: 'calm', voice: 'calm' }]])
})
