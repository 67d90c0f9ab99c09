/** Square pictures of the city's places, for photos and postcards. */
import { readFileSync } from 'node:fs'
import { VIEWED_MAPS, viewFile, VIEWS_A_MAP } from '../../../art/places/view-files'
import { isHome } from '../../catalogue/places/city-plan'
import { PLACES } from '../../catalogue/places/places'
import { refuse } from '../../ground/refusal'
import type { WholeAnswer } from '../../requests/operation'

const mapViewed = (place: string) =>
  VIEWED_MAPS.find((map) => map === (isHome(place) ? 'unit_one_bedroom' : PLACES[place]?.asset))

export const hasView = (place: string): boolean => mapViewed(place) !== undefined

/** One of the place's views as a PNG; the same `turn` gives the same view. 404 until the pictures are generated. */
export function viewOf(place: string, turn: number): WholeAnswer {
  const map = mapViewed(place)
  const bytes = map && read(viewFile(map, turn % VIEWS_A_MAP))
  if (!bytes) return refuse(404, 'This picture is not there.', '没有这张图片。')
  return (response) => {
    const headers = { 'Content-Type': 'image/png', 'X-Content-Type-Options': 'nosniff' }
    response.writeHead(200, { ...headers, 'Cache-Control': 'private, max-age=3600' }).end(bytes)
  }
}

function read(file: string): Buffer | undefined {
  try {
    return readFileSync(new URL(`../../../${file}`, import.meta.url))
  } catch {
    return undefined
  }
}
