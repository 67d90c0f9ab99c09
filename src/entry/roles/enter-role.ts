import { onScopeDispose, ref } from 'vue'
import { useRoute, useRouter, type Router } from 'vue-router'
import { isLineLost, selectRoleWithRetry, type RoleEntryGrant } from '@/app/api/select-role'
import { apiErrorOf } from '@/app/http/request'
import { isAbortError } from '@/app/http/retry'
import { communityGroupQuery, saveCommunityLinks } from '@/app/routes/community-links'
import { isGuest } from '@/app/session/session'
import { useErrorMessage } from '../shared/error-message'
import { useStillOnScreen } from '../shared/still-on-screen'
import type { ListedRole } from './world-roles'

export const keepCommunityLinks = (grant: RoleEntryGrant): void =>
  saveCommunityLinks(grant.world_id, { qr_url: grant.community_group_qr_url, link_url: grant.community_link_url })

/**
 * Opens the game. If the city has a community group, the group's page is shown first, but not to guests. A guest with a
 * new resident starts in the live city (`fishtank`).
 */
export async function openGameScreen(router: Router, grant: RoleEntryGrant, { isNew = false } = {}): Promise<void> {
  const { world_id: worldId, role_id } = grant
  const guest = isGuest()
  const query = { role_id, ...(guest && isNew && { surface: 'fishtank' }) }
  const game = { name: 'game', params: { worldId }, query }
  const group = guest ? null : communityGroupQuery(worldId, grant)
  const redirect = router.resolve(game).fullPath
  await router.replace(group ? { name: 'communityGroup', query: { ...group, redirect, source: 'entry' } } : game)
}

/** `enterRole` enters the game from the list of residents. If a survey is due, it opens instead, and leads back. */
export function useEnterRole() {
  const router = useRouter()
  const { fullPath } = useRoute()
  const isStillOnScreen = useStillOnScreen()
  const { error, showFailure, clearError } = useErrorMessage()
  const entering = ref<{ id: string; textKey: string } | null>(null) // `textKey`: the progress message
  let abort: AbortController | undefined
  onScopeDispose(() => abort?.abort())

  async function enterRole({ role_id: id }: ListedRole): Promise<void> {
    const { signal } = (abort = new AbortController())
    clearError()
    const say = (textKey: string) => void (entering.value = { id, textKey })
    const onRetry = (_delay: number, _attempt: number, failure: unknown) =>
      say(isLineLost(failure) ? 'chrome.boot.connection_lost_title' : 'pregame.role_select.entering_recovery')
    say('pregame.role_select.entering')
    try {
      const grant = await selectRoleWithRetry(id, { signal, onRetry })
      keepCommunityLinks(grant)
      // If the screen fails to open, `ScreenNotLoadedNotice` tells the player.
      if (isStillOnScreen()) await openGameScreen(router, grant).catch(() => {})
    } catch (failure) {
      if (isAbortError(failure)) return
      if (apiErrorOf(failure)?.status === 428) await router.push({ name: 'survey', query: { redirect: fullPath } })
      else showFailure(failure, 'pregame.role_select.ctx_enter_role')
    } finally {
      entering.value = null
    }
  }

  return { entering, error, clearError, enterRole }
}
