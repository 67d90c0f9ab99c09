/*
 * Holds one status and cursor per resident and hands out the statuses localized. Single updates
 * and scene snapshots pass through `write`, which leaves it to `writeNewer` whether a cursor is
 * new enough. `resetFromSnapshot` and `reset` swap the whole table without that check.
 */
import { computed, shallowRef, triggerRef } from 'vue'
import { type Stamped, writeNewer } from '../stream/newest-wins'
import type { StreamCursor } from '../stream/protocol'
import { readable } from './broken-records'
import type { RolePublicStatus } from './records'
import { type Localized, localizeOnce } from './texts-in-two-languages'

type Statuses = Record<string, RolePublicStatus>

export type RolePublicStatuses = ReturnType<typeof createRolePublicStatusStore>

/**
 * The public statuses of the residents in the viewer's scene. A removed status keeps its cursor, so that no older
 * update restores it.
 */
export function createRolePublicStatusStore() {
  // A shallow ref notices a new Map but no change inside it, so `write` has to call `triggerRef`
  // itself.
  const entries = shallowRef(new Map<string, Stamped<RolePublicStatus | null>>())

  function write(roleId: string, status: RolePublicStatus | null, cursor: StreamCursor): boolean {
    // `readable` tries `localizeOnce` on the status. If that throws, null is stored under the new
    // cursor, and the result is still true.
    const written = writeNewer(entries.value, roleId, status && readable(roleId, status, localizeOnce), cursor)
    if (written) triggerRef(entries)
    return written
  }

  const statusOf = (roleId: string): Localized<RolePublicStatus> | null => {
    const status = entries.value.get(roleId)?.value
    return status ? localizeOnce(status) : null
  }

  const statusByRole = computed((): Record<string, Localized<RolePublicStatus>> => {
    const held = [...entries.value].flatMap(([roleId, { value }]) => (value ? [[roleId, localizeOnce(value)]] : []))
    return Object.fromEntries(held)
  })

  return {
    statusOf,
    statusByRole,
    replace: (roleId: string, status: RolePublicStatus, cursor: StreamCursor) => write(roleId, status, cursor),
    remove: (roleId: string, cursor: StreamCursor) => write(roleId, null, cursor),

    // Residents missing from the snapshot are set to null at its cursor. The viewer is exempt from
    // that, but a status for the viewer in the snapshot is written like the others.
    reconcileScene(statuses: Statuses, viewerRoleId: string, cursor: StreamCursor): void {
      for (const roleId of entries.value.keys()) {
        if (roleId !== viewerRoleId && !statuses[roleId]) write(roleId, null, cursor)
      }
      for (const [roleId, status] of Object.entries(statuses)) write(roleId, status, cursor)
    },

    // Earlier cursors are dropped, so later updates are measured against this snapshot's cursor,
    // even for a status that was unreadable.
    resetFromSnapshot(statuses: Statuses, cursor: StreamCursor): void {
      const read = Object.entries(statuses).map(([id, status]) => [id, readable(id, status, localizeOnce)] as const)
      entries.value = new Map(read.map(([id, value]) => [id, { cursor, value }]))
    },

    // Forgets the cursors too, so earlier removals no longer hold back any update.
    reset(): void {
      entries.value = new Map()
    },
  }
}
