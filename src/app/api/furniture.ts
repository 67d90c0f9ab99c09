import { apiClient } from '@/app/http/api-client'
import { deed } from '@/app/sending/deed'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'

export type HomeRoom = 'shared' | 'bedroom'

/** A piece's upper left corner on the map, or relative to the other piece on which it stands (`supportId`). */
export interface PiecePosition {
  x: number
  y: number
  supportId?: string | null
}

export interface FurniturePiece {
  id: string
  template_id: string
  room: HomeRoom
  position: PiecePosition
  editable: boolean // false for what a housemate installed
}

export interface FurnitureLayout {
  unit_id: string
  revision: number
  map_key: string
  room_keys: Partial<Record<HomeRoom, string>> // the rooms' names on the map
}

export interface HomeLayoutRecord {
  furniture_layout?: FurnitureLayout | null
  furniture?: FurniturePiece[]
  address_label?: SystemText | null
  warmth?: number
}

export interface LayoutChange {
  role_id: string
  unit_id: string
  revision: number
  positions: Record<string, PiecePosition> // piece id → position, for every piece
}

export const getFurnitureLayout = (roleId: string) =>
  apiClient.get<HomeLayoutRecord>('/game/home/furniture-layout', { query: { role_id: roleId } })

/**
 * Saves a layout. Returns the id of the action that rearranges the home. The result arrives through the event stream.
 * The id is null if the request got no answer, but `look` then found the new layout on the backend.
 */
export const putFurnitureLayout = deed(
  'furniture',
  'chrome.api.arrange_home',
  ({ put }, change: LayoutChange) => put<{ action_id: number | null }>('/game/home/furniture-layout', change),
  {
    async look(_, { role_id, unit_id, revision, positions }) {
      const { furniture_layout: layout, furniture = [] } = await getFurnitureLayout(role_id)
      const isNewer = layout?.unit_id === unit_id && layout.revision > revision
      const isAsSent = furniture.every(({ id, position: { x, y, supportId } }) => {
        const wanted = positions[id]
        return !wanted || (wanted.x === x && wanted.y === y && (wanted.supportId || null) === (supportId || null))
      })
      return isNewer && isAsSent ? { action_id: null } : null
    },
  },
)
