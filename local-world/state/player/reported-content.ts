/** What players have reported, for the operators' queue. */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { Memory } from '../../memory'

const CLOSED_KEPT = 500

/** With names and words as they were: the report outlasts what it is about. */
export interface Report {
  id: number
  status: EnumValue<'ReportStatus'>
  reason: EnumValue<'ReportReason'>
  note: string
  world: string
  kind: EnumValue<'ReportTargetKind'>
  target: string // the id of the post, comment, article or resident
  content: string
  author: { id: string; name: string; account: number | null }
  reporter: { id: string; name: string; account: number }
  createdAt: string
  resolved: { at: string; by: number; note: string } | null
}

type NewReport = Omit<Report, 'id' | 'status' | 'createdAt' | 'resolved'>

/** False when that account has reported the same thing before. */
export function fileReport(memory: Memory, report: NewReport): boolean {
  const { reports } = memory
  const isSame = ({ world, kind, target, reporter }: Report) =>
    world === report.world &&
    kind === report.kind &&
    target === report.target &&
    reporter.account === report.reporter.account
  if (reports.some(isSame)) return false

  const forgotten = new Set(reports.filter(({ resolved }) => resolved).slice(0, -CLOSED_KEPT))
  const id = (reports.at(-1)?.id ?? 0) + 1
  memory.reports = [
    ...reports.filter((kept) => !forgotten.has(kept)),
    { ...report, id, status: 'open', createdAt: new Date().toISOString(), resolved: null },
  ]
  return true
}
