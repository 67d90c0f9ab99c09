/*
 * Lists the reports of content for the console and closes them. The list filters the reports in
 * memory by status, turns each into a flat row and cuts out a page. Closing finds one report by
 * the id in the path and hands it to `closeReport` with the caller's account.
 */
import type { AdminContentReport } from '@/app/api/admin-records'
import { refuse } from '../../ground/refusal'
import type { Memory } from '../../memory'
import { closeReport, type Report } from '../../state/player/reported-content'
import { DONE, type Operations } from '../operation'
import { countedPage, statusIn } from './pages-and-status'

/**
 * Emails and names of worlds are looked up at reading time. If the account or world is no longer
 * found, the row has an empty string instead.
 */
const reportRow = (
  { accounts, worlds }: Memory,
  { author, reporter, resolved, ...report }: Report,
): AdminContentReport => ({
  report_id: report.id,
  status: report.status,
  reason: report.reason,
  note: report.note,
  target_kind: report.kind,
  target_role_id: author.id,
  target_role_name: author.name,
  target_user_id: accounts[author.account ?? 0]?.id ?? null,
  reporter_user_id: reporter.account,
  reporter_email: accounts[reporter.account]?.email ?? '',
  reporter_role_id: reporter.id,
  reporter_role_name: reporter.name,
  world_id: report.world,
  world_name: worlds[report.world]?.name ?? '',
  content_snapshot: report.content,
  created_at: report.createdAt,
  resolved_at: resolved?.at ?? null,
  resolved_by_user_id: resolved?.by ?? null,
  resolution_note: resolved?.note ?? null,
})

export const reportedContent: Operations = {
  'GET /admin/reports': ({ backend: { memory }, query }) => {
    const status = statusIn(query, ['open', 'reviewed', 'dismissed'])
    const found = memory.reports.filter((report) => !status || report.status === status)
    // New reports are appended, so reversing puts the latest first.
    const rows = found.toReversed().map((report) => reportRow(memory, report))
    return countedPage(rows, query)
  },

  'POST /admin/reports/{report_id}/resolve': ({ backend, account, path, body }) => {
    const status = body.oneOf('status', ['reviewed', 'dismissed'])
    const note = body.textOr('note', '', 500)
    // The path holds text, so the report's id is turned into text as well.
    const report =
      backend.memory.reports.find(({ id }) => String(id) === path.report_id) ??
      refuse(404, 'There is no such report.', '举报不存在。')
    closeReport(report, account, status, note)
    return DONE
  },
}
