/** Pages of a resident's story: the entries of a period, or those that a client has missed. */
import type { LogCatchUpPage, RecentLogsPage } from '@/game/core/story/log-records'
import { gameTime, secondOf } from '../../ground/game-time'
import { refuseField, type Fields } from '../../ground/request-fields'
import type { KeptEntry, Story } from '../../memory'
import { asLogEntry, cardsOf, oldestTold } from '../../state/story/story'
import type { Operations } from '../operation'

const MOST_ENTRIES = 500
const MOST_A_PAGE = 100

function gameSecond(query: Fields, name: string): number {
  // An unreadable time gives NaN. It is refused here because comparisons with NaN are false, so
  // the page would silently be empty.
  const second = secondOf(query.text(name, 30))
  return Number.isNaN(second) ? refuseField(name) : second
}

/**
 * A limit of 300 is accepted but cut to 100, while 501 is outside the accepted range.
 */
const limitOf = (query: Fields) => Math.min(query.whole('limit', 1, MOST_ENTRIES), MOST_A_PAGE)

const told = (story: Story, entries: KeptEntry[]) => ({
  card_upserts: cardsOf(story, entries),
  entries: entries.map(asLogEntry),
})

export const logs: Operations = {
  'GET /game/logs/recent': ({ backend, query, watched }): RecentLogsPage => {
    const { story } = watched(query.text('role_id')).resident
    const before = gameSecond(query, 'before_game_time')
    const limit = limitOf(query)
    const since = query.wholeOr('since_record_entry_id', null)
    // A client that names the last entry it has gets what follows that entry, so `from_game_time`
    // isn't read. Otherwise the period begins at `from_game_time`, which is included, and ends
    // before `before_game_time`, which isn't.
    const from = since === null ? gameSecond(query, 'from_game_time') : 0
    const window = story.entries.filter(
      ({ at, record_entry_id }) => at < before && at >= from && record_entry_id > (since ?? 0),
    )
    // With 130 matches and a limit of 100, the first 100 are sent and `has_more` is true.
    const entries = window.slice(0, limit)
    const last = entries.at(-1)
    return {
      ...told(story, entries),
      feed_head_record_entry_id: story.head,
      realtime_epoch: backend.streams.epoch,
      oldest_available_game_time: oldestTold(story),
      has_more: window.length > entries.length,
      updated_until_game_time: last ? gameTime(last.at).current_datetime : null,
      page_end_record_entry_id: last?.record_entry_id ?? null,
    }
  },

  'GET /game/logs/catch-up': ({ backend, query, watched }): LogCatchUpPage => {
    const { story } = watched(query.text('role_id')).resident
    const after = query.whole('after_record_entry_id')
    const limit = limitOf(query)
    const { epoch } = backend.streams
    // A position from another epoch can't be continued. The client gets no entries, only the
    // current head to start again from.
    if (query.text('realtime_epoch') !== epoch) {
      const position = { next_record_entry_id: story.head, target_record_entry_id: story.head, has_more: false }
      return { outcome: 'reset_required', realtime_epoch: epoch, card_upserts: [], entries: [], ...position }
    }
    // Keeps the target between `after` and the head. With `after` 40 and head 50, a target of 80
    // becomes 50, and one of 30 becomes 40, which gives an empty last page.
    const target = Math.max(after, Math.min(query.wholeOr('target_record_entry_id', story.head), story.head))
    const missing = story.entries.filter(({ record_entry_id: id }) => id > after && id <= target)
    const entries = missing.slice(0, limit)
    // While there is more, the next position is the last entry sent; the limit is at least 1, so
    // there is one. On the last page it is the target itself, even if no entry has that id.
    const has_more = missing.length > entries.length
    return {
      outcome: 'page',
      realtime_epoch: epoch,
      ...told(story, entries),
      next_record_entry_id: has_more ? entries.at(-1)!.record_entry_id : target,
      target_record_entry_id: target,
      has_more,
    }
  },
}
