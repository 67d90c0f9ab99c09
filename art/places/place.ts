// What a place and a piece are. A place is plain data; src/compose.ts turns it into pictures and numbers.
import type { Canvas, Material } from '../tools/canvas'

export type Facing = 'down' | 'up' | 'left' | 'right'

/** Somewhere a person can be: their feet, from the piece's lower left corner (up = towards the top of the map). */
export interface Spot {
  does: 'sit' | 'sleep' | 'stand' | 'use'
  x: number
  up: number
  face: Facing
}

export interface Piece {
  name: string
  w: number
  h: number
  /** Draws one frame. Leave a free pixel all round: the outline is added there. */
  draw(c: Canvas, frame: number): void
  /** Other states, in order: closed, half open, open ... */
  frames?: number
  /** The ground it covers, measured from its lower edge: [left, width, depth]. Nothing if people may walk over it. */
  foot?: [x: number, w: number, deep: number]
  shadow?: 'box' | 'round' | 'crown' | 'none'
  /** 'object' is sorted by its foot line; 'floor' and 'wall' are painted into the background, 'over' covers everybody. */
  layer?: 'object' | 'floor' | 'wall' | 'over'
  /** How far above the lower edge the foot line used for sorting lies. */
  sort?: number
  /** A second picture in front of whoever uses the piece: a blanket, a bath's rim. */
  front?(c: Canvas, frame: number): void
  spots?: Spot[]
  /** Pieces that belong to it, from its lower left corner: a building's doors, a terrace's chairs. */
  parts?: [piece: Piece, x: number, up: number, name?: string][]
  /** A window: daylight falls on the floor below it. */
  light?: boolean
  /** Drawn without the automatic outline. */
  bare?: boolean
}

/** [piece, left edge, lower edge]; a fourth value names the spot or the door. */
export type Placed = [piece: Piece, x: number, y: number, name?: string]

/** Wall front (the upper 80 px) and floor below it. Without a wall it is all floor: a gap in a wall, a second floor
 *  material in a large room. What no room covers becomes wall cap. */
export interface Room {
  x: number
  y: number
  w: number
  h: number
  floor: Material
  wall?: Material
}

/** A doorway through the wall above a floor: x and the floor line of the lower room, with the floor seen through it. */
export interface Doorway {
  x: number
  y: number
  floor: Material
  leaf?: Piece
  name?: string
}

export interface Place {
  name: string
  w: number
  h: number
  /** Open ground, painted first, later ones over earlier ones. */
  ground?: [what: Material, x: number, y: number, w: number, h: number][]
  rooms?: Room[]
  doorways?: Doorway[]
  pieces: Placed[]
  /** Extra blocked ground and named points that belong to no piece. */
  blocked?: [x: number, y: number, w: number, h: number][]
  points?: Record<string, [x: number, y: number]>
}
