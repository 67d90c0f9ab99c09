/*
 * Lets a client enter the world with a chosen resident, and returns the grant that it needs for
 * this. Completing the entry changes nothing here.
 */
import type { RoleEntryGrant } from '@/app/api/select-role'
import { refuse } from '../../ground/refusal'
import type { World } from '../../memory'
import { DONE, type Operations } from '../operation'

/**
 * Missing community addresses become null, because JSON would drop undefined fields.
 */
export const entryTo = ({ id, communityQr, communityLink }: World, role_id: string): RoleEntryGrant => ({
  world_id: id,
  role_id,
  community_group_qr_url: communityQr ?? null,
  community_link_url: communityLink ?? null,
  needs_entry_confirmation: true,
})

export const entering: Operations = {
  'POST /auth/select-role': ({ account, body, watched }) => {
    const { world, resident } = watched(body.text('role_id'))
    if (resident.leaving) refuse(409, 'This resident is moving away.', '这个角色正在搬走。')
    // Comes after the refusal, and applies to the owner alone: a visit by somebody else doesn't
    // count as the owner's.
    if (resident.owner === account.id) resident.seenAt = new Date().toISOString()
    return entryTo(world, resident.id)
  },

  'POST /auth/role-entry-complete': () => DONE,
}
