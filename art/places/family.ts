import type { Family, Picture } from '../family'
import { compose, composeLights } from './compose'
import { isHome } from './layout/home'
import { fileOf } from './layout/names'
import { framesOf, thingsOf } from './layout/things'
import type { Place } from './place'
import { PLACES } from './places'

const DESCRIPTIONS = 'art/places/places'

const encode = (data: unknown): Uint8Array => new TextEncoder().encode(JSON.stringify(data))

/** Everything the client asks for of one place, from its folder. */
function filesOf(place: Place): string[] {
  const objects = thingsOf(place).flatMap(({ piece, front, object }) => [
    object.file,
    ...(piece && !front ? framesOf(piece).map((frame) => fileOf(piece, frame)) : []),
  ])
  const data = ['objects', 'interactions', 'collisions', 'layers', ...(isHome(place) ? ['furniture'] : [])]
  return [
    'background.png',
    'lights.png',
    ...(place.foreground ? ['foreground.png'] : []),
    ...data.map((name) => `${name}.json`),
    ...[...new Set(objects)].map((file) => `objects/${file}`),
  ]
}

function drawFiles(place: Place): [file: string, content: Uint8Array][] {
  const composed = compose(place)
  const { background, foreground, pictures, data, furniture } = composed
  const canvases = {
    'background.png': background,
    'lights.png': composeLights(place, composed),
    ...(place.foreground && { 'foreground.png': foreground }),
    ...Object.fromEntries([...pictures].map(([file, picture]) => [`objects/${file}`, picture])),
  }
  return [
    ...Object.entries(canvases).map(([file, canvas]): [string, Uint8Array] => [file, canvas.png()]),
    ...Object.entries({ ...data, ...(furniture && { furniture }) }).map(([name, content]): [string, Uint8Array] => [
      `${name}.json`,
      encode(content),
    ]),
  ]
}

function placePicture(asset: string, place: Place): Picture {
  const path = (file: string) => `public/assets/maps/${asset}/${file}`
  return {
    files: filesOf(place).map(path),
    code: [`${DESCRIPTIONS}/${asset.replaceAll('_', '-')}.ts`],
    draw: () => Object.fromEntries(drawFiles(place).map(([file, content]) => [path(file), content])),
  }
}

export const places: Family = {
  name: 'places',
  apart: [DESCRIPTIONS],
  pictures: () => Object.entries(PLACES).map(([asset, place]) => placePicture(asset, place)),
}
