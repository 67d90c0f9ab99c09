/**
 * Shows the real client a story that the test has written. The local city stands still and supplies the world. The
 * story, and all updates on the stream after the snapshot, come from here.
 */
import type { Page } from 'playwright-core'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { LogCard, LogEntry } from '@/game/core/story/log-records'
import type { EnvelopeKind, StreamCursor } from '@/game/core/stream/protocol'
import { packPayload } from '@/game/core/testing/sample-payload'
import { at } from '@/game/core/testing/story-fixtures'
import type { GameTime, RolePublicStatus, WorldSnapshot } from '@/game/core/world/records'
import { both } from '@/game/feed/testing/sample-details'
import { createStoryWriter, happening, type StoryWriter } from '@/game/feed/testing/story-writer'
import type { Arrival } from './game-player'

declare global {
  var fakeStream: { cursor: StreamCursor; send(update: string): void; restart(): void }
}

export type StoryServer = Awaited<ReturnType<typeof serveStory>>

/** Runs in the page. Puts the test's time and story into the city's snapshot, and ignores the city's updates. */
function takeOverStream({ now, head }: { now: GameTime; head: number }): void {
  const CityStream = EventSource
  let restarts = ''
  class FakeStream {
    readonly city: EventSource
    constructor(url: string) {
      this.city = new CityStream(url)
    }
    close(): void {
      this.city.close()
    }
    addEventListener(type: string, listener: (event: { data: string }) => void): void {
      const send = (data: string) => listener({ data })
      const restart = () => {
        restarts += '+'
        send('?') // no valid update, so the client loads everything anew
      }
      if (type === 'update') window.fakeStream = { cursor: { epoch: '', seq: 0 }, send, restart }
      else if (type !== 'connected') this.city.addEventListener(type, listener)
      else {
        this.city.addEventListener(type, ({ data }) => {
          const snapshot: WorldSnapshot = JSON.parse(data)
          snapshot.clock.game_time = now
          snapshot.feed_head_record_entry_id = head
          snapshot.role_public_statuses = {}
          snapshot.cursor.epoch += restarts
          fakeStream.cursor = snapshot.cursor
          listener({ data: JSON.stringify(snapshot) })
        })
      }
    }
  }
  Object.assign(window, { EventSource: FakeStream })
}

/** Prepares the page; call it before the game is opened. `write` writes the story up to `now`. */
export async function serveStory(
  page: Page,
  { world, role }: Arrival,
  now: GameTime,
  write: (story: StoryWriter) => void,
) {
  const story = createStoryWriter()
  write(story)
  let head = story.entries.length
  let cursor: StreamCursor | undefined
  const currentCursor = async () => (cursor ??= await page.evaluate(() => fakeStream.cursor))
  const withCards = (entries: LogEntry[]): { entries: LogEntry[]; card_upserts: LogCard[] } => {
    const ids = new Set(entries.map((entry) => entry.card_id))
    return { entries, card_upserts: story.cards.filter((card) => ids.has(card.card_id)) }
  }

  await page.addInitScript(takeOverStream, { now, head })
  await page.route('**/api/game/logs/*', async (route) => {
    const query = new URL(route.request().url()).searchParams
    const [from, before] = [query.get('from_game_time') ?? '', query.get('before_game_time') ?? '']
    const after = Number(query.get('after_record_entry_id') ?? NaN)
    const page = Number.isNaN(after)
      ? {
          ...withCards(
            story.entries.filter(({ game_time: { current_datetime: time } }) => time >= from && time < before),
          ),
          feed_head_record_entry_id: head,
          oldest_available_game_time: story.entries[0]?.game_time.current_datetime,
        }
      : { ...withCards([]), outcome: 'page', next_record_entry_id: after, target_record_entry_id: after }
    await route.fulfill({ json: { ...page, realtime_epoch: (await currentCursor()).epoch, has_more: false } })
  })

  /** Returns the stream's next update, ready for `fakeStream.send`. */
  async function update(kind: EnvelopeKind, payload: object): Promise<string> {
    const prev = await currentCursor()
    cursor = { ...prev, seq: prev.seq + 1 }
    const to = kind === 'clock' ? { broadcast: true } : { role_ids: [role] }
    return JSON.stringify({
      protocol_version: PROTOCOL_VERSION,
      cursor,
      prev,
      tick_marker: `9${String(cursor.seq).padStart(12, '0')}`,
      kind,
      route: { world_id: world, ...to },
      payload_gz: packPayload(payload),
    })
  }
  const send = async (next: Promise<string>) => page.evaluate((data) => fakeStream.send(data), await next)

  /** Returns an update with the next `count` entries that the test has written but not sent yet. */
  function delta(count = Infinity): Promise<string> {
    const entries = story.entries.slice(head, head + count)
    const range = { after_record_entry_id: head, through_record_entry_id: (head += entries.length) }
    return update('log_delta', { role_id: role, ...range, ...withCards(entries) })
  }

  /** Restarts the backend's stream. The client reconnects at once, and not after a random delay. */
  async function restart(): Promise<void> {
    cursor = undefined
    const reloaded = page.waitForResponse(/logs\/recent/)
    await page.evaluate(() => {
      Math.random = () => 0
      fakeStream.restart()
    })
    await reloaded
  }

  return {
    story,
    delta,
    restart,
    sendEntries: () => send(delta()),
    sendTime: (time: GameTime) => send(update('clock', { game_time: time, paused: false })),
    sendStatus: (roleId: string, status: RolePublicStatus) =>
      send(update('state', { part: 'role_public_status', operation: 'replace', key: roleId, payload: status })),
  }
}

const LINE = both('Looked at the river for rather longer than was planned, and then a little longer.', '看了一会儿河。')

/** Writes an event of five entries, which is much taller in English than in Chinese. Its name is `<day>-<minute>`. */
export function writeErrand(story: StoryWriter, day: number, minute: number): void {
  story
    .event(`${day}-${minute}`, both(`Errand ${day}-${minute}`, `差事 ${day}-${minute}`), at(minute, day))
    .think('Why not.')
    .act('MoveActivity', 'start', LINE)
    .act('MoveActivity', 'tick', LINE)
    .phase(happening, { content: LINE })
    .act('MoveActivity', 'complete', LINE)
}

export const busySince = (since: GameTime): RolePublicStatus => ({
  active_activity: {
    activity_id: 'walk',
    activity_type: 'MoveActivity',
    description: both('Walking home', '走路回家'),
    boostable: true, // the player can shorten the walk with energy
    duration_seconds: 600,
    progress_elapsed_seconds: 0,
    progress_anchor_game_time: since.current_datetime,
  },
})
