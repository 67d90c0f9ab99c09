/** Where things can be done in a scene, read from the same map files that the client draws. */
import { readFileSync, statSync } from 'node:fs'
import type { BeatAnchor } from '@/game/core/playback/records'
import { isRecord } from '../fields'

export interface Spot {
  anchor: BeatAnchor
  capabilities: string[]
  x: number
  y: number
  direction: string | null
}

const MAPS = new URL('../../public/assets/maps/', import.meta.url)
const read = new Map<string, { writtenAt: number; spots: Spot[] }>()

/** Empty while the map isn't drawn yet; a map drawn anew is read anew. */
export function spotsOf(map: string): Spot[] {
  const file = new URL(`${map}/interactions.json`, MAPS)
  const writtenAt = statSync(file, { throwIfNoEntry: false })?.mtimeMs
  if (writtenAt === undefined) return []
  const known = read.get(map)
  if (known?.writtenAt === writtenAt) return known.spots
  const spots = parse(readFileSync(file, 'utf8'))
  read.set(map, { writtenAt, spots })
  return spots
}

function parse(text: string): Spot[] {
  let points: unknown
  try {
    points = JSON.parse(text)
  } catch {
    return [] // being written just now
  }
  if (!Array.isArray(points)) return []
  return points.filter(isRecord).flatMap((point): Spot[] => {
    const { class: kind, name: id, x, y, capabilities, direction } = point
    if (typeof id !== 'string' || typeof x !== 'number' || typeof y !== 'number') return []
    if (kind !== 'pose' && kind !== 'target') return []
    return [
      {
        anchor: { kind, id },
        capabilities: Array.isArray(capabilities) ? capabilities.filter((can) => typeof can === 'string') : [],
        x,
        y,
        direction: typeof direction === 'string' ? direction : null,
      },
    ]
  })
}
