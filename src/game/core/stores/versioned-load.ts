import { computed, watch } from 'vue'
import type { PhoneAppResponse } from '@/app/api/phone-records'
import { localizeOnce } from '../world/localize-display-tree'
import { createAsyncResource } from './async-resource'
import { useGameStore } from './game-store'

type Version = PhoneAppResponse<unknown>['version']

/**
 * A payload of the viewed role that the backend sends only when its version has changed (else the answer is null).
 * What is held stays through a failure, and goes when the role does.
 */
export function useVersionedLoad<Payload extends object>(
  fetch: (roleId: string, heldVersion?: Version) => Promise<PhoneAppResponse<Payload> | null>,
  errorText: (failure: unknown) => string,
) {
  const game = useGameStore()
  const resource = createAsyncResource<PhoneAppResponse<Payload> | null>(null)
  const reset = (): void => resource.reset()

  // At once, so that whoever loads on the same change finds it empty.
  watch(() => game.currentRoleId, reset, { flush: 'sync' })

  return {
    response: resource.data,
    payload: computed(() => resource.data.value && localizeOnce(resource.data.value.payload)),
    loading: resource.loading,
    error: computed(() => (resource.error.value ? errorText(resource.error.value) : '')),
    reset,

    async load(): Promise<void> {
      const [roleId, held] = [game.currentRoleId, resource.data.value]
      if (roleId) await resource.load(async () => (await fetch(roleId, held?.version)) ?? held)
    },
  }
}
