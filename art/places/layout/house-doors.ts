/**
 * Doors that lead to another scene and open for whoever goes through. The scene opens a door when somebody crosses the
 * line between its two sides anywhere within sight of it; so that line runs just before the way out, and ends at a
 * post on either hand.
 */
import type { InteractionPoint, MapRect } from '@/game/scene/map/map-data'
import { exitOf, type Standing } from './things'

/** The name of a door's far side ends like this. It lies in the house, where nobody of this scene walks. */
export const INDOORS = '_indoors'

const BEFORE = 3 // px from the way out to the line
const SIDE = 18 // px from the line to either side
const POST = { aside: 44, width: 8, height: 12 } // far enough apart for arrivals to spread between them

const houseDoorsIn = (standing: Standing[]) =>
  standing.flatMap(({ piece, x, y, name }) => {
    const exit = piece.states?.opening && exitOf(piece)
    return exit ? [{ name, exit: exit.as, x: x + exit.x, foot: y, line: y - exit.up + BEFORE }] : []
  })

export const houseDoorwaysOf = (standing: Standing[]): InteractionPoint[] =>
  houseDoorsIn(standing).flatMap(({ name, exit, x, line }): InteractionPoint[] => {
    const [outside, inside] = [`${exit}_doorstep`, `${exit}${INDOORS}`]
    return [
      { class: 'doorway', name: outside, x, y: line + SIDE, pair: inside, animated_obj: name },
      { class: 'doorway', name: inside, x, y: line - SIDE, pair: outside, animated_obj: name },
    ]
  })

export const doorPostsOf = (standing: Standing[]): MapRect[] =>
  houseDoorsIn(standing).flatMap(({ x, foot }) =>
    [x - POST.aside - POST.width, x + POST.aside].map((left) => ({
      x: left,
      y: foot,
      width: POST.width,
      height: POST.height,
    })),
  )
