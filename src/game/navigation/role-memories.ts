import { shallowReactive } from 'vue'
import { need } from './ui-state'

type RoleId = string | null | undefined

/** How the dossier keeps its map of relationships is its own affair. */
type RelationshipMapView = Readonly<Record<string, unknown>>

interface Memory {
  tab?: string
  scrollTop?: number
  relationshipMap?: RelationshipMapView
}

const RESETS_KEY = 'personality_resets_v1'
const SETTLED_AFTER = 3 * 86_400_000 // every resident has slept by then, and a chance it is offered is a new one

/** When each resident's new personality was sent. Until it settles, only this device knows that the chance is used. */
function readResets(): [RoleId, number][] {
  try {
    const stored = Object.entries<number>(JSON.parse(localStorage.getItem(RESETS_KEY) ?? '{}'))
    return stored.filter(([, sentAt]) => isSettling(sentAt))
  } catch {
    return []
  }
}

const isSettling = (sentAt = 0): boolean => Date.now() - sentAt < SETTLED_AFTER

/** How each resident's dossier was left, and whose personality has been chosen anew. */
export function createRoleMemories() {
  const memories = shallowReactive(new Map<RoleId, Memory>())
  const resets = shallowReactive(new Map(readResets()))
  window.addEventListener('storage', () => readResets().forEach(([id, sentAt]) => resets.set(id, sentAt))) // of another tab

  function remember(roleId: RoleId, what: string, memory: Memory): void {
    need(roleId, `记住${what}需要 roleId`)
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

    rememberPersonalityResetPending(roleId: RoleId): void {
      need(roleId, '记住性格重选待生效需要 roleId')
      resets.set(roleId, Date.now())
      try {
        localStorage.setItem(RESETS_KEY, JSON.stringify({ ...Object.fromEntries(readResets()), [roleId]: Date.now() }))
      } catch {
        // This page remembers it all the same.
      }
    },
    personalityResetPendingFor: (roleId: RoleId): boolean => isSettling(resets.get(roleId)),
  }
}
