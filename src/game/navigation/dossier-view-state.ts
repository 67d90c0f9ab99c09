/*
 * Remembers for each role which tab was open, how far it was scrolled and how the relationship map
 * was set. The memories live in one map inside the created object and are not stored elsewhere.
 * Writing requires a role id, while reading without one gives the defaults.
 */
import { shallowReactive } from 'vue'
import { need } from './ui-state'

type RoleId = string | null | undefined

/** What `BondsTab` shows when it is opened: `view` and `selectedRoleId`. It checks both values. */
type RelationshipMapView = Readonly<Record<string, unknown>>

interface Memory {
  tab?: string
  scrollTop?: number
  relationshipMap?: RelationshipMapView
}

export function createDossierViewState() {
  const memories = shallowReactive(new Map<RoleId, Memory>())

  function remember(roleId: RoleId, what: string, memory: Memory): void {
    need(roleId, `记住${what}需要 roleId`)
    // Replaces the role's memory with a merged copy: saving a tab keeps a scroll position of 120.
    // The map is only shallowly reactive, so changing a memory in place would notify nobody.
    memories.set(roleId, { ...memories.get(roleId), ...memory })
  }

  return {
    forgetRoles: (): void => memories.clear(),
    rememberRoleTab: (roleId: RoleId, tab: string) => remember(roleId, '角色标签', { tab }),
    roleTabFor: (roleId: RoleId): string | null => memories.get(roleId)?.tab || null,
    rememberRoleScrollTop: (roleId: RoleId, scrollTop: number) => remember(roleId, '角色档案滚动位置', { scrollTop }),
    roleScrollTopFor: (roleId: RoleId): number => memories.get(roleId)?.scrollTop ?? 0,
    rememberRoleRelationshipMap: (roleId: RoleId, view: RelationshipMapView) =>
      remember(roleId, '全城关系网', { relationshipMap: { ...view } }),
    roleRelationshipMapFor: (roleId: RoleId): RelationshipMapView | null =>
      memories.get(roleId)?.relationshipMap ?? null,
  }
}
