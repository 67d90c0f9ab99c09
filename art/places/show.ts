// Puts a composed place together the way the game does, to look at it.
import { CAST, type Resident } from '../residents/cast'
import { Canvas } from '../tools/canvas'
import type { Composed } from './compose'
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

/** frames: which state to show of the objects named. */
export function show(place: Composed, people: Person[] = [], frames: Record<string, number> = {}): Canvas {
  const c = new Canvas(place.background.w, place.background.h)
  c.draw(place.background, 0, 0)
  const things = [
    ...place.objects.map((o) => ({
      foot: o.foot,
      put: () => {
        const all = place.pictures.get(o.picture)!
        const one = new Canvas(all.w / o.frames, all.h)
        one.draw(all, -one.w * (frames[o.name] ?? 0), 0)
        c.draw(one, o.x, o.y - one.h)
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
  c.draw(place.foreground, 0, 0)
  return c
}
