import { expect, test } from 'vitest'
import * as format from './admin-format'

const now = new Date('2026-03-07T06:05:00Z')
const ago = (seconds: number) => format.describeAgo(new Date(now.getTime() - seconds * 1000).toISOString(), now)

test.each([
  ['a time in Beijing', format.formatBeijingTime('2026-03-07T06:05:00Z'), '03/07 14:05'],
  ['a time in Beijing', format.formatBeijingTime('2026-03-07T16:05:00'), '03/08 00:05'], // no zone means UTC; midnight is not 24
  ['a time in Beijing', format.formatBeijingTime('soon'), '—'],
  ['a clock time', format.clockOfIso('0001-01-30T08:30:00'), '08:30'],
  ['an age', ago(-300), '刚刚'],
  ['an age', ago(59), '刚刚'],
  ['an age', ago(3599), '59 分钟前'],
  ['an age', ago(3600), '1 小时前'],
  ['an age', ago(47 * 3600), '1 天前'],
  ['an age', format.describeAgo(null), '—'],
  ['a count', format.formatCount(0), '0'],
  ['a count', format.formatCount(12345), '12,345'],
  ['a percentage', format.formatRoundedPercent(0.005), '1%'],
  ["a user's initial", format.adminUserInitial({ user_id: 3, email: null }), '用'],
  ["a world's name", format.worldDisplayName({ world_id: 'w', name: 'a role', world_name: '' }), 'w'],
])('%s is written as $2', (_, written, expected) => expect(written).toBe(expected))
