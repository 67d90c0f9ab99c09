/** Where things can be done in a scene, read from the same map files that the client draws. */
import { readFileSync, statSync } from 'node:fs'
import { isRecord } from './request-fields'

export interface Spot {
  kind: 'pose' | 'target' | 'transition' | 'spawn' | 'point' | 'machine' // machine: an object with a "running" state
  name: string // empty for a spawn and a point
  x: number
  y: number
  capabilities: string[] // what a pose can be used for
  direction: string | null
  approach: string | null // the target where one stands before taking the pose
  runs: string[] // the objects that move while somebody is in the pose
}

const MAPS = new URL('../../public/assets/maps/', import.meta.url)
export const mapFile = (map: string, name: string) => new URL(`${map}/${name}`, MAPS)

const FRESH = 1000 // ms between two checks whether a map's file has changed
const read = new Map<string, { writtenAt: number; seenAt: number; spots: Spot[] }>()

/** Returns a map's spots, or none until its files exist. Reads them again when `interactions.json` has changed. */
export function spotsOf(map: string): Spot[] {
  const [known, seenAt] = [read.get(map), performance.now()]
  if (known && Math.abs(seenAt - known.seenAt) < FRESH) return known.spots
  const writtenAt = statSync(mapFile(map, 'interactions.json'), { throwIfNoEntry: false })?.mtimeMs
  if (writtenAt === undefined) return []
  const spots = known?.writtenAt === writtenAt ? known.spots : readSpots(map)
  if (spots) read.set(map, { writtenAt, seenAt, spots })
  return spots ?? known?.spots ?? []
}

/** Null if one of the map's files is missing or invalid. */
function readSpots(map: string): Spot[] | null {
  const [points, objects] = [listIn(map, 'interactions.json'), listIn(map, 'objects.json')]
  if (!points || !objects) return null
  const machines = objects.filter(({ animationStates: states }) => isRecord(states) && 'running' in states)
  return [...points, ...machines.map((object) => ({ ...object, class: 'machine' }))].flatMap(toSpot)
}

function listIn(map: string, file: string): Record<string, unknown>[] | null {
  try {
    const list: unknown = JSON.parse(readFileSync(mapFile(map, file), 'utf8'))
    return Array.isArray(list) ? list.filter(isRecord) : null
  } catch {
    return null
  }
}

const KINDS: Spot['kind'][] = ['pose', 'target', 'transition', 'spawn', 'machine']
const texts = (list: unknown) => (Array.isArray(list) ? list.filter((text) => typeof text === 'string') : [])

function toSpot(point: Record<string, unknown>): Spot[] {
  const { name = '', x, y, capabilities, direction, approach, anim, pool } = point
  const kind = KINDS.find((known) => known === point.class)
  if (!kind || typeof name !== 'string' || typeof x !== 'number' || typeof y !== 'number') return []
  return [
    {
      kind,
      name,
      x,
      y,
      capabilities: [...texts(capabilities), ...(pool ? ['pool'] : [])],
      direction: typeof direction === 'string' ? direction : null,
      approach: typeof approach === 'string' ? approach : null,
      runs: texts(isRecord(anim) && Object.values(anim)),
    },
  ]
}
