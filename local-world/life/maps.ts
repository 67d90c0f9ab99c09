/** Where things can be done in a scene, read from the same map files that the client draws. */
import { readFileSync, statSync } from 'node:fs'
import { isRecord } from '../fields'

export interface Spot {
  kind: 'pose' | 'target' | 'transition' | 'spawn'
  name: string // a spawn has none
  x: number
  y: number
  capabilities: string[] // of a pose
  direction: string | null
  approach: string | null // the target from which a pose is taken
}

const MAPS = new URL('../../public/assets/maps/', import.meta.url)
export const mapFile = (map: string, name: string) => new URL(`${map}/${name}`, MAPS)

const read = new Map<string, { writtenAt: number; spots: Spot[] }>()

/** Empty while the map isn't drawn yet; a map drawn anew is read anew. */
export function spotsOf(map: string): Spot[] {
  const file = mapFile(map, 'interactions.json')
  const writtenAt = statSync(file, { throwIfNoEntry: false })?.mtimeMs
  if (writtenAt === undefined) return []
  const known = read.get(map)
  if (known?.writtenAt === writtenAt) return known.spots
  const spots = parseSpots(readFileSync(file, 'utf8'))
  read.set(map, { writtenAt, spots })
  return spots
}

function parseSpots(text: string): Spot[] {
  let points: unknown
  try {
    points = JSON.parse(text)
  } catch {
    return [] // being written just now
  }
  if (!Array.isArray(points)) return []
  return points.filter(isRecord).flatMap((point): Spot[] => {
    const { class: kind, name = '', x, y, capabilities, direction, approach } = point
    if (typeof name !== 'string' || typeof x !== 'number' || typeof y !== 'number') return []
    if (kind !== 'pose' && kind !== 'target' && kind !== 'transition' && kind !== 'spawn') return []
    return [
      {
        kind,
        name,
        x,
        y,
        capabilities: Array.isArray(capabilities) ? capabilities.filter((can) => typeof can === 'string') : [],
        direction: typeof direction === 'string' ? direction : null,
        approach: typeof approach === 'string' ? approach : null,
      },
    ]
  })
}
