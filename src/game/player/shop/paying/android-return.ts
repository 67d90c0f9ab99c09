/** In the Android app, the checkout opens in the phone's browser. Afterwards, this module reopens the shop. */
import type { Router } from 'vue-router'
import { App, onAppStateChange } from '@/app/native/shell'
import {
  androidCheckoutKey,
  type CheckoutReturn,
  isAndroidApp,
  parseAndroidCheckoutReturn,
} from '@/app/native/store-purchases'
import { sanitizeWorldPath } from '@/app/session/safe-redirect'
import { storedUserId } from '@/app/session/session'
import { reportError } from '@/app/telemetry/crash-reports'

interface AndroidCheckoutEntry {
  path: string // the shop, with the order in its query
  /** Whether the shop was already reopened for a player who came back without the checkout's link. */
  checkedOnReturn: boolean
}

interface Departure {
  userId: string
  worldPath: string
  roleId: string
  orderId: string
}

const store = (userId: string, entry: AndroidCheckoutEntry) =>
  localStorage.setItem(androidCheckoutKey(userId), JSON.stringify(entry))

export function rememberAndroidCheckout({ userId, worldPath, roleId, orderId }: Departure): void {
  const query = new URLSearchParams({ role_id: roleId, surface: 'player', player_page: 'shop', checkout: orderId })
  store(userId, { path: `${worldPath}?${query}`, checkedOnReturn: false })
}

function readEntry(stored: string): AndroidCheckoutEntry | null {
  try {
    // Older versions stored the path alone.
    const entry: Record<string, unknown> = stored.startsWith('/world/') ? { path: stored } : JSON.parse(stored)
    const path = sanitizeWorldPath(entry.path)
    return path ? { path, checkedOnReturn: entry.checkedOnReturn === true } : null
  } catch {
    return null
  }
}

async function returnToShop(router: Router, link: CheckoutReturn | null): Promise<void> {
  await router.isReady()
  const userId = storedUserId()
  if (!userId) return
  const key = androidCheckoutKey(userId)
  const stored = localStorage.getItem(key)
  const entry = stored && readEntry(stored)
  if (!entry || (!link && entry.checkedOnReturn)) return

  const { path, query } = router.resolve(entry.path)
  const { checkout, ...others } = query
  if (link && checkout !== link.orderId) return
  const goal = link?.canceled ? { path, query: { ...others, checkout_canceled: link.orderId } } : entry.path
  if (await router.replace(goal)) return // a result means that the navigation failed

  const reached = router.currentRoute.value
  const isInShop =
    reached.path === path && reached.query.role_id === query.role_id && reached.query.player_page === 'shop'
  if (!isInShop || storedUserId() !== userId || localStorage.getItem(key) !== stored) return
  if (link) localStorage.removeItem(key)
  else store(userId, { ...entry, checkedOnReturn: true })
}

export async function handleCheckoutReturn(router: Router): Promise<void> {
  if (!isAndroidApp()) return
  // Runs one check at a time: a return link also brings the app to the foreground, which starts another check.
  let steps = Promise.resolve()
  function enqueue(link: CheckoutReturn | null): void {
    steps = steps
      .then(() => returnToShop(router, link))
      .catch((error: unknown) => void reportError(error, { stage: 'android_checkout_return', errorClass: 'bug' }))
  }

  await onAppStateChange((isActive) => isActive && enqueue(null))
  await App.addListener('appUrlOpen', ({ url }) => {
    const link = parseAndroidCheckoutReturn(url)
    if (link) enqueue(link)
  })
  const launch = await App.getLaunchUrl()
  enqueue(launch?.url ? parseAndroidCheckoutReturn(launch.url) : null)
}
