import type { EnumValue } from '@/app/labels/enum-labels'

export interface PhoneOrders {
  food: Delivery[] // only the latest orders, oldest first
  foodVersion: number // raised when an order is placed or delivered
  furniture: PieceOrder[]
}

export interface Delivery {
  id: number
  at: number // game second of the order
  item: string
  quantity: number
  place: string // the restaurant's place id
  paidBy: 'self' | 'player'
  delivered: boolean
  waits?: true // delivered, but the resident hasn't been at the address since
  eatenAt?: number // game second; missing in older files
  note?: string // from the player, if the player has paid
  to?: string // the address that the player has chosen
}

export interface PieceOrder {
  id: number
  at: number
  item: string
  status: EnumValue<'FurnitureOrderStatus'>
}
