/** Turns the spots of pieces into the poses and exits of a place. */
import { distanceToShape } from '@/game/scene/map/collision-shapes'
import type { InteractionPoint, MapPoint, MapPose } from '@/game/scene/map/map-data'
import type { Capability, Spot } from '../place'
import { footprintOf } from './blocked'
import { counter, kindOf, type Namer } from './names'
import { exitOf, type Standing } from './things'

const BY_DEFAULT: Record<Spot['does'], Capability[]> = { sit: ['rest'], sleep: ['sleep', 'rest'], use: [], exit: [] }
const TABLE_REACH = 34 // px from a seat to the table it belongs to

export const exitsOf = (standing: Standing[]): InteractionPoint[] =>
  standing.flatMap(({ piece, x, y }): InteractionPoint[] => {
    const exit = exitOf(piece)
    return exit?.exactName ? [{ class: 'transition', name: exit.exactName, x: x + exit.x, y: y - exit.up }] : []
  })

export function posesOf(standing: Standing[], fullName: Namer): MapPose[] {
  const count = counter()
  const tables = standing.filter(({ piece }) => piece.table)
  return standing.flatMap((owner) => {
    const { piece, given } = owner
    const spots = (piece.spots ?? []).filter((spot) => spot.does !== 'exit')
    const nameOf = (spot: Spot) =>
      spot.exactName ?? (given && spots.length === 1 ? given : count(given ?? spot.baseName ?? kindOf(piece)))
    return spots.map((spot): MapPose => {
      const point = { x: owner.x + spot.x, y: owner.y - spot.up }
      const capabilities = spot.can ?? BY_DEFAULT[spot.does]
      const table = capabilities.includes('eat') ? nearest(tables, point) : undefined
      return {
        class: 'pose',
        name: fullName(nameOf(spot), point.x, point.y),
        ...point,
        direction: spot.face,
        capabilities,
        ...(spot.does === 'sit' && { sit_variant: spot.lounging ? 'sit2' : 'sit' }),
        ...(table && { group: fullName(table.name, table.x, table.y - 1), group_kind: 'table' }),
        ...objectsOf(spot, owner, fullName),
        ...spot.pose,
      }
    })
  })
}

/** Returns the names of the objects that move while the spot is used, and of the blanket that covers a sleeper. */
function objectsOf({ anim, blanket }: Spot, { name, x, y }: Standing, fullName: Namer): Partial<MapPose> {
  const part = (own: string) => fullName(own ? `${name}_${own}` : name, x, y - 1)
  return {
    ...(anim && { anim: Object.fromEntries(Object.entries(anim).map(([role, own]) => [role, part(own)])) }),
    ...(blanket === 'whole'
      ? { sleep_overlay: part('blanket') }
      : blanket && { swap: part('blanket'), swap_slot: blanket }),
  }
}

function nearest(tables: Standing[], { x, y }: MapPoint): Standing | undefined {
  const far = (table: Standing) => distanceToShape(footprintOf(table)!, x, y)
  return tables.filter((table) => far(table) < TABLE_REACH).sort((a, b) => far(a) - far(b))[0]
}
