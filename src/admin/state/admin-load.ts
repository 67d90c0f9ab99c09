import { onScopeDispose, watch } from 'vue'
import { actionErrorText } from '@/app/http/error-text'
import { isForbidden } from '@/app/session/session'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useAdminWorlds } from './shared-state'

export interface AdminLoad<Value> {
  readonly data: Value | null
  readonly error: string // the latest load's error; empty while loading
  readonly loading: boolean
  /**
   * Returns the value, or null if the load failed or a newer load replaced it. `clear` removes the old value at once.
   */
  load(fetch: () => Promise<Value>, options?: { clear?: boolean }): Promise<Value | null>
  /** Sets `data` to the value or null, and ignores the answer of a load that is still running. */
  reset(value?: Value | null): void
}

/** Loads data for a page. Only the latest load counts. `action` names the load in its error message. */
export function useAdminLoad<Value>(action: string): AdminLoad<Value> {
  const resource = createAsyncResource<Value | null>(null)
  onScopeDispose(() => resource.reset(), true)
  // After a refusal, the operator may have lost all rights. So the list of worlds is loaded: if it is refused, too,
  // the layout hides the page.
  watch(resource.error, (error) => isForbidden(error) && useAdminWorlds().refreshAdminWorlds())
  return {
    get data() {
      return resource.data.value
    },
    get error() {
      return resource.error.value ? actionErrorText(resource.error.value, action) : ''
    },
    get loading() {
      return resource.loading.value
    },
    load(fetch, { clear = false } = {}) {
      if (clear) resource.reset()
      return resource.load(fetch)
    },
    reset: resource.reset,
  }
}
