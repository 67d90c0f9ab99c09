/** Where start-up finds the shop: the phone shell settles purchases before any screen of the shop is opened. */
import type { PurchaseFlows } from './store-purchases'

/** Null until the shop is built. */
export const loadPurchaseFlows: (() => Promise<PurchaseFlows>) | null = null
