/*
 * Checks the rules of a home's layout and the editor's helpers around them: snapping, draw order,
 * picking the piece at a point and placing the arrow buttons. All but the last work on a sample
 * home, and cases that move something lay the moves over its positions in a new object, so no case
 * depends on another. The expected numbers belong to that sample home and change with its walls
 * and furniture.
 */
import { expect, test } from 'vitest'
import { furnitureDrawOrder } from './editor/layout-drawing'
import { placeNudgePad } from './editor/nudge-arrows'
import { pickFurnitureAt } from './editor/piece-at-point'
import { centerDecorationOnSupport, snapFurniturePosition } from './editor/snapping'
import { validateFurnitureLayout } from './layout-rules'
import { sampleHome } from './testing/sample-home'

const home = sampleHome()

// Each row gives the moves and the error they lead to, or null. At x = 218 the wardrobe just
// touches the pillar, at 219 it is inside. With a `supportId`, x and y count from the support, as
// in the lamp's -3 and -18. Only one error comes back, so a new row should break a single rule.
test.each([
  ['an unchanged layout is valid, even if the bed and the renovation points cannot be reached', {}, null],
  ['a piece that is not in the home is rejected', { ghost: { x: 0, y: 0 } }, 'changed'],
  ["a move of a housemate's piece is rejected", { theirs: { x: 321, y: 180 } }, 'permission'],
  ['an invalid position is rejected', { wardrobe: { x: NaN, y: 0 } }, 'room'],
  ['a wardrobe across two adjoining floor areas is allowed', { wardrobe: { x: 230, y: 170 } }, null],
  ['a wardrobe outside the L-shaped floor is rejected', { wardrobe: { x: 250, y: 170 } }, 'room'],
  ['a wardrobe in another room is rejected', { wardrobe: { x: 550, y: 250 } }, 'room'],
  ['a wardrobe that touches a pillar is allowed', { wardrobe: { x: 218, y: 32 } }, null],
  ['a wardrobe one pixel inside a pillar is rejected', { wardrobe: { x: 219, y: 32 } }, 'fixed'],
  ['a wardrobe on the bed is rejected', { wardrobe: { x: 150, y: 280 } }, 'fixed'],
  ['a wardrobe in front of the door is rejected', { wardrobe: { x: 10, y: 300 } }, 'door'],
  ['a wardrobe that overlaps a table is rejected', { wardrobe: { x: 100, y: 90 } }, 'overlap'],
  ['a wardrobe that blocks a passage is rejected', { wardrobe: { x: 338, y: 88 } }, 'path'],
  ['a nightstand that blocks a seat is rejected', { stand: { x: 544, y: 276 } }, 'path'],
  ['a rug in front of the door is allowed', { mat: { x: 0, y: 288 } }, null],
  ['a rug under the bed is allowed', { mat: { x: 150, y: 288 } }, null],
  ['a rug that overlaps another rug is rejected', { mat: { x: 30, y: 211 } }, 'overlap'],
  ['a picture that hangs off its wall is rejected', { picture: { x: 101, y: 20 } }, 'wall'],
  ['a picture on the wall of another room is rejected', { picture: { x: 450, y: 20 } }, 'wall'],
  ['a lamp on the floor is rejected', { lamp: { x: 100, y: 200 } }, 'support'],
  ['a lamp beyond the edge of its table is rejected', { lamp: { x: -3, y: -18, supportId: 'table' } }, 'support'],
  ['a lamp on a wardrobe is rejected', { lamp: { x: 4, y: -23, supportId: 'wardrobe' } }, 'support'],
  ['a lamp on furniture in another room is rejected', { lamp: { x: 4, y: -23, supportId: 'stand' } }, 'support'],
  ['a lamp that overlaps another lamp is rejected', { lamp: { x: 20, y: -18, supportId: 'table' } }, 'surface_overlap'],
  ['a wardrobe on a table is rejected', { wardrobe: { x: 0, y: 0, supportId: 'table' } }, 'support'],
  ['a table on a piece that does not exist is rejected', { table: { x: 0, y: 0, supportId: 'ghost' } }, 'support'],
])('%s', (_, moves, error) => expect(validateFurnitureLayout(home, { ...home.positions, ...moves })).toBe(error))

// Each row has the piece, the point it is moved to, whether it may snap, and where it ends up.
// From (1.4, 39) both axes snap, to 0 and 32; from (26, 310) only y changes, by 4.
test.each([
  ['snaps into a corner, rather than to the nearer wall alone', 'wardrobe', [1.4, 39], true, { x: 0, y: 32 }],
  ['snaps against a pillar', 'wardrobe', [221, 33], true, { x: 218, y: 32 }],
  ['snaps only to places that the rules allow', 'wardrobe', [26, 310], true, { x: 26, y: 314 }],
  ['does not snap to a distant wall', 'wardrobe', [160, 200], true, { x: 160, y: 200 }],
  ['does not snap when the arrow buttons move it', 'wardrobe', [1, 33], false, { x: 1, y: 33 }],
  ['snaps onto a wall', 'picture', [105, 20], true, { x: 100, y: 20 }],
  ['snaps onto a tabletop', 'lamp', [52, 102], true, { x: -2, y: -18, supportId: 'table' }],
  ['leaves a tabletop when the arrow buttons move it over the edge', 'lamp', [57, 102], false, { x: 57, y: 102 }],
] as const)('a moved piece %s', (_, id, [x, y], snap, position) => {
  expect(snapFurniturePosition(home, home.positions, id, { x, y }, snap)).toEqual(position)
})

test('a decoration can be centred on a tabletop, but not on a wardrobe', () => {
  expect(centerDecorationOnSupport(home, 'lamp', 'stand')).toEqual({ x: 4, y: -23, supportId: 'stand' })
  expect(() => centerDecorationOnSupport(home, 'lamp', 'wardrobe')).toThrow('Invalid decoration support')
})

test('furniture is drawn from back to front, and decorations right after their table', () => {
  const drawn = (moves = {}) =>
    furnitureDrawOrder(home, { ...home.positions, ...moves }).map(({ piece, part }) => piece?.id ?? part.file)
  expect(drawn().join(' ')).toBe('background mat rug picture table lamp light wardrobe theirs stand objects')
  // This position has no `supportId`, so the lamp no longer follows its table and comes last, even
  // after `objects`.
  expect(drawn({ lamp: { x: 0, y: 0 } }).at(-1)).toBe('lamp')
  expect(furnitureDrawOrder(sampleHome(true), home.positions).at(-1)?.part.file).toBe('foreground')
})

// `clear` names the picture whose opacity reads 64 instead of 255, which counts as see-through.
// The same point (70, 150) thus gives the table or, through it, the rug.
test.each([
  ['selects the piece in front', [70, 150], '', 'table'],
  ['selects the rug that shows through a transparent part of the table', [70, 150], 'decorative_table.png', 'rug'],
  ["does not select a housemate's furniture", [330, 210], '', null],
  ['does not select furniture in another room', [510, 220], '', null],
  ['does not select a rug that the bed covers', [210, 330], '', null],
  ['selects the rug that shows through a transparent part of the bed', [210, 330], 'objects', 'mat'],
] as const)('a click in the layout editor %s', (_, [x, y], clear, id) => {
  // The mat goes under the bed for the last two rows, to a place that the rules allow.
  const order = furnitureDrawOrder(home, { ...home.positions, mat: { x: 150, y: 288 } })
  expect(pickFurnitureAt(order, 'shared', { x, y }, ({ file }) => (file === clear ? 64 : 255))).toBe(id)
})

// At x = 100 the piece ends at 150 and the pad starts 8 further on, at 158; y = 80 centres its
// height of 90 on the piece. At x = 300 it would reach from 358 to 448, past the view's 375, so it
// moves to the left: 300 - 8 - 90 = 202. At 400 the piece itself is out of view.
test.each([
  [100, { x: 158, y: 80 }],
  [300, { x: 202, y: 80 }],
  [400, null],
])('the arrow buttons of a piece at x = %i are beside it, and hidden if it is out of view', (x, position) => {
  const box = { x, y: 100, width: 50, height: 50 }
  expect(placeNudgePad(box, { width: 90, height: 90 }, { width: 375, height: 400 }, 20)).toEqual(position)
})
