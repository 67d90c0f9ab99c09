/*
 * Loads the relationship map of a world for one viewing role, once at setup and again whenever the
 * caller calls `load`. The ids are read inside `load` and aren't watched, so a change of either
 * needs another call. Without both ids nothing is requested.
 */
import { computed } from 'vue'
import { getRelationshipMap, type RelationshipMap } from '@/app/api/relationship-map'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'

export function useRelationshipMap(worldId: () => string | null, viewerRoleId: () => string | null) {
  const resource = createAsyncResource<RelationshipMap | null>(null)

  function load(): void {
    const [world, viewer] = [worldId(), viewerRoleId()]
    if (world && viewer) void resource.load(() => getRelationshipMap(world, viewer))
  }
  load()

  const errorText = computed(() =>
    resource.error.value
      ? apiErrorText(resource.error.value, translate('dossier.role.relationship_map_load_failed'))
      : '',
  )
  return { map: resource.data, isLoading: resource.pending, errorText, load }
}
