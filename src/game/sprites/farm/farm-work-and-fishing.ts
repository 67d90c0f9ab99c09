/*
 * Translates the names of farm operations and fishing phases into the resident's animations. Each
 * function reads its own table and throws for a name that is missing there, so a new operation or
 * phase needs an entry first.
 */
import type { FarmAction } from './farm-catalogue'

/**
 * Operations that share farm_harvest show no tool, because farmToolActions has no entry for it.
 */
const OPERATIONS: Partial<Record<string, FarmAction>> = {
  gather_wood: 'farm_chopping',
  build: 'farm_chopping',
  slaughter: 'farm_chopping',
  till: 'farm_dig',
  clear_dead_crop: 'farm_dig',
  water: 'farm_watering',
  feed: 'farm_harvest',
  collect_eggs: 'farm_harvest',
  sow: 'farm_harvest',
  fertilize: 'farm_harvest',
  weed: 'farm_harvest',
  pest_control: 'farm_harvest',
  harvest: 'farm_harvest',
}
const FISHING_PHASES: Partial<Record<string, FarmAction>> = {
  throw: 'farm_fishing_throw',
  wait: 'farm_fishing_idle',
  pull: 'farm_fishing_pull',
  caught: 'farm_fishing_caught',
}

export function farmOperationAction(operation: string): FarmAction {
  const action = OPERATIONS[operation]
  if (!action) throw new Error(`unknown farm operation: ${operation}`)
  return action
}

export function fishingPhaseAction(phase: string): FarmAction {
  const action = FISHING_PHASES[phase]
  if (!action) throw new Error(`unknown fishing phase: ${phase}`)
  return action
}
