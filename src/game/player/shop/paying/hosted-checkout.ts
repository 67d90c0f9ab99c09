/** Paying on the payment service's own page: the game is left for it. */
import { type HostedChannel, type ProductId, resumeCheckout, startCheckout } from '@/app/api/shop'
import { isAndroidApp } from '@/app/native/store-purchases'
import { safeAddress } from '@/app/routes/outside-address'
import { sanitizeWorldPath } from '@/app/session/safe-redirect'
import { storedUserId } from '@/app/session/session'
import { rememberAndroidCheckout } from './android-return'

export interface Checkout {
  productId: ProductId
  channel: HostedChannel
  quantity: number
  roleId: string
  resumeOrderId?: string
}

/** Whether the page is on its way out. Where the player has moved on meanwhile, the order just stays pending. */
export async function startHostedCheckout(checkout: Checkout, isStillWanted: () => boolean): Promise<boolean> {
  const { productId, channel, quantity, roleId, resumeOrderId } = checkout
  const userId = storedUserId()
  const worldPath = sanitizeWorldPath(location.pathname)
  const android = isAndroidApp() && userId && worldPath ? { userId, worldPath } : null
  if (isAndroidApp() && !android) throw new Error('Android checkout requires a signed-in player in a world')

  const wish = [productId, channel, quantity, roleId] as const
  const order = resumeOrderId ? await resumeCheckout(resumeOrderId, ...wish) : await startCheckout(...wish)
  const { order_id: orderId, url } = order.url === null ? await resumeCheckout(order.order_id, ...wish) : order
  if (storedUserId() !== userId || !isStillWanted()) return false

  const address = typeof orderId === 'string' && orderId ? safeAddress(url) : null
  if (android) {
    if (!address || !isOtherSecureSite(url ?? '')) throw new Error('Invalid Android Stripe checkout response')
    rememberAndroidCheckout({ ...android, roleId, orderId })
  }
  if (!address) throw new Error('Invalid checkout response')
  location.assign(address)
  return true
}

/** The shell hands only such an address to the phone's browser; any other would open in the app's place. */
const isOtherSecureSite = (url: string): boolean => /^https:\/\//i.test(url) && new URL(url).origin !== location.origin
