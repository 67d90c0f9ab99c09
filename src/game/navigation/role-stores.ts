/**
 * A surface's store that holds something of the resident being watched, such as the recap. Its code arrives with its
 * surface, so the game screen cannot call it: the store says here when it wants to be filled and emptied.
 */
import { defineStore } from 'pinia'

interface RoleStore {
  bootForRole?(roleId: string): unknown // never rejects: the store keeps its own failure
  reset(): void
}

export const useRoleStores = defineStore('role-stores', () => {
  const stores = new Set<RoleStore>()
  let watched: string | null = null

  return {
    /** Call it once, at the end of the store's setup. One that comes when the game is running is booted at once. */
    register(store: RoleStore): void {
      stores.add(store)
      if (watched) store.bootForRole?.(watched)
    },
    bootForRole(roleId: string): void {
      watched = roleId
      for (const store of stores) store.bootForRole?.(roleId)
    },
    reset(): void {
      watched = null
      for (const store of stores) store.reset()
    },
  }
})
