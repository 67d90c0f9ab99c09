/** What a place and a piece are. A place is plain data; layout.ts makes its numbers of it, compose.ts its pictures. */
import type { Direction, FurnitureMap, MapObject, MapPose } from '@/game/scene/map/map-data'
import type { Canvas, Material } from '../tools/canvas'

export type Facing = Direction

/** What somebody can do somewhere. */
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

/** Somewhere a person can be: their feet, from the piece's lower left corner (up = towards the top of the map). */
export interface Spot {
  does: 'sit' | 'sleep' | 'use' | 'exit' // an exit leads to another scene and is called `as`
  x: number
  up: number
  face: Facing
  can?: Capability[]
  as?: string // what the pose is called; by default like its piece
  called?: string // or exactly this, without a number
  lounging?: boolean // leans back
  blanket?: 'left' | 'right' | 'whole' // how much of the piece's part 'blanket' is the sleeper's
  anim?: Record<string, string> // what moves while it is used: a role and one of the piece's parts, '' for itself
  pose?: Partial<MapPose>
}

export interface Piece {
  name: string
  w: number
  h: number
  /** Draws one frame. Leave a free pixel all round: the outline is added there. */
  draw(c: Canvas, frame: number): void
  /** How many frames there are. Only those that `loop` or `states` name are shipped. */
  frames?: number
  /** All frames, over and over, each this many ms. */
  loop?: number
  /** What the scene can switch to: the frames of every state. Those of `opening` and `closing` play once. */
  states?: Record<string, number[]>
  /** The ground it covers, measured from its lower edge: [left, width, depth]. Nothing if people may walk over it. */
  foot?: [x: number, w: number, deep: number]
  /** Or its outline, from its upper left corner: ponds and round things. */
  shore?: [x: number, y: number][]
  shadow?: 'box' | 'round' | 'crown' | 'none'
  /**
   * 'object' is sorted by its foot line; 'floor' and 'wall' are painted into the background, 'over' covers everybody;
   * of a 'light' only the glow is seen, and only at night.
   * A further one needs its loop in `paintGround` (compose.ts), and a look at check/homes.ts, which knows these by name.
   */
  layer?: 'object' | 'floor' | 'wall' | 'over' | 'light'
  /** How far above the lower edge the foot line used for sorting lies. */
  sort?: number
  /** A second picture in front of whoever uses the piece: a blanket, a bath's rim. */
  front?(c: Canvas, frame: number): void
  spots?: Spot[]
  /** Who eats near it sits at this table. */
  table?: boolean
  /** Pieces that belong to it, from its lower left corner: a building's doors, a stove's fire. */
  parts?: Part[]
  /** A window: daylight falls on the floor below it. */
  light?: boolean
  /** Its second frame is what it shows at night: stars in a window. Only for what is painted into the background. */
  night?: boolean
  /** A lamp: at night the floor round it is lit, this many px wide. */
  glow?: number
  /** Its pale yellow is light, of a bulb or behind a window: it shines at night. */
  lit?: boolean
  /** The scene looks for it by the name that the place gives it, though it never moves. */
  named?: boolean
  /** Drawn without the automatic outline. */
  bare?: boolean
  /** When it is shown, and whatever else the scene wants to know of it. */
  record?: Partial<MapObject>
}

export type Part = [piece: Piece, x: number, up: number, name?: string]

/** [piece, left edge, lower edge]; a fourth value names it and its points. */
export type Placed = [piece: Piece, x: number, y: number, name?: string]

export type Box = [x: number, y: number, w: number, h: number]

/** Wall front (the upper 80 px) and floor below it. Without a wall it is all floor: a gap in a wall, a second floor
 *  material in a large room. What no room covers becomes wall cap. */
export interface Room {
  x: number
  y: number
  w: number
  h: number
  floor: Material
  wall?: Material
  high?: number // of the wall's front, where it isn't 80
  home?: string // residents may put furniture here: 'main' or the bedroom's name
}

/** A door that is a piece of its own, with the points on both of its sides. */
export interface Gate {
  name: string // the piece is called the same, with "_door"
  sides: [x: number, y: number][]
}

/** A doorway through the wall above a floor: x and the floor line of the lower room, with the floor seen through it. */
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
  /** Open ground, painted first, later ones over earlier ones. */
  ground?: [what: Material, x: number, y: number, w: number, h: number][]
  rooms?: Room[]
  doorways?: Doorway[]
  gates?: Gate[]
  pieces: Placed[]
  /** Extra blocked ground that belongs to no piece. */
  blocked?: Box[]
  /** Ground that people cross but don't linger on. */
  hurry?: Box[]
  /** One picture over everything; without it every piece that covers people is an object. */
  foreground?: boolean
  /** Where people appear, in every room. */
  spawn: { main: [x: number, y: number] } & Record<string, [x: number, y: number]>
  /** Ways to other scenes that belong to no piece. */
  exits?: Record<string, [x: number, y: number]>
  targets?: Record<string, [x: number, y: number]>
  areas?: Record<string, Box>
  /** Poses that belong to no piece. */
  poses?: MapPose[]
  /** Rooms with a life of their own; all the rest is the public one. */
  apart?: Record<string, Box[]>
  /** Homes: free stretches of wall where pictures can hang, [room, left, floor line, width]. */
  hang?: [room: string, x: number, y: number, w: number][]
  furniture?: FurnitureMap // where the rooms don't tell it
  /** Homes that are sold as a shell: what the rooms look like before anybody has furnished them. */
  shell?: { floor: Material; wall: Material; pieces: Placed[] }
}
