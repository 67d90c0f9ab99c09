/** A resident's shops and farm, and its player's requests to part with things. */
import type { GroceryTradePage } from '@/app/api/business-records'
import type { DeclutterQuota } from '@/app/api/player'
import { dayOfUses } from '../books/allowances'
import { askToDeclutter, belongingsOfKind } from '../books/declutter'
import { refuseField } from '../ground/fields'
import { refuse } from '../ground/refusal'
import type { Resident } from '../memory'
import { myBusiness } from '../readings/businesses'
import { firstTradeDay, groceryTrades } from '../readings/grocery-trades'
import { farmReport } from '../readings/own-farm'
import { runningOf } from '../town'
import type { Operations } from './operation'
import { versioned } from './versioned'

const TRADES_A_PAGE = 10
const DECLUTTER = { aDay: 3, targets: 5 }

/**
 * Counts requests, not things, whether answered or not. With two requests made today, 3 - 2 = 1 is
 * left.
 */
const requestsLeft = ({ declutters }: Resident) =>
  DECLUTTER.aDay - declutters.filter(({ createdAt }) => dayOfUses(Date.parse(createdAt)) === dayOfUses()).length

export const belongings: Operations = {
  'GET /game/phone/my-business': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return versioned(query, myBusiness(world, resident, account.locale))
  },

  'GET /game/business/grocery/trades': ({ query, watched }): GroceryTradePage => {
    const { world, resident } = watched(query.text('role_id'))
    const before = query.textOr('before_datetime', null)
    // A resident without a grocery gets an empty page instead of a refusal.
    const shop = resident.shops.find(({ kind }) => kind === 'grocery')
    const all = shop ? groceryTrades(world, resident, shop) : []
    // The comparison is strict because `before` is the time of the last trade on the previous
    // page, which must not appear again. Cutting from the front needs trades sorted from newest to
    // oldest.
    const older = all.filter(({ current_datetime }) => !before || current_datetime < before)
    const trades = older.slice(0, TRADES_A_PAGE)
    // With 23 matching trades, the page holds 10, `has_more` is true and the tenth trade's time
    // leads to the next page. With exactly 10, there is no further page.
    const has_more = older.length > trades.length
    // The start of coverage is given only if the first day with trades lies after the shop's
    // opening; otherwise nothing is missing from its history and it is null.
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

  'GET /game/player/declutter-quota': ({ query, watched }): DeclutterQuota => ({
    requests_left_today: requestsLeft(watched(query.text('role_id')).resident),
    max_targets: DECLUTTER.targets,
  }),

  'POST /game/player/declutter': ({ town, body, played }) => {
    // The readings above use `watched`; this operation changes something and uses `played`.
    const { world, resident } = played(body.text('role_id'))
    const kind = body.oneOf('kind', ['clothing', 'song', 'recipe', 'drink'])
    // Repeated ids count once, so six ids with one repetition still fit the limit of five.
    const targets = [...new Set(body.texts('target_ids'))]
    if (!targets.length || targets.length > DECLUTTER.targets) refuseField('target_ids')
    if (!targets.every((id) => belongingsOfKind(resident, kind).includes(id))) {
      refuse(400, 'Some of these are not theirs any more.', '其中有些已经不是角色的东西了。')
    }
    // Only one request may be open at a time, even when the day's quota would allow more.
    if (resident.declutters.some(({ answer }) => !answer)) {
      refuse(409, 'Your last request is still waiting for an answer.', '上一个请求还在等答复。')
    }
    if (requestsLeft(resident) <= 0) refuse(429, 'No requests are left for today.', '今天的整理请求已经用完了。')
    return { request_id: askToDeclutter(runningOf(town, world).stage, resident, kind, targets) }
  },
}
