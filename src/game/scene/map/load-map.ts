/** Fetches the data files of maps. Unlike the rest of this folder it needs a browser. */
import { TooLate, withinLimit } from '@/app/start/time-limit'
import { AssetMissingError, EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import { assetAddress } from '@/game/sprites/asset-images'
import type { MapData } from './map-data'

const requestLimitMs = 15_000
const parallelRequests = 8 // with all at once, a slow line spends each one's time on the others

export const mapFileAddress = (assetKey: string, file: string): string => assetAddress(`maps/${assetKey}/${file}`)

let freeTurns = parallelRequests
const waitingForTurn: (() => void)[] = []

async function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  if (freeTurns > 0) freeTurns--
  else await new Promise<void>((start) => waitingForTurn.push(start))
  try {
    return await work()
  } finally {
    const next = waitingForTurn.shift()
    if (next) next()
    else freeTurns++
  }
}

async function attempt<File>(url: string, cache: RequestCache): Promise<File> {
  try {
    return await withinLimit(requestLimitMs, async (signal) => {
      const response = await fetch(url, { cache, signal })
      if (response.status === 404) throw new AssetMissingError(`Map asset missing: ${url}`, url)
      if (!response.ok)
        throw new EnvironmentFailure('asset_download', `Map request failed (${response.status}): ${url}`)
      return JSON.parse(await response.text())
    })
  } catch (error) {
    if (error instanceof TooLate) throw new EnvironmentFailure('asset_download', `Map request timed out: ${url}`)
    if (error instanceof SyntaxError) throw new Error(`Invalid map JSON: ${url.split('?')[0]}`, { cause: error })
    // How fetch tells of a lost line, in words that differ from browser to browser.
    if (error instanceof TypeError)
      throw new EnvironmentFailure('asset_download', `Map request failed (${error.message}): ${url}`)
    throw error
  }
}

async function fetchTwice<File>(url: string): Promise<File> {
  try {
    return await attempt(url, 'default')
  } catch (error) {
    if (error instanceof AssetMissingError) throw error
    return attempt(url, 'reload')
  }
}

/** One file of a map. The files ship with the client, so their shape is trusted. */
export const fetchMapJson = <File>(url: string): Promise<File> => inTurn(() => fetchTwice<File>(url))

const maps = new Map<string, Promise<MapData>>() // for the life of the page; one that failed is asked for again

export function loadMapAssets(assetKey: string): Promise<MapData> {
  let map = maps.get(assetKey)
  if (!map) {
    map = fetchMap(assetKey)
    maps.set(assetKey, map)
    map.catch(() => maps.delete(assetKey))
  }
  return map
}

async function fetchMap(assetKey: string): Promise<MapData> {
  const file = <Name extends keyof MapData>(name: Name) =>
    fetchMapJson<MapData[Name]>(mapFileAddress(assetKey, `${name}.json`))
  const [objects, interactions, collisions, layers] = await Promise.all([
    file('objects'),
    file('interactions'),
    file('collisions'),
    file('layers'),
  ])
  return { objects, interactions, collisions, layers }
}

/** Fails as soon as one file does. */
export async function loadMapData(assetKeys: readonly string[]): Promise<Record<string, MapData>> {
  return Object.fromEntries(await Promise.all(assetKeys.map(async (key) => [key, await loadMapAssets(key)] as const)))
}
