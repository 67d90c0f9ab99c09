/** Names the snapshots that views.ts draws. The local city imports this file, so that it needn't load drawing code. */
export const VIEW_EDGE = 192
export const VIEWS_A_MAP = 2

export const VIEWED_MAPS = [
  'bar',
  'beach',
  'commercial_street',
  'convenience_store',
  'courtyard',
  'farm',
  'garden',
  'gym',
  'ice_cream_shop',
  'library',
  'park',
  'pool',
  'residential_street',
  'restaurant',
  'tailor_studio',
  'unit_one_bedroom',
]

/** The file's path from the project's root. */
export const viewFile = (map: string, index: number): string => `.drawn/views/${map}-${index}.png`
