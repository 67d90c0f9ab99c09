import { computed, onScopeDispose, watch } from 'vue'
import type { DeliveryMenuItem } from '@/app/api/phone-records'
import { getPlayerShop, type PlayerShopMenu } from '@/app/api/wallet'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { localizeOnce } from '@/game/core/world/texts-in-two-languages'
import type { WalletTab } from '@/game/navigation/pages-and-tabs'
import { deliveryItemKey } from '@/game/shared/delivery/delivery-menu'
import { walletLoadError } from './wallet-sync'

/** What the player can buy for the resident: food, a snack or a medicine. */
export interface Offer {
  key: string
  product_id: string | number
  shop_id: string | null
  name: string
  description: string
  total_price: number // for one piece, delivery included
  delivery_fee: number
  available: boolean
}

export type FoodRow = DeliveryMenuItem & Offer

/** `isOld`: an earlier menu with the current addresses, shown while the backend prepares the new menu. */
type HeldMenu = PlayerShopMenu & { isOld?: boolean }

export type WalletMenu = ReturnType<typeof useWalletMenu>

/**
 * Returns the menu to show after a reload. Dishes that are no longer offered stay in it as unavailable, because the
 * player may have the form of such a dish open. While the backend still prepares the new menu, the old one stays.
 */
function renewed(held: HeldMenu | null, now: PlayerShopMenu): HeldMenu {
  if (!held?.food || !now.food) return now
  if (now.food_loading) return { ...held, addresses: now.addresses, isOld: true }
  const offered = new Set(now.food.map(deliveryItemKey))
  const gone = held.food.filter((dish) => !offered.has(deliveryItemKey(dish)))
  return { ...now, food: [...now.food, ...gone.map((dish) => ({ ...dish, available: false }))] }
}

export function useWalletMenu(roleId: string, tab: () => WalletTab, isActive: () => boolean) {
  const [food, goods] = [createAsyncResource<HeldMenu | null>(null), createAsyncResource<HeldMenu | null>(null)]
  const sources = { transfer: null, food, snacks: goods, medicine: goods, history: null }
  const source = computed(() => sources[tab()])
  const menu = computed(() => (source.value?.data.value ? localizeOnce(source.value.data.value) : null))

  const dishes = computed(() =>
    (menu.value?.food ?? []).map((dish): FoodRow => {
      const { restaurant_place_id: shop_id, food_template_id, drink_id } = dish
      const effects = dish.effects ?? []
      return { ...dish, effects, key: deliveryItemKey(dish), product_id: food_template_id || drink_id, shop_id }
    }),
  )

  const offers = computed((): Offer[] => {
    const shelf = tab()
    if (shelf !== 'snacks' && shelf !== 'medicine') return dishes.value
    return (menu.value?.[shelf] ?? []).map(({ price, shop_id = null, ...offer }) => ({
      ...offer,
      key: String(offer.product_id),
      shop_id,
      total_price: price,
      delivery_fee: 0,
      available: true,
    }))
  })

  function load(): void {
    const [shelf, includeFood] = [source.value, tab() === 'food']
    if (isActive()) void shelf?.load(async () => renewed(shelf.data.value, await getPlayerShop(roleId, includeFood)))
  }

  const game = useGameStore()
  // The food menu contains the resident's current address, and tells which restaurants are open. So it reloads when the
  // resident goes to another place, and every game hour.
  const whereTreated = () => tab() === 'food' && game.viewingPlaceId
  const hourOfTreat = () => tab() === 'food' && game.modernTime.slice(0, 2)
  watch([tab, isActive, whereTreated, hourOfTreat], load, { immediate: true })
  onScopeDispose(() => [food, goods].forEach((resource) => resource.reset()))

  return {
    menu,
    dishes,
    offers,
    load,
    isMissing: computed(() => source.value !== null && (!menu.value || menu.value.food_loading)),
    loading: computed(() => source.value?.loading.value ?? false),
    error: computed(() => (source.value?.error.value ? walletLoadError(source.value.error.value) : '')),
  }
}
