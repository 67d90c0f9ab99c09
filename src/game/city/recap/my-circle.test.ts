/*
 * Checks the circle summary against sample relationship maps: its size, the names it picks, its
 * frame, and the cases of a lone and an absent resident.
 */
import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { sampleMap } from '@/game/shared/relations/testing/sample-map'
import { myCircle } from './my-circle'

beforeEach(() => setLocale('en'))

test.each([
  [6, '6 people who stick together', 'With A0, A2, A3 and 2 others'],
  [5, '5 people who stick together', 'With A0, A2, A3 and 1 other'],
  [2, '2 people who stick together', 'With A0'],
])('the summary of a circle of %i people shows its size and names up to three members', (size, title, meta) => {
  const map = sampleMap([size, 2], [['a0', 'b0', 'close']])
  // The viewer A1 is skipped among the names. The frame follows from radius 220 around (310, 380):
  // the reach is 275, so it starts at 35 and 105.
  expect(myCircle(map, 'a1')).toMatchObject({ title, meta, viewBox: '35 105 550 550', edges: [], isAlone: false })
})

test('a resident who is alone gets a circle summary; one missing from the map gets none', () => {
  expect(myCircle(sampleMap([1]), 'a0')).toMatchObject({ isAlone: true, title: 'Not close to anyone yet' })
  expect(myCircle(sampleMap([1]), 'gone')).toBeNull()
})
