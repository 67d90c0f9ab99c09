/** Sends a draft to the city. However often it has to be sent, it makes one resident. */
import { newId } from '@/app/api/new-id'
import type { RoleEntryGrant } from '@/app/api/select-role'
import { submitRoleCreation, type RoleSummary } from '@/app/api/worlds'
import { clearWorldEntryRequest, roleCreationRequestKey } from '@/app/routes/entry-links'
import { allTags, type ResidentDraft } from './resident-draft'

/** The same for every try of this tab, until the city has answered. */
function requestId(worldId: string): string {
  const key = roleCreationRequestKey(worldId)
  const id = sessionStorage.getItem(key) ?? newId()
  sessionStorage.setItem(key, id)
  return id
}

/** `known` are the player's residents before this one. */
export async function createResident(
  worldId: string,
  draft: ResidentDraft,
  inviteCode: string | null,
  known: RoleSummary[],
): Promise<RoleEntryGrant> {
  const name = draft.name.trim()
  const send = () =>
    submitRoleCreation({
      request_id: requestId(worldId),
      ...(inviteCode && { invite_code: inviteCode }),
      name,
      gender: draft.gender,
      tags: allTags(draft),
      appearance: draft.appearance,
      world_id: worldId,
    })
  let grant = await send()
  if (known.some(({ role_id, role_name }) => role_id === grant.role_id && role_name !== name)) {
    // The id was left over from an earlier resident whose answer got lost: that one was given again.
    sessionStorage.removeItem(roleCreationRequestKey(worldId))
    grant = await send()
  }
  clearWorldEntryRequest(worldId)
  return grant
}
