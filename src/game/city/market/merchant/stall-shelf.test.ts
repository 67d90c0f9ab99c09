/*
 * Checks that a stall's goods follow the language, both on an open page and in the cache.
 */
import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { enterScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { sampleListing, sampleMarket, sampleMerchant } from '../testing/sample-market'
import MarketMerchantDetail from './MarketMerchantDetail.vue'

test('a language change reloads the listings of open and cached stalls, and the market data once', async () => {
  const shelf = { listings: [sampleListing('Rice')], next_cursor: null }
  const { answers, askedFor } = await enterScriptedWorld({
    '/game/market': () => sampleMarket([], { merchants: [sampleMerchant('ines'), sampleMerchant('bo')] }),
    '/game/phone/apps/marketplace/listings': () => shelf,
  })
  const atTheStallOf = (merchantId: string) => show(MarketMerchantDetail, { merchantId })
  ;(await atTheStallOf('bo')).leave()
  const stall = await atTheStallOf('ines')
  answers['/game/phone/apps/marketplace/listings'] = () => ({ ...shelf, listings: [sampleListing('米')] })
  setLocale('zh')
  await wait()
  // Three market requests: one for each of the two visits and a single one for the language
  // change.
  expect([stall.titles(), askedFor('/game/market').length]).toEqual([['米'], 3])
  // Bo's shelf was cached under a stamp that begins with the old language, so it no longer matches
  // and is loaded again.
  expect((await atTheStallOf('bo')).titles()).toEqual(['米'])
})
