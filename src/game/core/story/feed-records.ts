/** The feed that players read, made from the entries of a story. */
import type { GameTime } from '../world/records'
import type { SystemText } from '../world/texts-in-two-languages'
import type { FeedDecision, FeedRecord, LogCard, LogPhase } from './log-records'

export interface FeedStream {
  items: FeedItem[] // in the order in which they began
  /** The latest event whose activity is not over. If there is none, the event that the resident is busy with. */
  nowCard: EventFeedItem | null
  pendingNotices: StandaloneFeedItem[] // not in `items` yet: the next entry with a `decision` determines their place
}

export type FeedItem = EventFeedItem | StandaloneFeedItem

export interface EventFeedItem {
  kind: 'event'
  group_id: string
  card_id: string
  aggregate_id: string
  title: SystemText
  initiator_name: LogCard['initiator_name']
  viewer_role: LogCard['viewer_role']
  game_time: GameTime
  updated_game_time: GameTime
  activity?: FeedActivity
  open: boolean
  timeline_blocks: TimelineBlock[]
  record_entry_ids: number[]
  entry_count: number
  lowest_record_entry_id: number // decides the order of items that began at the same moment
}

export interface StandaloneFeedItem {
  kind: 'standalone'
  group_id: string
  card_id: string
  record_entry_id: number
  game_time: GameTime
  item: FeedRecord
  record_entry_ids: number[]
  entry_count: 1
  lowest_record_entry_id: number
}

export interface FeedActivity {
  activity_id: string | null
  activity_name: SystemText
  activity_type: string | null
  status: 'active' | 'paused' | 'completed' | 'interrupted'
}

interface DecisionBlock {
  kind: 'decision'
  record_entry_id: number
  decision: FeedDecision
}

interface NoticeBlock {
  kind: 'notice'
  record_entry_id: number
  game_time: GameTime
  item: FeedRecord
}

export interface PhaseBlock {
  kind: 'phase'
  first_record_entry_id: number
  last_record_entry_id: number
  phase_id: string
  phase: LogPhase
}

/** An event that happened during another event. The feed shows it inside that event, at the place where it happened. */
export interface EmbeddedCardBlock {
  kind: 'embedded_card'
  card_id: string
  aggregate_id: string
  title: SystemText
  initiator_name: LogCard['initiator_name']
  game_time: GameTime
  first_record_entry_id: number
  record_entry_ids: number[]
  blocks: (DecisionBlock | PhaseBlock)[]
}

export type TimelineBlock = DecisionBlock | NoticeBlock | PhaseBlock | EmbeddedCardBlock

export type CardLookup = (cardId: string) => LogCard
