/** The files of a map, as they are stored. Positions are map pixels: origin top left, y downwards. */

export interface MapPoint {
  x: number
  y: number
}

export interface MapRect extends MapPoint {
  width: number
  height: number
}

export type CollisionShape = MapRect | { polygon: MapPoint[] }

export interface AnimationFrame {
  file: string
  duration: number // ms
}

/** A bare list of frames is played in a loop. */
export type ObjectStateSpec =
  AnimationFrame[] | { frames: AnimationFrame[]; loop?: boolean } | { intro?: AnimationFrame[]; body: AnimationFrame[] }

export interface MapObject extends MapRect {
  // x, y: the picture's lower left corner
  file: string
  id?: number
  name?: string
  class?: 'animated' | 'ambient' | 'swappable' | 'sleep_overlay'
  delta?: number // drawn at depth y + delta
  animation?: AnimationFrame[] | null
  animationStates?: Record<string, ObjectStateSpec>
  animations?: Record<string, ObjectStateSpec>
  states?: Record<string, ObjectStateSpec>
  hidden_when_idle?: boolean
  requires_bed_capacity?: number
  requires_appliance?: string
  requires_workstation?: string
  seat_pose?: string
  fitout_stage?: 'bare' | 'renovating' | 'finished'
  farm_pen_id?: number
  farm_pen_built?: boolean
  farm_pen_resource?: 'feed' | 'eggs'
  farm_pen_filled?: boolean
}

export type Direction = 'up' | 'down' | 'left' | 'right'

export interface PoolBehaviour {
  mode: 'swim' | 'play' | 'lounge'
  top?: number
  bottom?: number
  radius?: number
  slot?: number
}

/** Where an actor sits, lies, works or stands facing one way. */
export interface MapPose extends MapPoint {
  class: 'pose'
  name: string
  direction?: Direction
  capabilities?: string[]
  approach?: string // the target that the actor walks to first
  departure?: string // the target that the actor steps to when it leaves the pose
  group?: string
  group_kind?: string
  sit_variant?: string
  anim?: Record<string, string>
  swap?: string
  swap_slot?: 'left' | 'right'
  sleep_overlay?: string
  pool?: PoolBehaviour
  delta?: number
}

export type InteractionPoint =
  | ({ class: 'room'; name: string } & MapRect)
  | ({ class: 'spawn' } & MapPoint)
  | ({ class: 'transition'; name: string; to?: string | null; from?: string | null } & MapPoint)
  | ({ class: 'doorway'; name: string; pair: string; animated_obj?: string | null } & MapPoint)
  | ({ class: 'target'; name: string } & MapPoint)
  | ({ class: 'field_area'; name: string } & MapRect)
  | MapPose

export type SheetBox = readonly [x: number, y: number, width: number, height: number]

/** What a map is drawn from, besides its background. */
export interface MapLayers {
  foreground: boolean
  objects: Record<string, SheetBox> // where each `file` of an object lies on the sheet objects.png
  night?: MapObject[] // drawn over the day's windows and sunlit floor when it is dark
}

export interface MapData {
  objects: MapObject[]
  interactions: InteractionPoint[]
  collisions: CollisionShape[]
  layers: MapLayers
}

/** Where residents can put furniture. Every map of a home has such a file. */
export interface FurnitureMap {
  width: number
  height: number
  floorAreas: Record<string, MapRect[]>
  wallAreas: { room: string; bounds: MapRect; depth: number }[]
  walls: MapRect[]
  doors: MapRect[] // no furniture may stand here
}
