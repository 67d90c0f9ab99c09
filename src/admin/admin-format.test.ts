import { expect, test } from 'vitest'
import * as format from './admin-format'

const now = new Date('2026-03-07T06:05:00Z')
const ago = (seconds: number) => format.describeAgo(new Date(now.getTime() - seconds * 1000).toISOString(), now)

test.each([
  [format.formatBeijingTime('2026-03-07T06:05:00Z'), '03/07 14:05'],
  [format.formatBeijingTime('2026-03-07T16:05:00'), '03/08 00:05'], // no zone means UTC; midnight is not 24
  [format.formatBeijingTime('soon'), '—'],
  [format.clockOfIso('0001-01-30T08:30:00'), '08:30'],
  [ago(-300), '刚刚'],
  [ago(59), '刚刚'],
  [ago(3599), '59 分钟前'],
  [ago(3600), '1 小时前'],
  [ago(47 * 3600), '1 天前'],
  [format.describeAgo(null), '—'],
  [format.formatCount(0), '0'],
  [format.formatCount(12345), '12,345'],
  [format.formatRoundedPercent(0.005), '1%'],
  [format.adminUserInitial({ user_id: 3, email: null }), '用'],
  [format.worldDisplayName({ world_id: 'w', name: 'a role', world_name: '' }), 'w'],
])('the formatted text "%s" must be "%s"', (written, expected) => expect(written).toBe(expected))
