/** How an operator closes a player's report, with a note. */
import { ref } from 'vue'
import { adminResolveReport } from '@/app/api/admin'
import type { AdminContentReport } from '@/app/api/admin-records'
import { keptRef } from '@/app/session/kept'
import { useOperation } from '../state/operation'
import { useAdminOverview } from '../state/shared-state'

type ReportId = AdminContentReport['report_id']

export const noteOn = (reportId: ReportId) => keptRef(`verdict:${reportId}`, '')

export function useVerdicts(loadReports: () => Promise<void>) {
  const { refreshAdminOverview } = useAdminOverview()
  const resolving = ref<ReportId | null>(null)
  const closedByAnother = ref(false)
  const { success, problem, say, operate } = useOperation(loadReports)

  async function resolveReport(
    { report_id: id }: AdminContentReport,
    verdict: 'reviewed' | 'dismissed',
  ): Promise<void> {
    resolving.value = id
    const note = noteOn(id)
    await operate({
      about: `处理举报 #${id}`,
      send: () => adminResolveReport(id, verdict, note.value),
      successText: ({ text }) => `举报 #${id} ${text}`,
      done({ isOurs }) {
        closedByAnother.value = !isOurs
        note.value = ''
        void refreshAdminOverview()
        return loadReports()
      },
    })
    resolving.value = null
  }

  return { resolving, success, closedByAnother, problem, say, resolveReport }
}
