/*
 * Turns failed or refused layout saves into translated text, and maps rooms, categories and
 * placements to message keys. The two functions return finished text, while the label tables hold
 * keys that still need translating.
 */
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { LayoutRefused, StillPending } from './layout-requests'

const ERRORS: Record<string, string> = {
  changed: 'dossier.layout.error_changed',
  permission: 'dossier.layout.error_permission',
  room: 'dossier.layout.error_room',
  support: 'dossier.layout.error_support',
  surface_overlap: 'dossier.layout.error_surface_overlap',
  wall: 'dossier.layout.error_wall',
  overlap: 'dossier.layout.error_overlap',
  door: 'dossier.layout.error_door',
  fixed: 'dossier.layout.error_fixed',
  path: 'dossier.layout.error_path',
}

/**
 * Own keys only: a plain lookup of `toString` would find an inherited function and pass it to
 * `translate`. Codes without an entry, including the empty one, get the general text; `save` in
 * the editor uses that to replace the `changed` text.
 */
export const layoutErrorText = (code: string): string =>
  Object.hasOwn(ERRORS, code)
    ? translate(ERRORS[code]!)
    : translate('common.action_failed', { action: translate('dossier.layout.save') })

export function saveErrorText(error: unknown): string {
  // Not a final failure: the save may still be confirmed later.
  if (error instanceof StillPending) return translate('dossier.layout.save_pending')
  // The editor's `save` compares this text with `layoutErrorText('changed')`, so adding words here
  // would break that match.
  if (error instanceof LayoutRefused) return layoutErrorText(error.problem)
  return actionErrorText(error, translate('dossier.layout.save'))
}

export const ROOM_LABELS = {
  shared: 'dossier.layout.room_shared',
  bedroom: 'dossier.layout.room_bedroom',
}

export const CATEGORY_LABELS = {
  all: 'dossier.layout.category_all',
  plant: 'dossier.layout.category_plant',
  rug: 'dossier.layout.category_rug',
  cabinet: 'dossier.layout.category_cabinet',
  table: 'dossier.layout.category_table',
  lamp: 'dossier.layout.category_lamp',
  picture: 'dossier.layout.category_picture',
  chair: 'dossier.layout.category_chair',
  aquarium: 'dossier.layout.category_aquarium',
}

export const OUTLINE_LABELS = {
  floor_object: 'dossier.layout.outline_floor_object',
  ground_cover: 'dossier.layout.outline_ground_cover',
  wall_object: 'dossier.layout.outline_wall_object',
  surface_object: 'dossier.layout.outline_surface_object',
}

/**
 * Has the same four keys as `OUTLINE_LABELS`, so a new placement belongs in both.
 */
export const PLACEMENT_HINTS = {
  ground_cover: 'dossier.layout.placement_ground_cover',
  floor_object: 'dossier.layout.placement_floor_object',
  wall_object: 'dossier.layout.placement_wall_object',
  surface_object: 'dossier.layout.placement_surface_object',
}
