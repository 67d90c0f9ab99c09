/**
 * Doors to other scenes, which open when somebody leaves or arrives. The client opens a door for everybody who crosses
 * the line between its two sides. This line goes on to the left and right until something blocks it. So it runs close
 * to the exit, between two posts that block it: people who only walk past the house don't cross it.
 */
import type { InteractionPoint, MapRect } from '@/game/scene/map/map-data'
import { exitOf, type Standing } from './things'

/** The suffix of the point behind a door. It lies inside the house, where nobody in this scene can walk. */
export const INDOORS = '_indoors'

const BEFORE = 3 // px from the exit to the line
const SIDE = 18 // px from the line to the point on each side
const POST = { aside: 44, width: 8, height: 12 } // far enough apart that arriving people can spread out

const houseDoorsIn = (standing: Standing[]) =>
  standing.flatMap(({ piece, x, y, name }) => {
    const exit = piece.states?.opening && exitOf(piece)
    return exit ? [{ name, exit: exit.exactName, x: x + exit.x, foot: y, line: y - exit.up + BEFORE }] : []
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
