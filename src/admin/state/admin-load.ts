import { onScopeDispose, watch } from 'vue'
import { actionErrorText } from '@/app/http/error-text'
import { isForbidden } from '@/app/session/session'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useAdminWorlds } from './shared-state'

export interface AdminLoad<Value> {
  readonly data: Value | null
  readonly error: string // of the latest load; empty while one runs
  readonly loading: boolean
  /** The value, or null when the load failed or was overtaken. What was there stays meanwhile, unless cleared. */
  load(fetch: () => Promise<Value>, options?: { clear?: boolean }): Promise<Value | null>
  /** Drops what is held, and any answer that is still to come. */
  reset(value?: Value | null): void
}

/** What a page reads from the backend: only the latest load counts. `action` names it in a failure's text. */
export function useAdminLoad<Value>(action: string): AdminLoad<Value> {
  const resource = createAsyncResource<Value | null>(null)
  onScopeDispose(() => resource.reset(), true)
  // The right may be gone. If the shared list is refused too, the layout takes everything off the screen.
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
