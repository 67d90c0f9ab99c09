/**
 * The types of a place (one map of the game) and of a piece (one thing drawn on it). A place is plain data: layout.ts
 * turns it into map data, compose.ts into pictures.
 */
import type { Direction, FurnitureMap, MapObject, MapPose } from '@/game/scene/map/map-data'
import type { Canvas, Material } from '../tools/canvas'

export type Facing = Direction

/** What somebody can do at a pose. */
export type Capability =
  | 'renovate'
  | 'eat'
  | 'computer'
  | 'work'
  | 'operate'
  | 'swim'
  | 'rest'
  | 'sleep'
  | 'queue'
  | 'wash'
  | 'read'
  | 'cook'
  | 'clock'
  | 'bathe'
  | 'shop'
  | 'water_play'
  | 'sew'
  | 'mill'
  | 'checkout'
  | 'haircut'
  | 'weights'
  | 'punch'
  | 'bartend'
  | 'treadmill'
  | 'basketball'
  | 'perform'
  | 'order'

/** Where people use a piece or leave the map: their feet, measured from the piece's lower left corner. */
export interface Spot {
  does: 'sit' | 'sleep' | 'use' | 'exit' // `exit` leads to another scene, named by `exactName`
  x: number
  up: number
  face: Facing
  can?: Capability[]
  baseName?: string // the pose's name, to which a number is added; by default the kind of piece
  exactName?: string // the name of the pose or exit, without a number
  lounging?: boolean // leans back
  blanket?: 'left' | 'right' | 'whole' // the half of the piece's part 'blanket' that covers the sleeper
  // Parts that move while the spot is used, as { the scene's name: the part's name }. '' means the piece itself.
  anim?: Record<string, string>
  pose?: Partial<MapPose>
}

export interface Piece {
  name: string
  w: number
  h: number
  /** Draws one frame. Leave a free pixel all round: the outline is added there. */
  draw(c: Canvas, frame: number): void
  /** How many frames there are. Without `loop`, only the first and those in `states` are shipped. */
  frames?: number
  /** Plays all frames in a loop, each for this many ms. */
  loop?: number
  /** The frames of each state that the scene can switch to. `opening` and `closing` play once, the others loop. */
  states?: Record<string, number[]>
  /** The ground it blocks, measured from its lower edge: [left, width, depth]. Left out if people may walk over it. */
  footprint?: [x: number, w: number, deep: number]
  /** For ponds and round things: the blocked ground as a polygon instead of `footprint`, from the upper left corner. */
  footprintPolygon?: [x: number, y: number][]
  shadow?: 'box' | 'round' | 'crown' | 'none'
  /**
   * 'object': drawn before or behind people, sorted by depth; 'floor' and 'wall': painted into the background;
   * 'over': covers everybody; 'light': invisible, but its glow is seen at night.
   * A new layer must be drawn in `paintGround` (compose.ts), and check/homes.ts compares these names.
   */
  layer?: 'object' | 'floor' | 'wall' | 'over' | 'light'
  /** For depth sorting, the piece counts as standing this many px above its lower edge. */
  sort?: number
  /** A second picture in front of whoever uses the piece: a blanket, a bath's rim. */
  front?(c: Canvas, frame: number): void
  spots?: Spot[]
  /** A table: the poses for eating that are close to it form a group. */
  table?: boolean
  /** Pieces that belong to it, from its lower left corner: a building's doors, a stove's fire. */
  parts?: Part[]
  /** A window: daylight falls on the floor below it. */
  light?: boolean
  /** The second frame is shown at night, such as stars in a window. Only for the layers 'floor' and 'wall'. */
  night?: boolean
  /** A lamp: at night it lights an oval of floor round it, this many px deep. */
  glow?: number
  /** Its pale yellow pixels shine at night: a bulb, or a lit window. */
  lit?: boolean
  /** Ships the piece's name even though it has no animation, since the scene looks it up. */
  named?: boolean
  /** Drawn without the automatic outline. */
  bare?: boolean
  /** More fields for the shipped object, such as the condition on which it is shown. */
  objectFields?: Partial<MapObject>
}

export type Part = [piece: Piece, x: number, up: number, name?: string]

/** [piece, left edge, lower edge]; a fourth value names the piece and its poses. */
export type Placed = [piece: Piece, x: number, y: number, name?: string]

export type Box = [x: number, y: number, w: number, h: number]

/**
 * A room consists of the front of its back wall (the upper 80 px) and the floor below it. Without `wall`, it is only
 * floor, such as a gap in a wall, or a second material in a large room. What no room covers is the top of a wall.
 */
export interface Room {
  x: number
  y: number
  w: number
  h: number
  floor: Material
  wall?: Material
  high?: number // height of the wall's front, if it isn't 80 px
  home?: string // residents may put furniture here: 'main' or the bedroom's name
}

/** A door that is placed as a piece, with the points on both of its sides. A back wall's door is a `Doorway`. */
export interface Gate {
  name: string // the door's piece has the same name with "_door" added
  sides: [x: number, y: number][]
}

/** A doorway in the back wall of a room: its left edge, that room's floor line, and the floor seen through it. */
export interface Doorway {
  x: number
  y: number
  floor: Material
  leaf?: Piece
  name: string
}

export interface Place {
  w: number
  h: number
  /** Open ground, painted first; later entries cover earlier ones. */
  ground?: [what: Material, x: number, y: number, w: number, h: number][]
  rooms?: Room[]
  doorways?: Doorway[]
  gates?: Gate[]
  pieces: Placed[]
  /** Extra blocked ground that belongs to no piece. */
  blocked?: Box[]
  /** Ground to cross, not to stand on: it gets no `stand_…` points. */
  noStanding?: Box[]
  /** Ships everything that covers people as one picture. Otherwise, each covering piece becomes an object. */
  foreground?: boolean
  /** Where people appear: one point for each room. */
  spawn: { main: [x: number, y: number] } & Record<string, [x: number, y: number]>
  /** Ways to other scenes that belong to no piece. */
  exits?: Record<string, [x: number, y: number]>
  targets?: Record<string, [x: number, y: number]>
  areas?: Record<string, Box>
  /** Poses that belong to no piece. */
  poses?: MapPose[]
  /** Rooms that the game treats separately, such as bedrooms. All other ground is the room `main`. */
  separateRooms?: Record<string, Box[]>
  /** Homes: free stretches of wall where pictures can hang, [room, left, floor line, width]. */
  hang?: [room: string, x: number, y: number, w: number][]
  furniture?: FurnitureMap // only for homes without `hang`; for the others, it is calculated
  /** Homes that are sold as a shell: what the rooms look like before anybody has furnished them. */
  shell?: { floor: Material; wall: Material; pieces: Placed[] }
}
