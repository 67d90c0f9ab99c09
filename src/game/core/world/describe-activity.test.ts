/*
 * Checks which text stands for an activity: its description, else its name, else a general word.
 * Each test sets the locale first, because the expected words are English.
 */
import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { describeActivity, describeBusyness } from './describe-activity'

test.each([
  [
    'an activity is shown by its description, without Markdown',
    { name: 'lunch', description: 'Eating **soup**' },
    'Eating soup',
  ],
  ['an activity without a description is shown by its name', { name: 'lunch', description: '' }, 'lunch'],
  ['an activity without a description or a name is shown as "Busy"', { activity_type: 'lunch' }, 'Busy'],
  ['a resident without an activity is shown as "Idle"', null, 'Idle'],
])('%s', (_, activity, line) => {
  setLocale('en')
  expect(describeActivity(activity)).toBe(line)
})

test('the reason why a resident is busy is shown without Markdown', () => {
  setLocale('en')
  // The reason comes in both languages, so this also checks that the text for the current locale
  // is picked before its Markdown is stripped.
  const process_busy_reason = { zh: '在和**安**聊天', en: 'Talking with **Ann**' }
  expect(describeBusyness({ process_busy_reason })).toBe('Talking with Ann')
})
