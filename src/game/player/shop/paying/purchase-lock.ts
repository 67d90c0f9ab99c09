/** One purchase at a time in the whole application: a checkout has no request id, so a second tap would be a second order. */
import { readonly, ref } from 'vue'
import { shopHasMoved } from '../shop-news'

const LEAVING_MS = 10_000

const running = ref(false)

export const purchasing = readonly(running)

/** `purchase` answers whether the page is being left; the lock then holds until the page is back, or has stayed. */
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
    shopHasMoved() // the page is in front of the player again, with figures from before the checkout
  }
}
