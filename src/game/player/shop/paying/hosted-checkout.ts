/** Paying on the payment service's own page, for which the player leaves the game. */
import { type CheckoutPage, type HostedChannel, type ProductId, resumeCheckout, startCheckout } from '@/app/api/shop'
import { isAndroidApp } from '@/app/native/store-purchases'
import { safeAddress } from '@/app/routes/outside-address'
import { keep } from '@/app/session/kept'
import { sanitizeWorldPath } from '@/app/session/safe-redirect'
import { storedUserId } from '@/app/session/session'
import { rememberAndroidCheckout } from './android-return'

export const CHOSEN_QUANTITY = 'shop-quantity'

export interface Checkout {
  productId: ProductId
  channel: HostedChannel
  quantity: number
  roleId: string
  resumeOrderId?: string
}

function androidPlayer() {
  const [userId, worldPath] = [storedUserId(), sanitizeWorldPath(location.pathname)]
  if (!userId || !worldPath) throw new Error('Android checkout requires a signed-in player in a world')
  return { userId, worldPath }
}

export async function askForCheckout(checkout: Checkout): Promise<CheckoutPage> {
  const { productId, channel, quantity, roleId, resumeOrderId } = checkout
  if (isAndroidApp()) androidPlayer()
  const wish = [productId, channel, quantity, roleId] as const
  const order = resumeOrderId ? await resumeCheckout(resumeOrderId, ...wish) : await startCheckout(...wish)
  const { order_id, url } = order.url === null ? await resumeCheckout(order.order_id, ...wish) : order

  const address = typeof order_id === 'string' && order_id ? safeAddress(url) : null
  if (isAndroidApp() && !(address && isOtherSecureSite(url ?? '')))
    throw new Error('Invalid Android Stripe checkout response')
  if (!address) throw new Error('Invalid checkout response')
  return { order_id, url: address }
}

export function leaveForCheckout(orderId: string, address: string, roleId: string): void {
  if (isAndroidApp()) rememberAndroidCheckout({ ...androidPlayer(), roleId, orderId })
  keep(CHOSEN_QUANTITY, null) // no longer needed: the order contains the quantity
  location.assign(address)
}

/** Whether the address is secure and on another site. The phone app opens other sites in the browser. */
const isOtherSecureSite = (url: string): boolean => /^https:\/\//i.test(url) && new URL(url).origin !== location.origin
