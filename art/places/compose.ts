/** Paints a place: its background, its foreground and the pictures of everything that stands in it. */
import { Canvas, type Material } from '../tools/canvas'
import { layOut, type Layout } from './layout'
import { fileOf } from './layout/names'
import { RIM } from './layout/sheet'
import { framesOf, type Painting } from './layout/things'
import { castShadow, daylight } from './paint/light'
import { paintLights, shines } from './paint/night'
import { drawRooms } from './paint/rooms'
import type { Piece, Place, Placed, Room } from './place'

export interface Composed extends Layout {
  background: Canvas
  foreground: Canvas
  pictures: Map<string, Canvas> // by file name
}

export function compose(place: Place): Composed {
  const layout = layOut(place)
  const pieces = layout.standing.map(({ piece, x, y }): Placed => [piece, x, y])
  const furnished = paintGround(place, pieces)
  const shell = place.shell && shellOf(place, place.shell)
  const bare = shell && paintGround(shell, shell.pieces).background
  const paintings: Partial<Record<Painting, Canvas>> = {
    ...furnished,
    ...(layout.nights.length && { night: nightOver(furnished.background, place, pieces) }),
    ...(shell && bare && { shellNight: nightOver(bare, shell, shell.pieces) }),
  }
  const pictures = new Map<string, Canvas>()
  for (const { piece, front, cut, object } of [...layout.things, ...layout.nights]) {
    if (cut) {
      const [x, y, w, h] = cut.box
      pictures.set(object.file, paintings[cut.from]!.scaled(1, x, y, w, h))
    }
    if (!piece) continue
    for (const frame of front ? [0] : [0, ...framesOf(piece)])
      keep(pictures, fileOf(piece, frame, front), paint(piece, frame, front ? piece.front : piece.draw))
  }
  return {
    ...layout,
    background: bare ?? furnished.background,
    foreground: furnished.foreground,
    pictures,
  }
}

export function composeLights(place: Place, { standing }: Layout): Canvas {
  const shining = standing.filter(({ piece }) => shines(piece))
  return paintLights(
    place,
    shining.map(({ piece, x, y }) => ({ piece, x, y, picture: paint(piece) })),
  )
}

/** Puts the pictures of all objects on one sheet. The rim round each repeats its edge pixels. */
export function composeSheet({ data, pictures }: Pick<Composed, 'data' | 'pictures'>): Canvas {
  const boxes = Object.entries(data.layers.objects)
  const sheet = new Canvas(
    Math.max(...boxes.map(([, [x, , w]]) => x + w + RIM)),
    Math.max(...boxes.map(([, [, y, , h]]) => y + h + RIM)),
  )
  const within = (value: number, length: number) => Math.min(length - 1, Math.max(0, value))
  for (const [file, [x, y, w, h]] of boxes) {
    const picture = pictures.get(file)!
    sheet.rect(x - RIM, y - RIM, w + 2 * RIM, h + 2 * RIM, (i, j) => picture.get(within(i - x, w), within(j - y, h)))
  }
  return sheet
}

/** Pieces with the same name share one picture file, so they have to look the same. */
function keep(pictures: Map<string, Canvas>, file: string, picture: Canvas): void {
  const old = pictures.get(file)
  if (old && !(old.w === picture.w && old.data.every((colour, i) => colour === picture.data[i])))
    throw new Error(`two different pieces are called "${file}"`)
  pictures.set(file, picture)
}

export function paint(piece: Piece, frame = 0, draw = piece.draw): Canvas {
  const c = new Canvas(piece.w, piece.h)
  draw.call(piece, c, frame)
  if (!piece.bare) c.outline()
  return c
}

/** Returns a home's bare rooms, for the background. The furnished rooms are shipped as objects that cover them. */
function shellOf(place: Place, shell: NonNullable<Place['shell']>): Place {
  const rooms = place.rooms?.map((room): Room => {
    // Each room starts at another point of the pattern, so that no two walls look the same.
    const wall: Material = (x, y) => shell.wall(room.x + room.y + x, y)
    return { ...room, floor: shell.floor, wall: room.wall && wall }
  })
  const doorways = place.doorways?.map((doorway) => ({ ...doorway, floor: shell.floor }))
  return { ...place, rooms, doorways, pieces: shell.pieces }
}

/** Returns only the pixels that look different at night; all others are transparent. */
function nightOver(day: Canvas, place: Place, pieces: Placed[]): Canvas {
  const { background: night } = paintGround(place, pieces, true)
  const changed = new Canvas(place.w, place.h)
  changed.rect(0, 0, place.w, place.h, (x, y) => (night.get(x, y) === day.get(x, y) ? 0 : night.get(x, y)))
  return changed
}

/** A piece with `objectFields` may be hidden at times, so its shadow can't be painted into the background. */
const isAlwaysThere = (piece: Piece): boolean => !piece.objectFields

/**
 * Paints the floors and walls with everything that lies or hangs there, the daylight from the windows, and the shadows
 * of the pieces that stand on the floor. What covers people goes to the foreground.
 */
function paintGround(place: Place, pieces: Placed[], atNight = false): { background: Canvas; foreground: Canvas } {
  const background = new Canvas(place.w, place.h)
  const foreground = new Canvas(place.w, place.h)
  const { rooms = [], doorways = [] } = place
  for (const [what, x, y, w, h] of place.ground ?? []) background.rect(x, y, w, h, what)
  if (rooms.length) drawRooms(background, foreground, rooms, doorways)
  const on = (layer: Piece['layer']) => pieces.filter(([piece]) => (piece.layer ?? 'object') === layer)
  const frameOf = (piece: Piece) => (atNight && piece.night ? 1 : 0)
  for (const [piece, x, y] of on('floor')) background.draw(paint(piece, frameOf(piece)), x, y - piece.h)
  for (const [piece, x, y] of on('wall')) {
    castShadow(background, piece, x, y, rooms)
    background.draw(paint(piece, frameOf(piece)), x, y - piece.h)
  }
  // If a place ships no foreground, `overhead` in layout/things.ts cuts objects out of this picture.
  for (const [piece, x, y] of on('over')) foreground.draw(paint(piece), x, y - piece.h)
  for (const [piece, x, y] of on('wall')) if (piece.light && !atNight) daylight(background, piece, x, y, rooms)
  for (const [piece, x, y] of on('object')) if (isAlwaysThere(piece)) castShadow(background, piece, x, y, rooms)
  return { background, foreground }
}
