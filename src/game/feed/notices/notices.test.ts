import { expect, test } from 'vitest'
import type { FeedRecord } from '@/game/core/story/log-records'
import type { SystemNoticeDetail } from '@/game/core/story/receipt-records'
import { at } from '@/game/core/testing/story-fixtures'
import { drawStory } from '../testing/draw-story'
import { details } from '../testing/sample-details'

const drawNotice = (record: FeedRecord) =>
  drawStory((story) => story.standalone(at(480), { content: 'Text', ...record }))
const unknownDetail: SystemNoticeDetail = JSON.parse('{ "kind": "horoscope" }')

test.each<[string, FeedRecord, string | undefined, string[]]>([
  ['a system notice has the layout "result"', {}, 'result', []],
  ['an announcement has the layout "bulletin"', { category: 'announcement' }, 'bulletin', []],
  [
    'an announcement with details has the layout "notice"',
    { category: 'announcement', detail: details.ledger },
    'notice',
    [],
  ],
  [
    'an announcement with unknown details has the layout "bulletin"',
    { category: 'announcement', detail: unknownDetail },
    'bulletin',
    ['feed.notice_detail_kind horoscope'],
  ],
  ['the output of an event has the layout "event"', { record_type: 'event_output' }, 'event', []],
  [
    'a record of an unknown type has the layout "narration"',
    { record_type: 'dream' },
    'narration',
    ['feed.record_tone dream'],
  ],
  ['a notice without content is not shown', { content: '', title: 'Title', detail: details.ledger }, undefined, []],
])('%s', (_, record, layout, reported) => {
  const { page, gaps } = drawNotice(record)
  expect([page.findAll('.entry')[0]?.attributes('data-layout'), gaps()]).toEqual([layout, reported])
})

test('the city announcement tag is removed only from the start of a bulletin', () => {
  const { texts } = drawNotice({ category: 'announcement', content: '【城市公告】见【城市公告】' })
  expect(texts('.px-markdown')).toEqual(['见【城市公告】'])
})

const chef = { posting_id: 'job:player.chef', name: 'Bo', piece_count: 1, attendance_ratio: 1.4 }
const idleBuyer = { ...chef, posting_id: 'job:player.buyer', piece_count: 0 }
const shop = { ...details.rent.shops[0]!, rent_free_until_day: null }

test.each<[string, SystemNoticeDetail, shown: RegExp, absent?: RegExp]>([
  ['an expense shows the amount and the balance', { ...details.ledger, balance_after: 0 }, /−\$35.*Balance \$0/],
  [
    'an income without a known balance shows only the amount',
    { ...details.ledger, direction: 'income', balance_after: null },
    /\+\$35/,
    /Balance/,
  ],
  [
    'the evaluation of a chef shows the attendance and the number of orders',
    { ...details.report, staff_evaluations: [chef] },
    /100% · 1 order$/,
  ],
  [
    'the evaluation of a buyer who bought nothing says so',
    { ...details.report, staff_evaluations: [idleBuyer] },
    /Restocking not done/,
    /%/,
  ],
  [
    'a report without staff shows only the orders and refunds',
    { ...details.report, staff_evaluations: [] },
    /34 orders served · 2 refunds$/,
  ],
  ['unpaid wages are shown as a personal debt', details.wage, /Unpaid\s*\$25.*personal debt/],
  [
    'wages paid by the owner show the covered amount',
    { ...details.wage, employer_owed: 0, became_personal_debt: false },
    /You covered\s*\$55$/,
  ],
  ['a rent change shows the old and the new rent', { ...details.rent, shops: [shop] }, /\$70 → \$55$/],
  [
    'a rent-free shop shows the day on which its rent begins',
    { ...details.rent, shops: [{ ...shop, rent_free_until_day: 0 }] },
    /begin on day 0/,
  ],
  ['a digest names two people and counts the others', details.digest, /Amara, Otis and 4 others\s*9/],
  [
    'a digest with three senders counts one other',
    { ...details.digest, channels: [{ ...details.digest.channels[0]!, more_senders: 1 }] },
    /Otis and 1 other\s*9/,
  ],
])('notice details: %s', (_, detail, shown, absent = /undefined/) => {
  const [text] = drawNotice({ detail }).texts('.detail')
  expect(text).toMatch(shown)
  expect(text).not.toMatch(absent)
})
