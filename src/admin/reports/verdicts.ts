/** How an operator closes a player's report, with a note. */
import { reactive, ref } from 'vue'
import { adminResolveReport } from '@/app/api/admin'
import type { AdminContentReport } from '@/app/api/admin-records'
import { useOperation } from '../state/operator-action'
import { useAdminOverview } from '../state/shared-state'

export function useVerdicts(loadReports: () => Promise<void>) {
  const { refreshAdminOverview } = useAdminOverview()
  const notes = reactive(new Map<number, string>()) // outlast filters and pages
  const resolving = ref<number | null>(null)
  const { success, problem, say, operate } = useOperation(loadReports)

  async function resolveReport(
    { report_id: id }: AdminContentReport,
    verdict: 'reviewed' | 'dismissed',
  ): Promise<void> {
    if (resolving.value !== null) return
    resolving.value = id
    await operate({
      about: `处理举报 #${id}`,
      send: () => adminResolveReport(id, verdict, notes.get(id) ?? ''),
      said: () => `举报 #${id} 已结案`, // perhaps by another operator, who was faster
      done() {
        notes.delete(id)
        void refreshAdminOverview()
        return loadReports()
      },
    })
    resolving.value = null
  }

  return { notes, resolving, success, problem, say, resolveReport }
}
