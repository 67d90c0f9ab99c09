import type { Appearance } from '@/game/core/world/records'
import { preloadBaseLayers } from '@/game/sprites/portraits/full-body'
import { preloadPortraitLayers } from '@/game/sprites/portraits/portraits'
import { neighbourLooks } from './look-rows'

/** Whatever the next press brings is there at once. What fails here is tried again when it is chosen. */
export function preloadNeighbourLooks(look: Appearance): void {
  for (const neighbour of neighbourLooks(look))
    for (const load of [preloadBaseLayers, preloadPortraitLayers]) load(neighbour).catch(() => {})
}
