/** Puts a composed place together the way the game does, to look at it. */
import type { MapPose } from '@/game/scene/map/map-data'
import { pointInShape } from '@/game/scene/map/collision-shapes'
import { CAST, type Resident } from '../residents/cast'
import { Canvas } from '../tools/canvas'
import { ramps } from '../tools/palette'
import { paint, type Composed } from './compose'
import type { Facing } from './place'
import { resident } from './resident'

/** Somebody with their feet at x, y. */
export interface Person {
  who: Resident
  x: number
  y: number
  does?: string
  face?: Facing
  frame?: number
}

/** frames: which state to show of the pieces named. */
export function show(place: Composed, people: Person[] = [], frames: Record<string, number> = {}): Canvas {
  const c = new Canvas(place.background.w, place.background.h)
  c.draw(place.background, 0, 0)
  const things = [
    ...place.things
      .filter(({ piece, object }) => isShown(object) || (piece && frames[piece.name]))
      .map(({ piece, object }) => ({
        foot: object.y + (object.delta ?? 0),
        put: () => {
          const frame = piece && frames[piece.name]
          const picture = frame ? paint(piece, frame) : place.pictures.get(object.file)!
          c.draw(picture, object.x, object.y - picture.h)
        },
      })),
    ...people.map((p) => ({
      foot: p.y,
      put: () => {
        if (!['sit', 'sit2', 'sleep'].includes(p.does ?? ''))
          for (let i = -11; i <= 11; i++)
            for (let j = -4; j <= 2; j++) if ((i * i) / 121 + (j * j) / 12 <= 1) c.shift(p.x + i, p.y + j, 1, 1, -1)
        c.draw(resident(CAST[p.who], p.does, p.face, p.frame), p.x - 16, p.y - 63)
      },
    })),
  ].sort((a, b) => a.foot - b.foot)
  for (const t of things) t.put()
  if (place.data.layers.foreground) c.draw(place.foreground, 0, 0)
  return c
}

/** What is there on an ordinary day: two share the bed, everything is bought, nobody needs the ladder. */
const isShown = (object: Composed['data']['objects'][0]): boolean =>
  !object.hidden_when_idle &&
  (object.fitout_stage ?? 'finished') === 'finished' &&
  object.requires_bed_capacity !== 1 &&
  object.class !== 'sleep_overlay' &&
  !object.name?.includes('_sleep_') &&
  object.farm_pen_built !== false

const cast = Object.keys(CAST).filter((name): name is Resident => name in CAST)

/** Somebody at every so-manieth pose, doing what it is for. */
export function crowd(poses: MapPose[], every = 1): Person[] {
  return poses
    .filter((_, i) => i % every === 0)
    .map(({ x, y, direction = 'down', capabilities = [], approach }, i) => {
      const seated = approach && (direction === 'left' || direction === 'right') ? 'sit' : 'idle'
      const does = capabilities.includes('sleep')
        ? 'sleep'
        : capabilities.includes('read') && !approach
          ? 'read'
          : seated
      return { who: cast[(i * 7 + 3) % cast.length]!, x, y, does, face: direction, frame: i }
    })
}

/** The picture with blocked ground in red, poses in yellow, ways out in green and all other points in white. */
export function plan(picture: Canvas, { data }: Composed): Canvas {
  const c = new Canvas(picture.w, picture.h)
  c.draw(picture, 0, 0)
  c.rect(0, 0, c.w, c.h, (x, y) =>
    (x + y) % 4 === 0 && data.collisions.some((shape) => pointInShape(shape, x, y)) ? ramps.red(3) : 0,
  )
  for (const point of data.interactions) {
    if (point.class === 'room' || point.class === 'field_area') {
      const edge = point.class === 'room' ? ramps.blue(4) : ramps.purple(5)
      for (const [x, y, w, h] of [
        [point.x, point.y, point.width, 1],
        [point.x, point.y + point.height - 1, point.width, 1],
        [point.x, point.y, 1, point.height],
        [point.x + point.width - 1, point.y, 1, point.height],
      ] as const)
        c.rect(x, y, w, h, edge)
      continue
    }
    const colour = { pose: ramps.yellow(4), transition: ramps.green(5), spawn: ramps.pink(4) }[point.class as string]
    const [x, y] = [Math.round(point.x), Math.round(point.y)]
    c.round(x - 3, y - 3, 7, 7, 2, ramps.black(0))
    c.rect(x - 1, y - 1, 3, 3, colour ?? ramps.white(5))
  }
  return c
}
