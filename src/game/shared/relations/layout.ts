/**
 * Calculates where the relationship map shows the city's communities and their members. The positions are for a canvas
 * of fixed size. The component that draws the map scales this canvas to the available space.
 */
import type { RelationshipMap, RelationshipMapRole } from '@/app/api/relationship-map'

type RelationshipCommunity = RelationshipMap['communities'][number]

export interface LaidOutCommunity extends RelationshipCommunity {
  centerX: number
  centerY: number
  radius: number
  spacing: number // between its two closest members; infinite with fewer than two
  dotRadius: number
}

export interface LaidOutRole extends RelationshipMapRole {
  x: number
  y: number
  isCore: boolean
  dotRadius: number
  hitRadius: number // how far from the centre a tap still counts
  coreRadius: number // of the ring around a core member
}

export interface RelationshipLayout {
  focusedCommunityId: string | null
  communities: LaidOutCommunity[]
  nodes: LaidOutRole[] // community by community, each from its middle outwards
  nodeRadius: number // a dot's usual radius; crowded communities have smaller dots
}

export const relationshipMapCanvasSize = { width: 620, height: 760 } as const

const MARGIN = 60
const SMALLEST_DOT = 1.5
const goldenAngle = Math.PI * (3 - Math.sqrt(5))

type Point = { x: number; y: number }

/** Spreads any number of points evenly over a circle, like the seeds of a sunflower. */
function onSpiral(index: number, count: number, radius: number, centre: Point): Point {
  // The first member sits exactly in the centre. The square root keeps the density even from the
  // middle to the edge, and the last member lands at 76% of the radius, which leaves room for its
  // dot inside the circle.
  const distance = index && radius * 0.76 * Math.sqrt(index / Math.max(1, count - 1))
  const angle = index * goldenAngle - Math.PI / 2
  return { x: centre.x + Math.cos(angle) * distance, y: centre.y + Math.sin(angle) * distance }
}

/**
 * Compares every pair, so the work grows with the square of the member count. Fewer than two
 * points leave Infinity, which `radiiFor` turns into full-size dots.
 */
function spacingOf(points: readonly Point[]): number {
  let smallest = Infinity
  for (const [index, a] of points.entries())
    for (const b of points.slice(index + 1)) smallest = Math.min(smallest, Math.hypot(a.x - b.x, a.y - b.y))
  return smallest
}

/**
 * Half the spacing is as far as two neighbours' tap areas can reach without overlapping. A spacing
 * of 20 with a usual radius of 7 gives a dot of 7, a tap radius of 10 and a ring of 10. With
 * infinite spacing they are 7, 15 and 10. Below a spacing of 3 the smallest dot takes precedence
 * over keeping the areas apart.
 */
function radiiFor(spacing: number, nodeRadius: number) {
  const half = spacing / 2
  const dotRadius = Math.max(SMALLEST_DOT, Math.min(nodeRadius, 0.85 * half))
  const hitRadius = Math.max(dotRadius, Math.min(nodeRadius + 8, half))
  return { dotRadius, hitRadius, coreRadius: Math.min(dotRadius + 3, hitRadius) }
}

function membersOf(community: RelationshipCommunity, roles: ReadonlyMap<string, RelationshipMapRole>) {
  const core = new Set(community.core_role_ids)
  return community.member_ids
    .map((id) => {
      const role = roles.get(id)
      // A missing member stops the whole layout, whereas `layoutEdges` just skips an edge with a
      // missing end.
      if (!role) throw new Error(`关系团体引用了不存在的角色: ${id}`)
      return { ...role, isCore: core.has(id) }
    })
    .sort((a, b) => Number(b.isCore) - Number(a.isCore) || a.role_id.localeCompare(b.role_id))
}

export function layoutCommunityCircles(
  map: Pick<RelationshipMap, 'roles' | 'communities'>,
  focusedCommunityId: string | null = null,
): RelationshipLayout {
  const { width, height } = relationshipMapCanvasSize
  // Gives the grid roughly the canvas's proportions. Five communities need √(5 × 620 / 760) ≈
  // 2.02, so 3 columns and 2 rows. The minimum of 1 keeps the cell size finite for an empty map.
  const columns = Math.max(1, Math.ceil(Math.sqrt((map.communities.length * width) / height)))
  const rows = Math.max(1, Math.ceil(map.communities.length / columns))
  const cell = { width: (width - 2 * MARGIN) / columns, height: (height - 2 * MARGIN) / rows }
  const nodeRadius = map.roles.length > 400 ? 3 : map.roles.length > 150 ? 4.5 : 7
  // Less than half the cell's shorter side, so that neighbouring circles keep a gap. In a cell of
  // 167 × 320 the largest radius is about 73.
  const largest = Math.max(18, 0.44 * Math.min(cell.width, cell.height))
  const smallest = Math.min(14, largest)
  // The leading 1 covers a map without communities and one whose communities are all empty, where
  // the division below would fail.
  const mostMembers = Math.max(1, ...map.communities.map(({ member_ids }) => member_ids.length))
  const roles = new Map(map.roles.map((role) => [role.role_id, role]))

  const circles = map.communities.map((community, index) => {
    const x = MARGIN + cell.width * ((index % columns) + 0.5)
    const y = MARGIN + cell.height * (Math.floor(index / columns) + 0.5)
    // The part above the smallest radius grows with the square root of the size. If the largest
    // community has 16 members and radius 73, one with 4 gets 14 + 59 × 0.5 ≈ 44.
    const radius = smallest + (largest - smallest) * Math.sqrt(community.member_ids.length / mostMembers)
    // The sorted place is also the place on the spiral, so core members come to lie in the middle
    // and the rest follow by id.
    const members = membersOf(community, roles).map((member, place, all) => ({
      ...member,
      ...onSpiral(place, all.length, radius, { x, y }),
    }))
    // Dot sizes depend on the finished positions, so they are added in a second pass and are the
    // same for a whole community.
    const spacing = spacingOf(members)
    const radii = radiiFor(spacing, nodeRadius)
    return {
      community: { ...community, centerX: x, centerY: y, radius, spacing, dotRadius: radii.dotRadius },
      nodes: members.map((member) => ({ ...member, ...radii })),
    }
  })

  // An id that isn't on this map becomes null, so callers never get a focus without a circle.
  const isKnown = map.communities.some(({ community_id }) => community_id === focusedCommunityId)
  return {
    focusedCommunityId: isKnown ? focusedCommunityId : null,
    communities: circles.map(({ community }) => community),
    nodes: circles.flatMap(({ nodes }) => nodes),
    nodeRadius,
  }
}

export interface LaidOutEdge {
  key: string
  a: LaidOutRole
  b: LaidOutRole
  closeness: RelationshipMap['edges'][number]['closeness']
}

/**
 * Needs the nodes from `layoutCommunityCircles`. The key keeps the order of the two ids, so `a|b`
 * and `b|a` are different edges.
 */
export function layoutEdges(edges: RelationshipMap['edges'], nodes: readonly LaidOutRole[]): LaidOutEdge[] {
  const byId = new Map(nodes.map((node) => [node.role_id, node]))
  return edges.flatMap(({ role_id_a, role_id_b, closeness }) => {
    const [a, b] = [byId.get(role_id_a), byId.get(role_id_b)]
    return a && b ? { key: `${role_id_a}|${role_id_b}`, a, b, closeness } : []
  })
}
