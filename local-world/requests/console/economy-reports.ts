/*
 * Answers the console's requests for reports on a world's money, goods, shops, food and jobs. The
 * handlers check the query and pick the world, and functions under state/console work out the
 * figures. Reports on a period go through windowAsked, whose pair of world and days is spread into
 * the report function as its first two arguments. The shop pages and the lineage of a batch
 * concern no period and look up the world themselves.
 */
import type { BusinessShopPage, JobPeoplePage } from '@/app/api/admin-records'
import { worldOf } from '../../backend'
import { SHOPS } from '../../catalogue/businesses/shops'
import { isPosting } from '../../catalogue/work/jobs'
import { refuse } from '../../ground/refusal'
import { refuseField } from '../../ground/request-fields'
import type { World } from '../../memory'
import { BUSINESS_KINDS, businessReport } from '../../state/console/business-report'
import { cityReport } from '../../state/console/city-report'
import { foodReport } from '../../state/console/food-report'
import { itemCensus } from '../../state/console/item-census'
import { itemLedger, itemLineage } from '../../state/console/item-ledger'
import { jobPeople, jobsReport } from '../../state/console/jobs-report'
import { moneyReport } from '../../state/console/money-report'
import { savedNow, shopDetail, shopRow, shopsIn } from '../../state/console/shop-list'
import type { Call, Operations } from '../operation'
import { pageOf } from './pages-and-status'

// The periods that the reports offer, in days.
const CENSUS_WINDOWS = [7, 14, 30]
const LEDGER_WINDOWS = [1, 3, 7]
const JOB_WINDOWS = [1, ...CENSUS_WINDOWS]

/**
 * Only the listed periods are accepted, not any number of days: 14 passes for the census and is
 * refused for the ledger. The order of the pair must match the first two parameters of the report
 * functions.
 */
function windowAsked({ backend, query }: Call, onOffer: number[]): [world: World, days: number] {
  const world = worldOf(backend, query.text('world_id'))
  const days = query.whole('days')
  return onOffer.includes(days) ? [world, days] : refuseField('days')
}

export const economyReports: Operations = {
  'GET /admin/city': (call) =>
    cityReport(...windowAsked(call, CENSUS_WINDOWS), call.query.wholeOr('day_number', null)) ??
    refuse(404, 'There is no census of that day.', '这一天没有普查。'),

  'GET /admin/money': (call) => moneyReport(...windowAsked(call, LEDGER_WINDOWS)),

  'GET /admin/items': (call) => itemLedger(...windowAsked(call, LEDGER_WINDOWS)),

  'GET /admin/items/census': (call) => itemCensus(...windowAsked(call, CENSUS_WINDOWS)),

  'GET /admin/items/lineage': ({ backend, query }) =>
    itemLineage(worldOf(backend, query.text('world_id')), query.text('batch_id')),

  'GET /admin/business': (call) => businessReport(...windowAsked(call, CENSUS_WINDOWS)),

  'GET /admin/business/shops': ({ backend, query }): BusinessShopPage => {
    const world = worldOf(backend, query.text('world_id'))
    const kind = query.oneOf('kind', BUSINESS_KINDS)
    // The search text is compared with the Chinese name of the kind, which all its shops share, so
    // a search keeps either every shop of that kind or none. A request without a text keeps them
    // all.
    const isNamed = SHOPS[kind].name.zh.includes(query.textOr('query', ''))
    const { items, has_more } = pageOf(query, isNamed ? shopsIn(world).filter(({ shop }) => shop.kind === kind) : [])
    // Rows are built after paging, so only for the shops on the page.
    return { items: items.map((owned) => shopRow(world, owned)), has_more, ...savedNow(world) }
  },

  'GET /admin/business/shop': ({ backend, query }) => {
    const world = worldOf(backend, query.text('world_id'))
    const instance = query.text('instance_id')
    const owned = shopsIn(world).find(({ id }) => id === instance)
    return owned ? shopDetail(world, owned) : refuse(404, 'This shop does not exist.', '这家店不存在，或已经关了。')
  },

  'GET /admin/food': (call) =>
    foodReport(...windowAsked(call, CENSUS_WINDOWS), call.backend.memory.departures.residents),

  'GET /admin/jobs/report': (call) => jobsReport(...windowAsked(call, JOB_WINDOWS)),

  'GET /admin/jobs/report/people': (call): JobPeoplePage => {
    const { query } = call
    const [world, days] = windowAsked(call, JOB_WINDOWS)
    const posting = query.text('posting')
    // Checked before jobPeople is called, which also narrows the text to a known posting for the
    // compiler.
    if (!isPosting(posting)) return refuseField('posting')
    // The caller names the end day, so later pages cover the same days as the first even when a
    // new day has begun in between.
    return pageOf(query, jobPeople(world, posting, days, query.whole('end_day')))
  },
}
