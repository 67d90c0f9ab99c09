/*
 * Turns the relationship map into a drawing and a short text for one resident's own community. The
 * community is found through the resident, laid out without the others, and the resulting nodes
 * feed the ring, the faces, the edges and the names alike.
 */
import type { RelationshipMap } from '@/app/api/relationship-map'
import { translate } from '@/app/messages/catalogue'
import { layoutCommunityCircles, layoutEdges } from '@/game/shared/relations/layout'

const NAMED = 3 // how many other members are named; the rest are only counted
const ROOM_FOR_A_FACE = 0.11 // as a share of the drawing's width

function circleMeta(others: string[]): string {
  if (!others.length) return translate('recap.circle_meta_alone')
  const names = others.slice(0, NAMED).join(translate('recap.circle_name_join'))
  return others.length > NAMED
    ? translate('recap.circle_meta_more', { names, n: others.length - NAMED })
    : translate('recap.circle_meta', { names })
}

export function myCircle(map: RelationshipMap, viewerRoleId: string | null) {
  const viewer = map.roles.find(({ role_id }) => role_id === viewerRoleId)
  const community = viewer && map.communities.find(({ community_id }) => community_id === viewer.community_id)
  // Covers a resident missing from the map as well as one whose community isn't listed.
  if (!community) return null
  const roles = map.roles.filter(({ role_id }) => community.member_ids.includes(role_id))
  const { communities, nodes } = layoutCommunityCircles({ roles, communities: [community] }, community.community_id)
  const { centerX = 0, centerY = 0, radius = 0, spacing = 0 } = communities[0] ?? {}
  // The extra quarter leaves a margin round the ring: radius 220 gives a frame 550 wide.
  const reach = 1.25 * radius
  const others = nodes.filter(({ role_id }) => role_id !== viewerRoleId).map(({ name }) => name)
  // Faces appear only if neighbours are far enough apart, at least 60.5 in a frame of 550. Their
  // places are percentages of that frame: the centre is at 50%, the ring's right edge at 90%.
  return {
    nodes,
    ring: { cx: centerX, cy: centerY, r: radius },
    faces: (spacing >= ROOM_FOR_A_FACE * 2 * reach ? nodes : []).map((node) => ({
      ...node,
      at: { left: `${50 + (50 * (node.x - centerX)) / reach}%`, top: `${50 + (50 * (node.y - centerY)) / reach}%` },
    })),
    edges: layoutEdges(map.edges, nodes),
    viewBox: [centerX - reach, centerY - reach, 2 * reach, 2 * reach].join(' '),
    isAlone: !others.length,
    title: others.length ? translate('recap.circle_title', { n: nodes.length }) : translate('recap.circle_alone_title'),
    meta: circleMeta(others),
  }
}
