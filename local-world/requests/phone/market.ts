/*
 * Answers the market overview and the marketplace app of a resident's phone. Each operation first
 * gets the resident and its world through `watched`, then reads the world's stalls. The listings
 * are filtered, sorted and cut into pages anew on each request, and the cursor is the id of the
 * last listing shown.
 */
import type { StallListing } from '@/app/api/phone-records'
import { refuseField } from '../../ground/request-fields'
import { goodsMarket } from '../../state/market/goods-market'
import { listingsOf, marketplaceStalls, stallsIn } from '../../state/market/merchants'
import type { Operations } from '../operation'
import { versioned } from '../versioned'

const PAGE = 30
const LONGEST_PAGE = 50

export const market: Operations = {
  'GET /game/market': ({ query, watched, account }) => {
    const { world, resident } = watched(query.text('role_id'))
    return goodsMarket(world, resident, account.locale)
  },

  'GET /game/phone/apps/marketplace': ({ query, watched, account }) => {
    const { world } = watched(query.text('role_id'))
    return versioned(query, { stalls: marketplaceStalls(world, account.locale) })
  },

  'GET /game/phone/apps/marketplace/listings': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    // The checks below are for truth, so an empty parameter counts as absent. A client can send
    // `cursor=` for the first page.
    const given = (name: string) => query.textOr(name, null)
    const sort = given('sort') ? query.oneOf('sort', ['newest', 'price']) : 'price'
    const limit = given('limit') ? query.whole('limit', 1, LONGEST_PAGE) : PAGE
    const mine = given('mine') && query.oneOf('mine', ['true', 'false']) === 'true'
    const [stall, category, cursor] = [given('stall_id'), given('category'), given('cursor')]

    // The chain builds a new array, so it can be sorted in place.
    const all = stallsIn(world)
      .filter(({ id, owner }) => (!stall || id === stall) && (!mine || owner === resident))
      .flatMap((merchant) => listingsOf(world, merchant))
      .filter(({ item_type }) => !category || item_type === category)
    // All listings are from today, so `newest` needs no sorting.
    if (sort === 'price') all.sort((a, b) => a.unit_price - b.unit_price)

    // An unknown cursor gives -1 + 1 = 0, which is falsy and leads to the refusal. A cursor found
    // at index 29 gives 30.
    const start = cursor ? all.findIndex(({ listing_id }) => listing_id === cursor) + 1 || refuseField('cursor') : 0
    const listings: StallListing[] = all.slice(start, start + limit)
    // Of 35 listings with a limit of 30, the first page ends with a cursor and the second with
    // null.
    return { listings, next_cursor: start + limit < all.length ? listings.at(-1)!.listing_id : null }
  },
}
