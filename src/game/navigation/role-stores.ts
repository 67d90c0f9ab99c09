/**
 * Some surfaces, such as the recap, keep data of the watched resident in their own store. Its code is loaded with the
 * surface, so the game screen can't import it. Instead, the store registers here, and is reset from here. If it has a
 * `bootForRole`, it is also filled from here.
 */
import { defineStore } from 'pinia'

interface RoleStore {
  bootForRole?(roleId: string): unknown // never rejects: the store handles its own failures
  reset(): void
}

export const useRoleStores = defineStore('role-stores', () => {
  const stores = new Set<RoleStore>()
  let watched: string | null = null

  return {
    /** Adds a store, and boots it if the game is already running. Call this at the end of the store's setup. */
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
