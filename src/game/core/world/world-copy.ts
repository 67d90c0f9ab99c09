/** The client's copy of the viewer's world. `world-snapshot-state.ts` creates and updates it. */
import type { Stamped } from '../stream/newest-wins'
import type {
  ActorState,
  ClockState,
  FarmState,
  FurnitureItem,
  Housing,
  PlaceRuntime,
  RoleCore,
  RolePhoneState,
  RolePresence,
  StockMarketState,
  TopologyPlace,
  ViewerPackage,
} from './records'
import type { AttributeEffects } from './role-details'

/**
 * Records are never mutated: a change replaces the record. It also replaces the table that holds the record. Only the
 * tables `topology`, `runtimes`, `furniture` and `farms` are changed in place.
 */
export interface WorldCopy {
  // the player's resident
  core: RoleCore | null
  attributes: AttributeEffects | null
  package: ViewerPackage | null
  phone: RolePhoneState | null
  housing: Housing | null
  ownFarm: FarmState | null
  canOperate: boolean
  // the whole world
  clock: ClockState | null
  weather: { weather: string } | null
  storyFlags: { story_flags: string[] } | null
  market: StockMarketState | null
  placeCounts: Record<string, number>
  // the viewer's scene
  presences: Record<string, RolePresence>
  actors: Record<string, ActorState>
  sceneFarm: FarmState | null
  // places
  topology: Record<string, TopologyPlace>
  runtimes: Map<string, Stamped<PlaceRuntime | null>>
  furniture: Map<string, Stamped<FurnitureItem[]>>
  placesRevision: number // incremented by every change to the three tables above
  removedPlace: TopologyPlace | null // set if the place that the viewer is in has been removed
  // farms that the backend has sent; null for a removed one
  farms: Map<string, Stamped<FarmState | null>>
}

export const emptyWorld = (): WorldCopy => ({
  core: null,
  attributes: null,
  package: null,
  phone: null,
  housing: null,
  ownFarm: null,
  canOperate: false,
  clock: null,
  weather: null,
  storyFlags: null,
  market: null,
  placeCounts: {},
  presences: {},
  actors: {},
  sceneFarm: null,
  topology: {},
  runtimes: new Map(),
  furniture: new Map(),
  placesRevision: 0,
  removedPlace: null,
  farms: new Map(),
})
