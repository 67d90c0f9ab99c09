/*
 * Collects what operators should look at, first world by world and then for the whole memory. For
 * each world it yields a pause, a census that lags behind the books, and the odd counts of a
 * recent page; after that come failed billing callbacks and open content reports. Everything is a
 * generator, so an item is worked out only when the caller asks for it.
 */
import type { AttentionItem, CitySnapshot } from '@/app/api/admin-records'
import { dayOf } from '../../ground/game-time'
import type { Memory, World } from '../../memory'
import type { CensusDay } from '../records'
import { censusPages } from './census'

export function anomaliesOf({ homeless, counts: { empty_purses } }: CensusDay): CitySnapshot['anomalies'] {
  return [
    ...(homeless ? [{ code: 'homeless', message: `城里还有空床，却有 ${homeless} 名居民无房可住` }] : []),
    ...(empty_purses ? [{ code: 'empty_purses', message: `居民的钱包见底 ${empty_purses} 次，由城市基金垫付` }] : []),
  ]
}

function* worldMatters(world: World): Generator<AttentionItem> {
  const named = { world_id: world.id, world_name: world.name }
  const game_day = dayOf(world.time)
  const pages = censusPages(world)
  const census_day = pages.at(-1)?.day ?? null
  if (world.paused) yield { kind: 'world_paused', ...named, game_day }
  // A world without pages counts as day 0, so it is reported as stale once its books have reached
  // day 1.
  if ((census_day ?? 0) < dayOf(world.keptUntil))
    yield { kind: 'census_stale', ...named, game_day, census_day, census_updated_at: null }
  // Looks at the last two pages and takes the later odd one, so yesterday's anomalies still show
  // while today has none.
  const odd = pages.slice(-2).findLast((page) => anomaliesOf(page).length > 0)
  if (!odd) return
  const messages = anomaliesOf(odd).map(({ message }) => message)
  yield { kind: 'census_anomalies', ...named, day_number: odd.day, sealed: odd.day < game_day, messages }
}

export function* attention({ worlds, failedCallbacks, reports }: Memory): Generator<AttentionItem> {
  for (const world of Object.values(worlds)) yield* worldMatters(world)
  const callback = failedCallbacks.at(-1)
  if (callback) {
    yield {
      kind: 'billing_webhooks_pending',
      pending_count: failedCallbacks.length,
      latest_event_type: callback.type,
      latest_error: callback.error,
      latest_received_at: callback.receivedAt,
    }
  }
  const open = reports.filter(({ status }) => status === 'open')
  if (open[0]) yield { kind: 'content_reports_open', open_count: open.length, oldest_created_at: open[0].createdAt }
}
