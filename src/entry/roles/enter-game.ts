import type { LocationQueryRaw, Router } from 'vue-router'
import type { RoleEntryGrant } from '@/app/api/select-role'
import { communityGroupQuery, saveCommunityLinks } from '@/app/routes/entry-links'
import { isGuest } from '@/app/session/session'

/** To the game's door, past the city's community group if it has one; guests go straight on. */
export async function enterGame(
  router: Router,
  grant: RoleEntryGrant,
  isStaying: () => boolean,
  query: LocationQueryRaw = {},
): Promise<void> {
  const { world_id: worldId, role_id, community_group_qr_url: qr_url, community_link_url: link_url } = grant
  saveCommunityLinks(worldId, { qr_url, link_url })
  if (!isStaying()) return
  const game = { name: 'game', params: { worldId }, query: { role_id, ...query } }
  const group = isGuest() ? null : communityGroupQuery(worldId, grant)
  const redirect = router.resolve(game).fullPath
  await router.replace(group ? { name: 'communityGroup', query: { ...group, redirect, source: 'entry' } } : game)
}
