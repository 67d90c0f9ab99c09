/** Loads the seven parts of a role's page in parallel. Each part can fail and be loaded again on its own. */
import {
  adminGetRoleChanges,
  adminGetRoleDecisionLogs,
  adminGetRoleFeedLogs,
  adminGetRoleMemories,
  adminGetRoleProfile,
  adminGetRoleReflections,
  adminGetRoleState,
} from '@/app/api/admin'
import type { AdminLogEntry, AdminLogPage, AdminRoleMemory } from '@/app/api/admin-records'
import { useAdminLoad, type AdminLoad } from '../state/admin-load'
import { useOlderPages, type OlderPages } from './older-pages'

interface RolePanel<Value> extends AdminLoad<Value> {
  loadRolePanel(): void
}

type PagedPanel<Page> = RolePanel<Page> & { older: OlderPages }

function usePanel<Value>(action: string, fetch: () => Promise<Value>): RolePanel<Value> {
  const panel = useAdminLoad<Value>(action)
  return Object.assign(panel, { loadRolePanel: () => void panel.load(fetch, { clear: true }) })
}

function usePagedPanel<Item, Page extends { items: Item[]; total: number }>(
  action: string,
  olderAction: string,
  fetch: (last?: Item) => Promise<Page>,
): PagedPanel<Page> {
  const panel = usePanel(action, () => {
    older.startOver()
    return fetch()
  })
  const older = useOlderPages(panel, olderAction, fetch)
  return Object.assign(panel, { older })
}

export function useRolePanels(roleId: string) {
  const panels = {
    state: usePanel('读取角色状态', () => adminGetRoleState(roleId)),
    decisions: usePagedPanel<AdminLogEntry, AdminLogPage>('读取决策日志', '读取更早的决策日志', (last) =>
      adminGetRoleDecisionLogs(roleId, last),
    ),
    feed: usePagedPanel<AdminLogEntry, AdminLogPage>('读取角色经历', '读取更早的经历', (last) =>
      adminGetRoleFeedLogs(roleId, last),
    ),
    profile: usePanel('读取角色档案', () => adminGetRoleProfile(roleId)),
    memories: usePagedPanel('读取长期记忆', '读取更早的记忆', (last?: AdminRoleMemory) =>
      adminGetRoleMemories(roleId, last),
    ),
    reflections: usePanel('读取反思任务', () => adminGetRoleReflections(roleId)),
    changes: usePanel('读取每日变化', () => adminGetRoleChanges(roleId)),
  }
  const reloadRoleInvestigation = () => Object.values(panels).forEach((panel) => panel.loadRolePanel())
  return { panels, reloadRoleInvestigation }
}
