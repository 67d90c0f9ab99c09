/*
 * Fetches a resident's recent changes and offers them as one reactive object, with lists that are
 * empty until data arrives. Nothing is fetched before load is called.
 */
import { computed, reactive } from 'vue'
import { getRoleChanges, type RoleChanges } from '@/app/api/dossier'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'

export type Changes = ReturnType<typeof useChanges>

const DAYS = 7

/** A resident's events and daily summaries of the last days. While they are loaded again, the old ones stay visible. */
export function useChanges(roleId: () => string | null) {
  const { data, error, loading, pending, ...resource } = createAsyncResource<RoleChanges | null>(null)

  function load(): void {
    // The id is read anew on each call, so a later load follows a change of resident. Without an
    // id, nothing is requested.
    const id = roleId()
    if (id) void resource.load(() => getRoleChanges(id, DAYS))
  }

  // Both end days count, so days 5 to 11 make 7. A refresh is a load that is not pending.
  return reactive({
    events: computed(() => data.value?.events ?? []),
    summaries: computed(() => data.value?.summaries ?? []),
    days: computed(() => (data.value ? Math.max(1, data.value.through_day - data.value.from_day + 1) : DAYS)),
    isLoading: pending,
    isRefreshing: computed(() => loading.value && !pending.value),
    errorText: computed(() =>
      error.value ? apiErrorText(error.value, translate('dossier.role.changes_load_failed')) : '',
    ),
    load,
  })
}
