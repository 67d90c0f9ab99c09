import type { EnumValue } from '@/app/labels/enum-labels'
import { deed } from '@/app/sending/deed'

export interface ContentReport {
  reporter_role_id: string
  target_kind: EnumValue<'ReportTargetKind'>
  target_id: string
  reason: EnumValue<'ReportReason'>
  note: string
}

/** Safe to repeat: the backend recognizes a second report of the same thing. */
export const reportContent = deed('report', 'chrome.api.report', ({ post }, report: ContentReport) =>
  post<{ already_reported: boolean }>('/game/report', report),
)
