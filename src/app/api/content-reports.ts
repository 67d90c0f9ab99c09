import type { EnumValue } from '@/app/labels/enum-labels'
import { deed } from '@/app/sending/deed'

export interface ContentReport {
  reporter_role_id: string
  target_kind: EnumValue<'ReportTargetKind'>
  target_id: string
  reason: EnumValue<'ReportReason'>
  note: string
}

/** A second one of the same is known as such. */
export const reportContent = deed('report', 'chrome.api.report', ({ post }, report: ContentReport) =>
  post<{ already_reported: boolean }>('/game/report', report),
)
