/** Draws a composed place with people in it, as the game would show it. */
import type { MapObject, MapPose } from '@/game/scene/map/map-data'
import { CAST, type Resident } from '../residents/cast'
import { Canvas } from '../tools/canvas'
import { paint, type Composed } from './compose'
import type { Facing } from './place'
import { resident } from './resident'

/** Somebody with their feet at x, y. */
export interface Person {
  who: Resident
  x: number
  y: number
  delta?: number
  does?: string
  face?: Facing
  frame?: number
  pose?: MapPose
}

/** `frames` tells which frame of a piece to draw, by the piece's name. */
export function show(
  place: Composed,
  people: Person[] = [],
  frames: Record<string, number> = {},
  stage: MapObject['fitout_stage'] = 'finished',
): Canvas {
  const c = new Canvas(place.width, place.height)
  c.draw(place.background, 0, 0)
  const taken = people.flatMap(({ pose }) => pose ?? [])
  const things = place.things.flatMap(({ piece, front, object }) => {
    const frame = piece && !front && frames[piece.name]
    if (!isShown(object, taken, stage) || (object.hidden_when_idle && !frame)) return []
    const picture = frame ? paint(piece, frame) : place.pictures.get(object.file)!
    return { depth: object.y + (object.delta ?? 0), put: () => c.draw(picture, object.x, object.y - picture.h) }
  })
  const figures = people.map((person) => ({ depth: person.y + (person.delta ?? 0), put: () => drawPerson(c, person) }))
  for (const { put } of [...things, ...figures].sort((a, b) => a.depth - b.depth)) put()
  if (place.data.layers.foreground) c.draw(place.foreground, 0, 0)
  return c
}

function drawPerson(c: Canvas, { who, x, y, does, face, frame }: Person): void {
  c.draw(resident(CAST[who], does, face, frame), x - 16, y - 64)
}

/** Whether an object is shown at this stage. Assumes a double bed, and farm pens that are built and filled. */
function isShown(object: MapObject, taken: MapPose[], stage: MapObject['fitout_stage']): boolean {
  if ((object.fitout_stage ?? stage) !== stage || (object.requires_appliance && stage !== 'finished')) return false
  if (object.requires_bed_capacity === 1 || object.farm_pen_built === false || object.farm_pen_filled === false)
    return false
  if (object.seat_pose) return taken.some(({ name }) => name === object.seat_pose)
  if (object.class === 'sleep_overlay') return taken.some(({ sleep_overlay }) => sleep_overlay === object.name)
  if (object.class !== 'swappable') return true
  const blanket = object.name?.replace(/_sleep_\w+$/, '')
  const sides = taken.filter(({ swap }) => swap === blanket).map(({ swap_slot }) => swap_slot)
  return object.name === (sides.length ? `${blanket}_sleep_${sides.length > 1 ? 'both' : sides[0]}` : blanket)
}
