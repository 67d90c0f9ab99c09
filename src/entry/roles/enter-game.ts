/*
 * Stores the community links of an entry grant under the city's id, and replaces the current page
 * with the game, or with the community page when that comes first.
 */
import type { LocationQueryRaw, Router } from 'vue-router'
import type { RoleEntryGrant } from '@/app/api/select-role'
import { communityGroupQuery, saveCommunityLinks } from '@/app/routes/community-links'
import { isGuest } from '@/app/session/session'

export const keepCommunityLinks = (grant: RoleEntryGrant): void =>
  saveCommunityLinks(grant.world_id, { qr_url: grant.community_group_qr_url, link_url: grant.community_link_url })

/** To the game's door, past the city's community group if it has one; guests go straight on. */
export async function enterGame(router: Router, grant: RoleEntryGrant, query: LocationQueryRaw = {}): Promise<void> {
  const { world_id: worldId, role_id } = grant
  const game = { name: 'game', params: { worldId }, query: { role_id, ...query } }
  const group = isGuest() ? null : communityGroupQuery(worldId, grant)
  // The whole address as text, such as `/world/w1?role_id=bo`, so that the community page is
  // handed the game's query too.
  const redirect = router.resolve(game).fullPath
  await router.replace(group ? { name: 'communityGroup', query: { ...group, redirect, source: 'entry' } } : game)
}
