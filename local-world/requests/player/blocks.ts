/*
 * Lets a player read and change the list of residents that its own resident has blocked. Reading
 * goes through `watched`, changes go through `played`, and each request answers with the full list
 * as it then stands.
 */
import type { BlockList } from '@/app/api/blocks'
import { refuse } from '../../ground/refusal'
import type { Resident } from '../../memory'
import type { Operations } from '../operation'

const blockList = ({ blocked }: Resident): BlockList => ({ roles: blocked.map((role_id) => ({ role_id })) })

export const blocks: Operations = {
  'GET /game/blocks': ({ query, watched }) => blockList(watched(query.text('viewer_role_id')).resident),

  'POST /game/blocks': ({ body, played }) => {
    const { world, resident } = played(body.text('viewer_role_id'))
    const other = body.text('role_id')
    if (!Object.hasOwn(world.residents, other)) refuse(404, 'Nobody of this name lives here.', '这里没有这个人。')
    if (other === resident.id) refuse(400, "You can't block your own resident.", '不能屏蔽自己的角色。')
    // Blocking someone twice leaves a single entry.
    if (!resident.blocked.includes(other)) resident.blocked.push(other)
    return blockList(resident)
  },

  'DELETE /game/blocks/{role_id}': ({ query, path, played }) => {
    const { resident } = played(query.text('viewer_role_id'))
    // An id that isn't on the list changes nothing and isn't refused.
    resident.blocked = resident.blocked.filter((id) => id !== path.role_id)
    return blockList(resident)
  },
}
