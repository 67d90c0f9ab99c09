/** Decides which names and faces fit on the map of relationships, and where the names go. */
import { type LaidOutRole, type RelationshipLayout, relationshipMapCanvasSize } from '@/game/shared/relations/layout'

const relationshipMapLabelFontSize = 12
const relationshipMapLabelGap = 14 // from a dot's lower edge to the baseline of its name
export const FACE_PX = 28
const COMMUNITY_LABEL_GAP = 10

interface Label {
  id: string
  text: string
  x: number // the text's middle
  y: number // the text's baseline
}

type Box = { x: number; y: number; width: number; height: number } // x, y: the middle

export interface Emphasis {
  selectedId: string | null
  focusedId: string | null
  connectedIds: ReadonlySet<string>
}

/** Returns the scale of the names. Zooming in enlarges names less than the map. They are never smaller than 12 px. */
export const labelScaleOf = (viewportWidth: number, unitsPerPixel: number): number =>
  Math.max(Math.sqrt(viewportWidth / relationshipMapCanvasSize.width), unitsPerPixel)

/** A text's width, in Chinese characters. A Latin letter is little more than half as wide. */
const lengthOf = (text: string): number =>
  Math.max(
    1,
    [...text].reduce((length, sign) => length + (sign < '\u2e80' ? 0.55 : 1), 0),
  )

const overlap = (a: Box, b: Box): boolean =>
  Math.abs(a.x - b.x) < (a.width + b.width) / 2 && Math.abs(a.y - b.y) < (a.height + b.height) / 2

/** Each label takes the first of its places that is still free, or is left out. */
function placeLabels(candidates: readonly Label[][], scale: number, obstacles: readonly Box[] = []): Label[] {
  const height = relationshipMapLabelFontSize * scale
  const boxOf = ({ text, x, y }: Label): Box => ({ x, y: y - height / 2, width: lengthOf(text) * height, height })
  const taken = [...obstacles]
  return candidates.flatMap((places) => {
    const label = places.find((place) => !taken.some((box) => overlap(box, boxOf(place))))
    if (label) taken.push(boxOf(label))
    return label ?? []
  })
}

/** The chosen resident, their connections and the members of the open circle, the most important first. */
export function nodesInFocus(nodes: readonly LaidOutRole[], { selectedId, focusedId, connectedIds }: Emphasis) {
  const rankOf = ({ role_id, isCore }: LaidOutRole) =>
    role_id === selectedId ? 0 : connectedIds.has(role_id) ? 1 : isCore ? 2 : 3
  return nodes
    .filter(
      ({ role_id, community_id }) =>
        role_id === selectedId || (focusedId !== null && (community_id === focusedId || connectedIds.has(role_id))),
    )
    .sort((a, b) => rankOf(a) - rankOf(b) || a.role_id.localeCompare(b.role_id))
}

/** The residents who are shown by their face instead of a dot, because their circle has room for faces. */
export function nodesWithFaces(inFocus: readonly LaidOutRole[], layout: RelationshipLayout, unitsPerPixel: number) {
  const roomy = layout.communities.filter(({ spacing }) => spacing >= FACE_PX * unitsPerPixel)
  return inFocus.filter((node) => roomy.some(({ community_id }) => community_id === node.community_id))
}

/** Places the names: below the dot or face, or above a face if there is no room below. */
export function nodeLabels(
  inFocus: readonly LaidOutRole[],
  scale: number,
  faces: readonly LaidOutRole[],
  faceSize: number,
) {
  const candidates = inFocus.map((node) => {
    const at = (offset: number): Label => ({ id: node.role_id, text: node.name, x: node.x, y: node.y + offset })
    const gap = relationshipMapLabelGap * scale
    return faces.includes(node) ? [at(faceSize / 2 + gap), at(-faceSize / 2 - gap / 3)] : [at(node.dotRadius + gap)]
  })
  const covered = faces.map(({ x, y }) => ({ x, y, width: faceSize, height: faceSize }))
  return placeLabels(candidates, scale, covered)
}

export const communityLabels = (layout: RelationshipLayout, nameOf: (id: string) => string, scale: number) =>
  placeLabels(
    layout.communities.map(({ community_id: id, centerX, centerY, radius }) => [
      { id, text: nameOf(id), x: centerX, y: centerY - radius - COMMUNITY_LABEL_GAP },
    ]),
    scale,
  )
