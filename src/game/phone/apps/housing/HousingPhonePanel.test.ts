/*
 * Feeds the housing app seven rental and seven market homes to check the list lengths and price
 * texts, then replaces the resident's own home through a state message. The app stays open
 * throughout, so the last expectations can only be met by the live update.
 */
import { expect, test } from 'vitest'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { openPhone, versioned } from '../../testing/open-phone'

const listings = (terms: object) =>
  [1, 2, 3, 4, 5, 6, 7].map((n) => ({ listing_id: `${n}`, compound_name: 'Court', layout: '', bedrooms: 2, ...terms }))

test('the housing app updates the current home from the live stream, and each listings tab first shows six homes', async () => {
  const payload = {
    public_listings: listings({ daily_rent: 0, purchase_price: null, renovation_hours: null }),
    market_listings: listings({ daily_rent: null, purchase_price: 9000, renovation_hours: 1 }),
  }
  const { phone, textsOf, tellState, press } = await openPhone('housing', {
    answers: { '/game/phone/apps/housing': versioned(payload) },
  })
  await press('Show 1 more')
  // A rent of 0 is still a price and must be printed, unlike the null purchase price.
  expect(textsOf('.terms')).toEqual(Array(7).fill('2BR · Rent $0/person/day'))
  // Growing the rental list to seven must not carry over, so the market tab starts at six again.
  await press('Market homes')
  expect(textsOf('.terms')).toEqual(Array(6).fill('2BR · Price $9,000 · 1 work-hour to renovate'))

  // The message replaces the whole record, hence the sample home as a base for the changed fields.
  const home = {
    ...sampleSnapshot().viewer.housing,
    daily_rent: 8,
    sellback_price: 700,
    public_room: { residents: ['Mei', 'Bo'], capacity: 3 },
    public_stay_proposals: [{ zh: '阿达想搬进来', en: 'Ada wants to move in' }],
  }
  await tellState({ part: 'role_housing', operation: 'replace', key: 'mei', payload: home })
  expect(textsOf('.px-hero .tone-warn')).toEqual(['Sells for $700'])
  expect(phone.text()).toMatch(/2\/3 residentsMei · Bo.*Awaiting confirmationAda wants to move in/)
})
