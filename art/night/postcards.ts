/** Views for the list of cities, one below the other in one file. */
import { drawing, type Family } from '../family'
import { compose } from '../places/compose'
import { crowd } from '../places/crowd'
import type { Place } from '../places/place'
import { commercialStreet } from '../places/places/commercial-street'
import { courtyard } from '../places/places/courtyard'
import { garden } from '../places/places/garden'
import { residentialStreet } from '../places/places/residential-street'
import { show } from '../places/show'
import { CAST, type Resident } from '../residents/cast'
import { Canvas } from '../tools/canvas'
import { reduceColours } from '../tools/reduce'

const [WIDTH, HEIGHT] = [720, 144]
const ALWAYS_SEEN = 272 // pixels in the middle of the width: a narrow phone cuts off the rest

const NAMES = Object.keys(CAST).filter((name): name is Resident => name in CAST)

type View = [place: Place, middle: number, top: number]

const VIEWS: View[] = [
  [commercialStreet, 400, 180],
  [courtyard, 670, 440],
  [garden, 480, 232],
  [residentialStreet, 800, 206],
  [commercialStreet, 590, 490],
]

/** Shows only residents who are whole in the picture, even on a narrow phone. */
function postcard([place, middle, top]: View, row: number): Canvas {
  const composed = compose(place)
  const poses = composed.data.interactions
    .filter((point) => point.class === 'pose')
    .filter(({ x, y }) => Math.abs(x - middle) + 16 <= ALWAYS_SEEN / 2 && y - 56 >= top && y <= top + HEIGHT)
  const people = crowd(poses, 5).map((person, i) => ({ ...person, who: NAMES[(row * 5 + i) % NAMES.length]! }))
  return show(composed, people).scaled(1, middle - WIDTH / 2, top, WIDTH, HEIGHT)
}

function allPostcards(): Canvas {
  const c = new Canvas(WIDTH, HEIGHT * VIEWS.length)
  VIEWS.forEach((view, row) => c.draw(postcard(view, row), 0, row * HEIGHT))
  return reduceColours(c)
}

export const postcards: Family = {
  name: 'postcards',
  pictures: () => [drawing('public/assets/ui/postcards.png', allPostcards)],
}
