// Functions that return a piece, or a group of pieces, changed for another use.
import type { Capability, Piece, Placed } from '../place'

/** For ground that nobody can reach: the piece is painted into the background. */
export const behind = (piece: Piece): Piece => ({
  ...piece,
  layer: 'wall',
  shadow: 'none',
  footprint: undefined,
  spots: [],
})

/** Shows the piece only after residents have bought such an appliance. */
export const bought = (piece: Piece, what: 'air_conditioner' | 'computer' | 'tv' | 'washing_machine'): Piece => ({
  ...piece,
  objectFields: { ...piece.objectFields, requires_appliance: `tpl:appl.${what}` },
})

/** Replaces what people can do at the piece's spots. */
export const goodFor = (piece: Piece, ...can: Capability[]): Piece => ({
  ...piece,
  spots: piece.spots?.map((spot) => ({ ...spot, can })),
})

/** For a piece on a wall or a roof: sorts it by depth as if it stood on the ground, `by` px below. */
export const raised = (piece: Piece, by: number): Piece => ({ ...piece, sort: -by, footprint: undefined })

export const moved = (dx: number, dy: number, group: Placed[]): Placed[] =>
  group.map(([piece, x, y, name]) => [piece, x + dx, y + dy, name])

export const row = (count: number, step: number, group: (i: number) => Placed[]): Placed[] =>
  Array.from({ length: count }, (_, i) => moved(i * step, 0, group(i))).flat()
