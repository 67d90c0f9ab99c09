import type { Family, Picture } from '../family'
import { reduceColours } from '../tools/reduce'
import { compose, composeLights, composeSheet } from './compose'
import { isHome } from './layout/home'
import type { Place } from './place'
import { PLACES } from './places'

const DESCRIPTIONS = 'art/places/places'

const encode = (data: unknown): Uint8Array => new TextEncoder().encode(JSON.stringify(data))

/** The files that the client loads for one place. */
function filesOf(place: Place): string[] {
  const data = ['objects', 'interactions', 'collisions', 'layers', ...(isHome(place) ? ['furniture'] : [])]
  return [
    'background.png',
    'lights.png',
    'objects.png',
    ...(place.foreground ? ['foreground.png'] : []),
    ...data.map((name) => `${name}.json`),
  ]
}

function drawFiles(place: Place): [file: string, content: Uint8Array][] {
  const composed = compose(place)
  const { background, foreground, data, furniture } = composed
  const canvases = {
    'background.png': background,
    'lights.png': composeLights(place, composed),
    'objects.png': reduceColours(composeSheet(composed)),
    ...(place.foreground && { 'foreground.png': foreground }),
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
  separateFolders: [DESCRIPTIONS],
  pictures: () => Object.entries(PLACES).map(([asset, place]) => placePicture(asset, place)),
}
