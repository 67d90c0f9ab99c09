import { readFileSync, readdirSync } from 'node:fs'
import type { Family, Picture } from '../family'
import { compose } from './compose'
import { picturesOf, fileOf, framesOf } from './layout'
import type { Place } from './place'
import { PLACES } from './places'

const encode = (data: unknown): Uint8Array => new TextEncoder().encode(JSON.stringify(data))

/** Everything the client asks for of one place. */
function placePicture(name: string, place: Place): Picture {
  const folder = `public/assets/maps/${name}`
  const isHome = !!(place.hang || place.furniture)
  const objects = picturesOf(place).things.flatMap(({ piece, front, object }) => [
    object.file,
    ...(piece && !front ? framesOf(piece).map((frame) => fileOf(piece, frame)) : []),
  ])
  return {
    files: [
      'background.png',
      ...(place.foreground ? ['foreground.png'] : []),
      ...['objects', 'interactions', 'collisions', 'layers', ...(isHome ? ['furniture'] : [])].map(
        (file) => `${file}.json`,
      ),
      ...[...new Set(objects)].map((file) => `objects/${file}`),
    ].map((file) => `${folder}/${file}`),
    data: ownCode(name),
    draw() {
      const { background, foreground, pictures, data, furniture } = compose(place)
      return Object.fromEntries<Uint8Array>([
        ...[...pictures].map(([file, picture]): [string, Uint8Array] => [`${folder}/objects/${file}`, picture.png()]),
        [`${folder}/background.png`, background.png()],
        ...(place.foreground ? [[`${folder}/foreground.png`, foreground.png()] as const] : []),
        ...Object.entries({ ...data, ...(furniture && { furniture }) }).map(
          ([file, content]) => [`${folder}/${file}.json`, encode(content)] as const,
        ),
      ])
    },
  }
}

const FOLDER = 'art/places/places'

/** A place with a file of its own is drawn anew when that changes, and nothing else is. */
function ownCode(name: string): string {
  const file = readdirSync(FOLDER).find((each) => each === `${name.replaceAll('_', '-')}.ts`)
  return readFileSync(`${FOLDER}/${file ?? 'plain.ts'}`, 'utf8')
}

export const places: Family = {
  name: 'places',
  code: [
    ...readdirSync('art/places')
      .filter((file) => file.endsWith('.ts') && !/test|show|view|check|resident/.test(file))
      .map((file) => `art/places/${file}`),
    'art/places/pieces',
    'src/game/scene/map',
  ],
  pictures: () => Object.entries(PLACES).map(([name, place]) => placePicture(name, place)),
}
