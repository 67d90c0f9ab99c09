/*
 * Builds the tabs of the restaurant view and keeps track of the chosen one. The payload's
 * restaurant determines the tabs, and the tabs determine which choices are valid, so a change in
 * the payload passes through both.
 */
import { computed, ref, watch } from 'vue'
import type { BusinessOf, MyBusinessPayload } from '@/app/api/business-records'
import { translate } from '@/app/messages/catalogue'
import type { BusinessTab } from './kinds/detail-props'
import { restaurantTroubles, soldOutDishes } from './kinds/restaurant'
import { openPosts } from './kinds/staff'

interface RestaurantTab {
  id: BusinessTab
  label: string
  badge?: number
  badgeTone?: 'notice' | 'metric'
}

/**
 * Without a restaurant only the overview remains, and it has no badge.
 */
export function restaurantTabs(restaurant: BusinessOf<'restaurant'> | null): RestaurantTab[] {
  const overview: RestaurantTab = { id: 'overview', label: translate('phone.restaurant.tab_overview') }
  if (!restaurant) return [overview]
  const { detail } = restaurant
  const notice = (badge: number) => ({ badge, badgeTone: 'notice' }) as const
  return [
    { ...overview, ...notice(restaurantTroubles(restaurant).length) },
    { id: 'menu', label: translate('phone.restaurant.tab_menu'), ...notice(soldOutDishes(detail).length) },
    { id: 'stock', label: translate('phone.restaurant.tab_stock'), badge: detail.stock.length, badgeTone: 'metric' },
    { id: 'staff', label: translate('phone.restaurant.tab_staff'), ...notice(openPosts(detail)) },
  ]
}

/**
 * Takes a getter and not a value, so that the computed restaurant follows later payloads.
 */
export function useRestaurantTabs(payload: () => MyBusinessPayload | null) {
  const restaurant = computed(() => payload()?.businesses.find((shop) => shop.kind === 'restaurant') ?? null)
  const tabs = computed(() => restaurantTabs(restaurant.value))
  const tab = ref<BusinessTab>('overview')

  // An id that isn't among the current tabs leads back to the overview.
  function choose(id: string | number): void {
    tab.value = tabs.value.find((item) => item.id === id)?.id ?? 'overview'
  }

  // Checks the choice again after each change. If the restaurant disappears while `menu` is open,
  // the tab returns to `overview`; otherwise it stays.
  watch(restaurant, () => choose(tab.value))
  return { restaurant, tabs, tab, choose }
}
