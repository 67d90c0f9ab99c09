import { onScopeDispose, watch } from 'vue'
import type { Appearance } from '@/game/core/world/records'
import { preloadBaseLayers } from '@/game/sprites/portraits/full-body'
import { preloadPortraitLayers, renderPortraitCanvas } from '@/game/sprites/portraits/portraits'
import { newDraft } from '../roles/resident-draft'
import { neighbourLooks } from './look-rows'

const RESTING = 80 // pictures are preloaded after this many ms without a press

/** Loads the pictures of the resident that newcomers see first. */
export async function preloadFirstLook(): Promise<void> {
  const { appearance } = newDraft()
  await Promise.all([preloadBaseLayers(appearance), renderPortraitCanvas(appearance)])
}

/** Loads the pictures of all looks that one press on an arrow can choose. Failed ones load again when chosen. */
function preloadNeighbourLooks(look: Appearance): void {
  for (const neighbour of neighbourLooks(look))
    for (const load of [preloadBaseLayers, preloadPortraitLayers]) load(neighbour).catch(() => {})
}

export function usePreloadedLooks(look: () => Appearance): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(look, (now) => {
    clearTimeout(timer)
    timer = setTimeout(preloadNeighbourLooks, RESTING, now)
  })
  onScopeDispose(() => clearTimeout(timer))
}
