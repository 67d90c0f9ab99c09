import { computed, onScopeDispose, shallowRef } from 'vue'
import { onBeforeRouteLeave, onBeforeRouteUpdate } from 'vue-router'
import { getAccessToken } from '@/app/session/session'
import { guardUnsavedInput } from '@/app/start/version-reload'
import { useUiStore } from '@/game/navigation/ui-store'
import type { LayoutEditor } from './layout-editor'

/** Asks about unsaved changes when the player leaves the editor or the page. During a save, the editor stays open. */
export function useLeaveQuestion({ state, dirty, discard }: LayoutEditor) {
  const waiting = shallowRef<((leaves: boolean) => void) | null>(null)

  function answerLeave(leaves: boolean): void {
    if (leaves) discard()
    waiting.value?.(leaves)
    waiting.value = null
  }

  async function mayLeave(): Promise<boolean> {
    if (state.saving || !dirty.value) return !state.saving
    answerLeave(false)
    return new Promise((answer) => (waiting.value = answer))
  }

  function holdPage(event: BeforeUnloadEvent): void {
    if (!dirty.value) return
    event.preventDefault()
    event.returnValue = true // Chrome needed this until 2023
  }

  const unregister = useUiStore().registerNavigationGuard(mayLeave)
  const unguardReload = guardUnsavedInput(() => dirty.value)
  onBeforeRouteLeave(() => !getAccessToken() || mayLeave()) // without a session nothing can be saved anyway
  onBeforeRouteUpdate(mayLeave)
  addEventListener('beforeunload', holdPage)
  onScopeDispose(() => {
    unregister()
    unguardReload()
    answerLeave(false)
    removeEventListener('beforeunload', holdPage)
  })

  return { confirmOpen: computed(() => waiting.value !== null), mayLeave, answerLeave }
}
