import { say } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { contactsOf } from '../people/friends'
import { PLAYER, threadsOf, writerName } from './threads'

const LABELS = {
  friend: say('Friend', '朋友'),
  acquainted: say('Acquaintance', '熟人'),
  other: say('Neighbour', '邻居'),
}

export function contactList(world: World, me: Resident) {
  const tiers = new Map(contactsOf(world, me).map(({ other, tier }) => [other.id, tier]))
  const writers = [...threadsOf(me).keys()].filter((id) => id in world.residents)
  const others = [...new Set([...tiers.keys(), ...writers])].map((id) => ({
    role_id: id,
    name: writerName(world, id),
    label: LABELS[tiers.get(id) ?? 'other'],
  }))
  const player = { role_id: PLAYER, name: writerName(world, PLAYER), label: say('Far away', '在远方') }
  return me.owner === null ? others : [player, ...others]
}
