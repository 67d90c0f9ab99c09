/** Chooses how StandaloneEntry.vue shows a record: its layout, label and icon. */
import type { SystemNoticeDetail } from '@/game/core/story/receipt-records'
import type { ShownRecord } from '../phases/phase-display'
import { rowOf } from '../unknown-values'

interface RecordLook {
  layout: 'narration' | 'result' | 'event' | 'bulletin'
  label: string // key of a text in the message catalogue
  icon: string
}

const RECORD_TYPES: Record<string, RecordLook> = {
  main_decision: { layout: 'narration', label: 'feed.record_action', icon: 'info' },
  interaction_result: { layout: 'result', label: 'feed.record_interaction', icon: 'chat' },
  shared_ctx_result: { layout: 'result', label: 'feed.record_shared', icon: 'chat' },
  activity_lifecycle: { layout: 'result', label: 'feed.record_activity', icon: 'check' },
  event_output: { layout: 'event', label: 'feed.record_event', icon: 'news' },
}

export function recordLook({ record_type: type, category }: ShownRecord): RecordLook {
  if (type === 'system_notice') {
    if (category === 'announcement') return { layout: 'bulletin', label: 'feed.notice_announcement', icon: 'news' }
    if (category === 'ledger') return { layout: 'result', label: 'feed.notice_ledger', icon: 'money' }
    return { layout: 'result', label: 'feed.notice_system', icon: 'info' }
  }
  const known = type ? rowOf(RECORD_TYPES, type, 'feed.record_tone') : undefined
  return known ?? { layout: 'narration', label: 'feed.record_fallback', icon: 'info' }
}

const DETAIL_ICONS = {
  restaurant_daily_report: 'food',
  wage_settlement: 'money',
  ledger_entry: 'money',
  business_rent_change: 'money',
  phone_auto_read_digest: 'mail',
} satisfies Record<SystemNoticeDetail['kind'], string>

/** Returns undefined for an unknown kind of detail: the record is then shown without its detail. */
export const detailIcon = ({ detail }: ShownRecord): string | undefined =>
  detail ? rowOf(DETAIL_ICONS, detail.kind, 'feed.notice_detail_kind') : undefined
