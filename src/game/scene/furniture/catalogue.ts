/** Every kind of furniture that residents buy for their homes. Rectangles are relative to a piece's top left corner. */
import type { MapRect } from '../map/map-data'

export type FurnitureCategory = 'rug' | 'picture' | 'cabinet' | 'lamp' | 'plant' | 'table' | 'chair' | 'aquarium'

type Numbers = readonly [x: number, y: number, width: number, height: number]

/** One of the pictures that make up a piece of furniture. x is the picture's left edge, y its lower edge. */
export interface FurniturePart extends MapRect {
  file: string
  src?: Numbers // the part of the file to draw; all of it if missing
}

interface Box {
  category: FurnitureCategory
  width: number
  height: number
  parts: FurniturePart[]
}

type Placed =
  | { placement: 'ground_cover'; footprint: MapRect[] }
  | { placement: 'floor_object'; footprint: MapRect[]; sortY: number; surface: MapRect | null } // surface: a tabletop
  | { placement: 'wall_object'; wallBounds: MapRect }
  | { placement: 'surface_object'; contact: MapRect } // contact: its base, which must rest on a tabletop

export type FurnitureTemplate = Box & Placed

/** The maps that can be furnished. */
export const homeSceneAssets: ReadonlySet<string> = new Set([
  'bedroom',
  'unit_one_bedroom',
  'unit_two_bedroom',
  'unit_three_bedroom',
])

const rect = ([x, y, width, height]: Numbers): MapRect => ({ x, y, width, height })

function box(name: string, category: FurnitureCategory, width: number, height: number, src?: Numbers): [string, Box] {
  const part = { file: `${name}.png`, x: 0, y: height, width, height, ...(src && { src }) }
  return [`tpl:furniture.${name}`, { category, width, height, parts: [part] }]
}

type Entry = [string, FurnitureTemplate]

const rug = ([key, box]: [string, Box]): Entry => [
  key,
  { ...box, placement: 'ground_cover', footprint: [rect([0, 0, box.width, box.height])] },
]
function standing([key, box]: [string, Box], footprint: Numbers, top?: Numbers): Entry {
  const [, y, , height] = footprint
  const surface = top ? rect(top) : null
  return [key, { ...box, placement: 'floor_object', footprint: [rect(footprint)], sortY: y + height, surface }]
}
const hanging = ([key, box]: [string, Box], bounds: Numbers): Entry => [
  key,
  { ...box, placement: 'wall_object', wallBounds: rect(bounds) },
]
const decoration = ([key, box]: [string, Box], contact: Numbers): Entry => [
  key,
  { ...box, placement: 'surface_object', contact: rect(contact) },
]

/** Nobody can sit on this furniture: all seats are in the map data. */
export const furnitureTemplates: Readonly<Record<string, FurnitureTemplate>> = Object.fromEntries([
  rug(box('bedroom_rug', 'rug', 160, 112)),
  rug(box('rug', 'rug', 224, 176)),
  hanging(box('wall_picture', 'picture', 40, 20, [12, 4, 40, 20]), [0, 0, 40, 20]),
  standing(box('nightstand', 'cabinet', 32, 48), [2, 16, 28, 20], [4, 2, 24, 12]),
  decoration(box('table_lamp', 'lamp', 24, 34, [4, 0, 24, 34]), [6, 28, 12, 6]),
  decoration(box('jointed_lamp', 'lamp', 30, 34, [0, 34, 30, 34]), [6, 26, 18, 8]),
  standing(box('potted_plant', 'plant', 64, 80), [14, 32, 28, 30]),
  standing(box('display_cabinet', 'cabinet', 64, 96), [0, 48, 62, 30]),
  standing(box('coffee_table', 'table', 64, 64), [2, 32, 60, 26]),
  standing(box('floor_lamp', 'lamp', 32, 96), [2, 62, 26, 18]),
  rug(box('narrow_rug', 'rug', 144, 112)),
  rug(box('red_rug', 'rug', 160, 112)),
  rug(box('brown_rug', 'rug', 160, 112)),
  rug(box('large_brown_rug', 'rug', 288, 224)),
  standing(box('decorative_chair', 'chair', 64, 64), [12, 28, 40, 24]),
  standing(box('side_table', 'table', 32, 64), [2, 24, 28, 24], [4, 12, 24, 12]),
  standing(box('round_plant', 'plant', 32, 80), [2, 42, 26, 24]),
  standing(box('gray_nightstand', 'cabinet', 32, 48), [2, 16, 28, 20], [4, 2, 24, 12]),
  standing(box('bonsai', 'plant', 32, 48), [8, 32, 16, 14]),
  standing(box('wardrobe', 'cabinet', 64, 96), [0, 48, 62, 38]),
  standing(box('glass_wardrobe', 'cabinet', 64, 96), [4, 52, 54, 32]),
  decoration(box('aquarium', 'aquarium', 44, 44, [10, 10, 44, 44]), [0, 32, 44, 12]),
  standing(box('decorative_table', 'table', 64, 48), [2, 16, 60, 26], [4, 8, 56, 14]),
])

/** The backend may have kinds that are newer than this client. */
export const isKnownKind = ({ template_id }: { template_id: string }): boolean =>
  Object.hasOwn(furnitureTemplates, template_id)

export function templateOf({ template_id }: { template_id: string }): FurnitureTemplate {
  const template = furnitureTemplates[template_id]
  if (!template?.parts) throw new Error(`Unknown furniture template ${template_id}`)
  return template
}

export const furnitureFiles: string[] = Object.values(furnitureTemplates).flatMap(({ parts }) =>
  parts.map(({ file }) => file),
)

/** Returns the file's path below the folder `assets`. */
export const furnitureImagePath = (file: string): string => `furniture/${file}`
