/*
 * Serves a player's pages about the businesses of their own resident: the business overview, the
 * grocery's trades and the farm report. They only read, and each starts from the resident that
 * `watched` returns.
 */
import type { GroceryTradePage } from '@/app/api/business-records'
import { myBusiness } from '../../state/shops/businesses'
import { firstTradeDay, groceryTrades } from '../../state/shops/grocery-trades'
import { farmReport } from '../../state/work/own-farm'
import type { Operations } from '../operation'
import { versioned } from '../versioned'

const TRADES_A_PAGE = 4 // so few that paging can be tried from a shop's first day on

export const ownBusinesses: Operations = {
  'GET /game/phone/my-business': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return versioned(query, myBusiness(world, resident, account.locale))
  },

  'GET /game/business/grocery/trades': ({ query, watched }): GroceryTradePage => {
    const { world, resident } = watched(query.text('role_id'))
    const before = query.textOr('before_datetime', null)
    const shop = resident.shops.find(({ kind }) => kind === 'grocery')
    const all = shop ? groceryTrades(world, resident, shop) : []
    // The cursor is exclusive and compared as text, so the datetimes must sort as strings.
    // `groceryTrades` must list the newest first, since the page is cut from the front: nine
    // trades come as 4, 4 and 1.
    const older = all.filter(({ current_datetime }) => !before || current_datetime < before)
    const trades = older.slice(0, TRADES_A_PAGE)
    const has_more = older.length > trades.length
    // `at(-1)!` can't fail, because `has_more` is true only when the page is full.
    return {
      trades,
      has_more,
      next_before_datetime: has_more ? trades.at(-1)!.current_datetime : null,
      retention_real_days: 1,
      coverage_start_day: shop && firstTradeDay(shop) > shop.openedDay ? firstTradeDay(shop) : null,
    }
  },

  'GET /game/farm/report': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return farmReport(world, resident)
  },
}
