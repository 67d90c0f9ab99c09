/** Sends a draft to the city. However often it has to be sent, it makes one resident. */
import type { RoleEntryGrant } from '@/app/api/select-role'
import { submitRoleCreation } from '@/app/api/worlds'
import { roleCreationRequestKey } from '@/app/routes/entry-links'
import { allTags, type ResidentDraft } from './resident-draft'

/** The same for every try of this tab, until the city has answered. */
function requestId(worldId: string): string {
  const key = roleCreationRequestKey(worldId)
  const id = sessionStorage.getItem(key) ?? crypto.randomUUID()
  sessionStorage.setItem(key, id)
  return id
}

/** `known` are the player's residents before this one: their names by their ids. */
export async function createResident(
  worldId: string,
  draft: ResidentDraft,
  inviteCode: string | null,
  known: ReadonlyMap<string, string>,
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
  const grant = await send()
  const knownAs = known.get(grant.role_id)
  if (knownAs === undefined || knownAs === name) return grant
  // The id was left over from an earlier resident whose answer got lost: that one was given again.
  sessionStorage.removeItem(roleCreationRequestKey(worldId))
  return send()
}
