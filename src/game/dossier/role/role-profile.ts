import { computed } from 'vue'
import { getRoleProfile, type RoleProfile } from '@/app/api/dossier'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'

/** A resident's profile as the player's resident may see it. Also works for the player's own resident. */
export function useRoleProfile(roleId: () => string | null) {
  const game = useGameStore()
  const { data: profile, error, pending: isLoading, ...resource } = createAsyncResource<RoleProfile | null>(null)

  function load(): void {
    const [world, role, viewer] = [game.currentWorldId, roleId(), game.currentRoleId]
    if (world && role && viewer && !isLoading.value) void resource.load(() => getRoleProfile(world, role, viewer))
  }

  load()

  const errorText = computed(() =>
    error.value ? apiErrorText(error.value, translate('dossier.role.profile_load_failed')) : '',
  )
  return { profile, isLoading, errorText, load }
}
