/** What a resident has ordered by phone. */
import type { EnumValue } from '@/app/labels/enum-labels'

export interface Orders {
  food: Delivery[] // the latest, oldest first
  foodVersion: number // raised by every change of them
  furniture: PieceOrder[]
}

export interface Delivery {
  id: number
  at: number // when it was ordered
  item: string
  quantity: number
  place: string // of its kitchen
  paidBy: 'self' | 'player'
  delivered: boolean
  note?: string // comes with a treat
}

export interface PieceOrder {
  id: number
  at: number
  item: string
  status: EnumValue<'FurnitureOrderStatus'>
}
