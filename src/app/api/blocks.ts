import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import { deed } from '@/app/sending/deed'

/** The residents that the viewer has blocked. Every change returns the whole list. */
export interface BlockList {
  roles: { role_id: string }[]
}

export const listBlocks = (viewerRoleId: string) =>
  apiClient.get<BlockList>('/game/blocks', { query: { viewer_role_id: viewerRoleId } })

async function blocksWhere(viewerRoleId: string, roleId: string, isBlocked: boolean): Promise<BlockList | null> {
  const list = await listBlocks(viewerRoleId)
  return list.roles.some(({ role_id }) => role_id === roleId) === isBlocked ? list : null
}

export const blockRole = deed(
  'block',
  'chrome.api.block',
  ({ post }, viewerRoleId: string, roleId: string) =>
    post<BlockList>('/game/blocks', { viewer_role_id: viewerRoleId, role_id: roleId }),
  { look: (_, viewerRoleId, roleId) => blocksWhere(viewerRoleId, roleId, true) },
)

export const unblockRole = deed(
  'no-block',
  'chrome.api.unblock',
  async (client, viewerRoleId: string, roleId: string) =>
    client.delete<BlockList>(apiPath`/game/blocks/${roleId}`, undefined, {
      query: { viewer_role_id: viewerRoleId },
    }),
  { look: (_, viewerRoleId, roleId) => blocksWhere(viewerRoleId, roleId, false) },
)
