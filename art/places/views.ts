/** Snapshots of the city: the photos and postcards that the local city's residents send. The client ships none. */
import type { Family, Picture } from '../family'
import type { Canvas } from '../tools/canvas'
import { compose } from './compose'
import { crowd } from './crowd'
import { PLACES } from './places'
import { show, type Person } from './show'
import { VIEW_EDGE, VIEWED_MAPS, viewFile, VIEWS_A_MAP } from './view-files'

const STEP = 16
const WORTH_OF_A_PERSON = 400 // a person counts as much as this many colour changes between pixels
const GROUND_A_PERSON = 22_000 // one person for this many square pixels

interface Window {
  x: number
  y: number
}

/** Snapshots framed by hand: `worthOf` prefers detail, so it would avoid the calm sea, and choose a flat's bathroom. */
const FRAMED: Record<string, Window[]> = {
  beach: [
    { x: 14, y: 4 },
    { x: 576, y: 60 },
  ],
  unit_one_bedroom: [
    { x: 612, y: 40 },
    { x: 56, y: 316 },
  ],
}

/** Scores a snapshot: detail and whole people add to it, unpainted ground and people cut by its edge lower it. */
function worthOf(picture: Canvas, people: Person[], { x, y }: Window): number {
  let worth = 0
  for (let row = y; row < y + VIEW_EDGE; row += 2)
    for (let column = x; column < x + VIEW_EDGE; column += 2) {
      const colour = picture.get(column, row)
      worth += colour ? Number(colour !== picture.get(column + 1, row + 1)) : -4
    }
  const within = (person: Person, margin: number) =>
    Math.abs(person.x - x - VIEW_EDGE / 2) < VIEW_EDGE / 2 + margin * 14 &&
    Math.abs(person.y - 26 - y - VIEW_EDGE / 2) < VIEW_EDGE / 2 + margin * 26
  const whole = people.filter((person) => within(person, -1)).length
  const cut = people.filter((person) => within(person, 1)).length - whole
  return worth + (Math.min(whole, 2) - cut) * WORTH_OF_A_PERSON
}

const overlap = (a: Window, b: Window) => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y)) < VIEW_EDGE * 0.9

function bestWindows(picture: Canvas, people: Person[]): Window[] {
  const windows: (Window & { worth: number })[] = []
  for (let y = 0; y + VIEW_EDGE <= picture.h; y += STEP)
    for (let x = 0; x + VIEW_EDGE <= picture.w; x += STEP)
      windows.push({ x, y, worth: worthOf(picture, people, { x, y }) })
  const best: Window[] = []
  for (const window of windows.sort((a, b) => b.worth - a.worth))
    if (best.length < VIEWS_A_MAP && !best.some((taken) => overlap(taken, window))) best.push(window)
  return best
}

function viewsOf(map: string): Picture {
  const files = Array.from({ length: VIEWS_A_MAP }, (_, index) => viewFile(map, index))
  return {
    files,
    code: [`art/places/places/${map.replaceAll('_', '-')}.ts`],
    draw() {
      const place = compose(PLACES[map]!)
      const poses = place.data.interactions.filter((point) => point.class === 'pose')
      const people = crowd(poses, Math.round((place.width * place.height) / GROUND_A_PERSON))
      const picture = show(place) // people only help to choose the windows: the photos show none
      const cut = ({ x, y }: Window) => picture.scaled(1, x, y, VIEW_EDGE, VIEW_EDGE).png()
      const windows = FRAMED[map] ?? bestWindows(show(place, people), people)
      return Object.fromEntries(windows.map((window, index) => [files[index], cut(window)]))
    },
  }
}

export const views: Family = {
  name: 'views',
  separateFolders: ['art/places/places'],
  pictures: () => VIEWED_MAPS.map(viewsOf),
}
