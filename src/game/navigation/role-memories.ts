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

const RESETS_KEY = 'personality_resets_v2'
const SETTLED_AFTER = 30 // days of the city: it has slept long since, and a chance that it is offered is a new one

/** The city's day on which each resident's new personality was sent. Until it settles, only this device knows. */
function readResets(): [RoleId, number][] {
  try {
    return Object.entries<number>(JSON.parse(localStorage.getItem(RESETS_KEY) ?? '{}'))
  } catch {
    return []
  }
}

/** How each resident's dossier was left, and whose personality has been chosen anew. */
export function createRoleMemories(currentDay: () => number) {
  const memories = shallowReactive(new Map<RoleId, Memory>())
  const resets = shallowReactive(new Map(readResets()))

  /** Another tab may have changed them. */
  function readAgain(): void {
    const stored = new Map(readResets())
    for (const id of resets.keys()) if (!stored.has(id)) resets.delete(id)
    for (const [id, day] of stored) resets.set(id, day)
  }
  window.addEventListener('storage', ({ key }) => key === RESETS_KEY && readAgain())

  function storeResets(): void {
    try {
      localStorage.setItem(RESETS_KEY, JSON.stringify(Object.fromEntries(resets)))
    } catch {
      // This page remembers them all the same.
    }
  }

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
      readAgain()
      resets.set(roleId, currentDay())
      storeResets()
    },
    /** It was refused, or the resident has slept on it. */
    forgetPersonalityReset(roleId: RoleId): void {
      if (!resets.has(roleId)) return
      readAgain()
      resets.delete(roleId)
      storeResets()
    },
    personalityResetPendingFor(roleId: RoleId): boolean {
      const day = resets.get(roleId)
      return day !== undefined && Math.abs(currentDay() - day) < SETTLED_AFTER
    },
  }
}
