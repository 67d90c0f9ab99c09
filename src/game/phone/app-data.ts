import { type Ref, watch } from 'vue'
import { getDeliveryOrders, getPhoneApp } from '@/app/api/phone'
import type { PhoneAppPayloads } from '@/app/api/phone-records'
import { useGameStore } from '@/game/core/stores/game-store'
import { useVersionedLoad } from '@/game/core/stores/versioned-load'
import { useMyBusiness } from '@/game/shared/business/my-business'
import { useRepeatedLoad } from '@/game/shared/messages/repeated-load'
import type { LauncherId } from '@/ui-kit/registry/phone-apps'
import { phoneLoadErrorText } from './load-error'

const usePayload = <App extends keyof PhoneAppPayloads>(app: App) =>
  useVersionedLoad((roleId, heldVersion) => getPhoneApp(roleId, app, heldVersion), phoneLoadErrorText)

/** The data that `PhoneSheet` passes to apps. It is kept while the phone is shown, and updated when an app opens. */
export function useAppData(openApp: Readonly<Ref<LauncherId>>) {
  const game = useGameStore()
  const data = {
    jobs: usePayload('jobs'),
    housing: usePayload('housing'),
    delivery: usePayload('delivery'),
    shopping: usePayload('shopping'),
    martial: usePayload('martial'),
    orders: useVersionedLoad(getDeliveryOrders, phoneLoadErrorText),
    myBusiness: useMyBusiness(),
  }

  const needs: Partial<Record<LauncherId, { load(): unknown }[]>> = {
    jobs: [data.jobs],
    housing: [data.housing],
    delivery: [data.delivery, data.myBusiness], // `myBusiness` lists the drinks that the resident has tasted
    shopping: [data.shopping],
    martial: [data.martial],
    my_business: [data.myBusiness],
  }

  // The delivery app tells which restaurants are open, so it is updated every game hour.
  const hourOfDelivery = () => openApp.value === 'delivery' && game.modernTime.slice(0, 2)
  watch([openApp, hourOfDelivery], ([app]) => needs[app]?.forEach((loader) => loader.load()), {
    immediate: true,
  })

  const ordersVersion = () => game.phone?.delivery?.orders_version
  function areOrdersCurrent(): boolean {
    const held = data.orders.response.value
    return held !== null && held.version === ordersVersion()
  }
  const loadOrders = useRepeatedLoad(
    data.orders.load,
    () => openApp.value !== 'delivery' || data.orders.error.value !== '' || areOrdersCurrent(),
  )
  watch(
    [openApp, ordersVersion],
    ([app]) => {
      if (app === 'delivery' && !areOrdersCurrent()) void loadOrders()
    },
    { immediate: true },
  )

  return data
}
