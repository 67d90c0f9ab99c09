import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { describeActivity, describeBusyness } from './describe-activity'

test.each([
  ['what is told of it', { name: 'lunch', description: 'Eating **soup**' }, 'Eating soup'],
  ['else its name', { name: 'lunch', description: '' }, 'lunch'],
  ['one without words', { activity_type: 'lunch' }, 'Busy'],
  ['nothing to do', null, 'Idle'],
])('%s', (_, activity, line) => {
  setLocale('en')
  expect(describeActivity(activity)).toBe(line)
})

test('what keeps a resident busy is one plain line, too', () => {
  setLocale('en')
  const process_busy_reason = { zh: '在和**安**聊天', en: 'Talking with **Ann**' }
  expect(describeBusyness({ process_busy_reason })).toBe('Talking with Ann')
})
