/** Allows one purchase at a time in the whole app: the backend could take a second tap for another order. */
import { readonly, ref } from 'vue'
import { reportShopChange } from '../shop-changes'

const LEAVING_MS = 10_000

const running = ref(false)

export const purchasing = readonly(running)

/**
 * Runs a purchase, unless another purchase is running. `purchase` returns whether the player now leaves this page for
 * the checkout. If so, other purchases stay blocked until the player is back, for 10 seconds at most.
 */
export async function underPurchaseLock(purchase: () => Promise<boolean>): Promise<void> {
  if (running.value) return
  running.value = true
  let isLeaving = false
  try {
    isLeaving = await purchase()
  } finally {
    if (isLeaving) releaseOnReturn()
    else running.value = false
  }
}

function releaseOnReturn(): void {
  const timer = setTimeout(release, LEAVING_MS)
  const onVisibility = () => document.visibilityState === 'visible' && release()
  window.addEventListener('pageshow', release)
  document.addEventListener('visibilitychange', onVisibility)

  function release(): void {
    clearTimeout(timer)
    window.removeEventListener('pageshow', release)
    document.removeEventListener('visibilitychange', onVisibility)
    running.value = false
    reportShopChange() // reloads the shop, which may still show data from before the checkout
  }
}
