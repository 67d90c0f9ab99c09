/** The list of a resident's phone apps, and the requests of those that have no file of their own. */
import type { StockBar } from '@/app/api/share-prices'
import { PHONE_APP_IDS, type PhoneAppId } from '@/ui-kit/registry/phone-apps'
import { STOCKS } from '../../catalogue/businesses/stocks'
import { refuse } from '../../ground/refusal'
import { say, type Locale, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { homesOnOffer } from '../../state/home/homes-on-offer'
import { barsOf } from '../../state/market/share-quotes'
import { deliveryMenu } from '../../state/phone/delivery-menu'
import { foodOrders } from '../../state/phone/food-orders'
import { furnitureCatalogue, furnitureOrders } from '../../state/phone/furniture-orders'
import { tournament } from '../../state/phone/tournament'
import { jobBoard } from '../../state/work/job-board'
import type { Operations, SignedCall } from '../operation'
import { versioned } from '../versioned'

/**
 * The Record type demands an entry for each app id. The order on the phone comes from
 * `PHONE_APP_IDS`, not from here.
 */
const PHONE_APPS: Record<PhoneAppId, [icon: string, title: Pair]> = {
  jobs: ['💼', say('Jobs', '招聘')],
  bank: ['🏦', say('Bank', '银行')],
  housing: ['🏠', say('Homes', '找房')],
  delivery: ['🛵', say('Food', '外卖')],
  shopping: ['🛒', say('Shopping', '购物')],
  stocks: ['📈', say('Stocks', '股票')],
  gacha: ['🎴', say('Gacha', '扭蛋')],
  my_business: ['🏪', say('My business', '我的店')],
  singer: ['🎤', say('Singer', '歌手')],
  martial: ['🥊', say('Tournament', '武道大会')],
  news: ['📰', say('News', '新闻')],
  moments: ['👥', say('Moments', '动态')],
}

/**
 * Only the singer app names a `required_footprint`, which is its own id; the others have null.
 */
export const appsOnPhone = (locale: Locale) =>
  PHONE_APP_IDS.map((id) => {
    const [icon, title] = PHONE_APPS[id]
    return { id, icon, title: title[locale], required_footprint: id === 'singer' ? id : null }
  })

/**
 * Turns a function that reads the state into a request handler. It finds the city and the resident
 * by `role_id`, reads in the account's language, and passes the query on to `versioned`, so that a
 * client can name the version it already has.
 */
const app =
  (read: (world: World, locale: Locale, me: Resident) => object) =>
  ({ account, query, watched }: SignedCall) => {
    const { world, resident } = watched(query.text('role_id'))
    return versioned(query, read(world, account.locale, resident))
  }

/**
 * Requests that need just the world, the language and the resident go through `app`. The other two
 * are written out: food orders bring their own version, and share prices need a symbol and aren't
 * versioned.
 */
export const phoneApps: Operations = {
  'GET /game/phone/apps/jobs': app(jobBoard),
  'GET /game/phone/apps/housing': app(homesOnOffer),
  'GET /game/phone/apps/delivery': app(deliveryMenu),
  'GET /game/phone/apps/martial': app(tournament),
  'GET /game/phone/apps/shopping': app((_, locale) => furnitureCatalogue(locale)),
  'GET /game/phone/shopping/orders': app((world, locale, me) => ({
    furniture_orders: furnitureOrders(world, me, locale),
  })),

  'GET /game/phone/delivery/orders': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    // The version is the one kept with the resident's orders, the same that the phone's state
    // shows as `orders_version`. If the two differed, a client would keep fetching a list it
    // already has.
    return versioned(query, { orders: foodOrders(world, resident, account.locale) }, resident.orders.foodVersion)
  },

  'GET /game/market/bars': ({ query, watched }): { bars: StockBar[] } => {
    const { world } = watched(query.text('role_id'))
    const symbol = query.text('symbol')
    // `Object.hasOwn` keeps inherited names such as "toString" from passing as symbols. `refuse`
    // has to end the request here, since `barsOf` relies on a known symbol.
    if (!Object.hasOwn(STOCKS, symbol)) refuse(404, 'No such share is traded.', '没有这只股票。')
    return { bars: barsOf(world, symbol) }
  },
}
