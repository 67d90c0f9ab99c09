/** Communities have no names of their own, so the client names them after their core members. */
import type { RelationshipMap } from '@/app/api/relationship-map'
import { translate } from '@/app/messages/catalogue'

export interface CommunityNames {
  full: string // in lists and panels
  short: string // on the map
}

export function communityNames({ roles, communities }: RelationshipMap): Map<string | null, CommunityNames> {
  const nameOf = new Map(roles.map(({ role_id, name }) => [role_id, name]))
  return new Map(
    communities.map(({ community_id, member_ids, core_role_ids }) => {
      const [name = '', second] = core_role_ids.flatMap((id) => nameOf.get(id) ?? [])
      const full =
        member_ids.length === 1
          ? translate('dossier.role.relationship_map_single_group', { name })
          : second === undefined
            ? translate('dossier.role.relationship_map_named_group', { name })
            : translate('dossier.role.relationship_map_pair_group', { a: name, b: second })
      return [community_id, { full, short: translate('dossier.role.relationship_map_map_group_single', { name }) }]
    }),
  )
}
