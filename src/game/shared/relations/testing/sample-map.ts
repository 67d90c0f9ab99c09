import type { RelationshipMap } from '@/app/api/relationship-map'

export type SampleEdge = [a: string, b: string, closeness: RelationshipMap['edges'][number]['closeness']]

/**
 * Returns a relationship map with one community for each number in `sizes`. The first community is called `a`. Its
 * members are `a0`, `a1` …, and `a0` is its core member.
 */
export function sampleMap(sizes: number[], edges: SampleEdge[] = []) {
  const communities = sizes.map((size, index) => {
    const id = String.fromCodePoint(97 + index)
    return { community_id: id, member_ids: Array.from({ length: size }, (_, n) => id + n), core_role_ids: [`${id}0`] }
  })
  const roles = communities.flatMap(({ community_id, member_ids }) =>
    member_ids.map((role_id) => ({
      role_id,
      name: role_id.toUpperCase(),
      gender: 'female',
      appearance: null,
      community_id,
      connection_ids: edges.flatMap(([a, b]) => (a === role_id ? b : b === role_id ? a : [])),
    })),
  )
  return {
    roles,
    communities,
    edges: edges.map(([role_id_a, role_id_b, closeness]) => ({ role_id_a, role_id_b, closeness })),
  } satisfies RelationshipMap
}
