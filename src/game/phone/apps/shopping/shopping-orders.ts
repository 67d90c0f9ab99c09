/*
 * Keeps the furniture orders in step with the phone by loading them again when its revision
 * changes, and computes how far an order has been made.
 */
import { watch } from 'vue'
import { getShoppingOrders } from '@/app/api/phone'
import type { FurnitureOrder } from '@/app/api/phone-records'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useVersionedLoad } from '@/game/core/stores/versioned-load'

export function useShoppingOrders() {
  const game = useGameStore()
  const orders = useVersionedLoad(getShoppingOrders, (failure) =>
    actionErrorText(failure, translate('phone.shopping.loading')),
  )
  // Without immediate, nothing would load until the first revision change.
  watch(() => game.phone?.revision, orders.load, { immediate: true })
  return orders
}

/**
 * Multiplying first keeps 2088 of 7200 at 29; dividing first gives 28.999… and rounds down to 28.
 */
export const percentMade = ({ worked_seconds: worked, required_seconds: required }: FurnitureOrder): number =>
  required > 0 ? Math.min(100, Math.max(0, Math.floor((worked * 100) / required))) : 0
