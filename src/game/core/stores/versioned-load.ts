import { computed } from 'vue'
import type { PhoneAppResponse } from '@/app/api/phone-records'
import { type Locale, currentLocale } from '@/app/messages/catalogue'
import { localizeOnce } from '../world/texts-in-two-languages'
import { createAsyncResource } from './async-resource'
import { useGameStore } from './game-store'

type Version = PhoneAppResponse<unknown>['version']

/**
 * Loads a payload of the viewed role. `fetch` resolves to null if the payload that we have is still up to date. The
 * payload stays after a failure.
 */
export function useVersionedLoad<Payload extends object>(
  fetch: (roleId: string, heldVersion?: Version) => Promise<PhoneAppResponse<Payload> | null>,
  errorText: (failure: unknown) => string,
) {
  const game = useGameStore()
  const resource = createAsyncResource<{ response: PhoneAppResponse<Payload>; locale: Locale } | null>(null)
  const response = computed(() => resource.data.value?.response ?? null)

  return {
    response,
    payload: computed(() => response.value && localizeOnce(response.value.payload)),
    loading: resource.loading,
    error: computed(() => (resource.error.value ? errorText(resource.error.value) : '')),

    async load(): Promise<void> {
      const roleId = game.currentRoleId
      if (!roleId) return
      await resource.load(async () => {
        const [locale, held] = [currentLocale(), resource.data.value]
        // Some payloads have the same version in all languages. So after a change of language, the version isn't sent:
        // the backend could answer that nothing has changed, and the texts would stay in the old language.
        const isReadable = held?.locale === locale
        const answer = await fetch(roleId, isReadable ? held.response.version : undefined)
        return answer ? { response: answer, locale } : held
      })
    },
  }
}
