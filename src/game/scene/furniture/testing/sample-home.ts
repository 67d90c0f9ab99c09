/*
 * Builds a small furnished home as sample data: the map bundle, a saved record with nine pieces,
 * and the layout that `homeLayout` makes from both. The record calls its rooms `shared` and
 * `bedroom`, the map calls them `main` and `bedroom_01`, and `room_keys` links the two, so a
 * renamed room has to change in both places.
 */
import type { FurniturePiece, HomeLayoutRecord, PiecePosition } from '@/app/api/furniture'
import { homeLayout, type HomeMapBundle } from '../layout-model'

/**
 * In `objects`, y is the picture's lower edge, unlike in the other rectangles. The bed at y 384
 * with height 80 thus spans 304 to 384, which takes in its collision box from 320 to 384.
 */
const rect = (x: number, y: number, width: number, height: number) => ({ x, y, width, height })

/** An L-shaped living room with a pillar, a bed and a door; a passage 24 px wide leads to a bedroom on its right. */
export const sampleBundle: HomeMapBundle = {
  furniture: {
    width: 640,
    height: 400,
    floorAreas: { main: [rect(0, 80, 400, 160), rect(0, 240, 304, 160)], bedroom_01: [rect(416, 80, 224, 320)] },
    wallAreas: [
      { room: 'main', bounds: rect(20, 10, 120, 50), depth: 80.1 },
      { room: 'bedroom_01', bounds: rect(440, 10, 120, 50), depth: 80.1 },
    ],
    walls: [
      rect(0, 0, 640, 80),
      rect(400, 80, 16, 64),
      rect(400, 168, 16, 232),
      rect(304, 240, 96, 160),
      rect(280, 80, 16, 16),
    ],
    doors: [rect(0, 376, 24, 24)],
  },
  collisions: [rect(200, 320, 64, 64)],
  layers: { foreground: false, objects: { 'bed.png': [1, 1, 64, 80] } },
  objects: [
    { file: 'bed.png', ...rect(200, 384, 64, 80) },
    { file: 'rubble.png', ...rect(0, 200, 32, 32), fitout_stage: 'renovating' },
    { file: 'blanket.png', name: 'bed_blanket_sleep_left', ...rect(200, 384, 64, 80) },
    { file: 'single_bed.png', requires_bed_capacity: 1, ...rect(200, 384, 64, 80) },
    { file: 'chair_arms.png', seat_pose: 'desk', ...rect(540, 300, 32, 32) },
  ],
  interactions: [
    { class: 'room', name: 'main', ...rect(0, 0, 408, 400) },
    { class: 'spawn', x: 12, y: 388 },
    { class: 'pose', name: 'bed', x: 230, y: 350 },
    { class: 'pose', name: 'desk', x: 560, y: 300 },
    { class: 'pose', name: 'ladder', capabilities: ['renovate'], x: 200, y: 160 },
    { class: 'target', name: 'window', x: 600, y: 100 },
  ],
}

/**
 * `more` is spread last, so it can override the defaults, as `theirs` does with `editable` and
 * `stand` with `room`.
 */
export const piece = (
  id: string,
  kind: string,
  position: PiecePosition,
  more: Partial<FurniturePiece> = {},
): FurniturePiece => ({
  id,
  template_id: `tpl:furniture.${kind}`,
  room: 'shared',
  editable: true,
  position,
  ...more,
})

/**
 * Builds new objects on each call, so a test that changes one record leaves the next intact.
 * Positions with a `supportId` are relative to that piece: the lamp at (0, -18) on the table at
 * (60, 120) stands at (60, 102).
 */
export const sampleRecord = (revision = 3) =>
  ({
    furniture_layout: {
      unit_id: 'flat',
      revision,
      map_key: 'unit_one_bedroom',
      room_keys: { shared: 'main', bedroom: 'bedroom_01' },
    },
    address_label: { en: 'Willow Court', zh: '柳苑' },
    warmth: 12,
    furniture: [
      piece('rug', 'narrow_rug', { x: 20, y: 100 }),
      piece('mat', 'narrow_rug', { x: 30, y: 260 }),
      piece('picture', 'wall_picture', { x: 30, y: 20 }),
      piece('table', 'decorative_table', { x: 60, y: 120 }),
      piece('lamp', 'table_lamp', { x: 0, y: -18, supportId: 'table' }),
      piece('light', 'table_lamp', { x: 30, y: -16, supportId: 'table' }),
      piece('wardrobe', 'wardrobe', { x: 180, y: 100 }),
      piece('theirs', 'bonsai', { x: 320, y: 180 }, { editable: false }),
      piece('stand', 'nightstand', { x: 500, y: 200 }, { room: 'bedroom' }),
    ],
  }) satisfies HomeLayoutRecord

export function sampleHome(foreground = false) {
  // Copies `layers` as well as the bundle, because setting the flag in place would change
  // `sampleBundle` for its other users.
  const bundle = { ...sampleBundle, layers: { ...sampleBundle.layers, foreground } }
  return homeLayout(sampleRecord().furniture_layout, sampleRecord().furniture, bundle)
}
