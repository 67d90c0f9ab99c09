/**
 * What was paid in the App Store but not credited, since the app was closed or the network was gone, is settled later.
 * So is an order that was not paid, and not called off.
 */
import { getAccessToken } from '@/app/session/session'
import { reportError } from '@/app/telemetry/crash-reports'
import type { PurchaseFlows } from './purchase-flows'
import { onAppStateChange } from './shell'
import { appStoreAvailable, StoreKitBridge, type StoreTransaction } from './store-purchases'

type AppStoreFlows = Pick<PurchaseFlows, 'settleAppStoreTransaction' | 'releaseUnpaidOrder'>

let flows: AppStoreFlows | null = null
let recovery: Promise<void> | null = null

async function settleAndAnnounce(transaction: StoreTransaction): Promise<void> {
  try {
    if (await flows?.settleAppStoreTransaction(transaction)) window.dispatchEvent(new Event('shop:apple-settled'))
  } catch (error) {
    reportRecovery(error)
  }
}

const reportRecovery = (error: unknown) => reportError(error, { stage: 'apple_recovery', errorClass: 'bug' })

/** Never rejects. */
export async function recoverAppStoreTransactions(): Promise<void> {
  if (!appStoreAvailable() || !getAccessToken()) return
  return (recovery ??= settleUnfinished()
    .catch(reportRecovery)
    .finally(() => (recovery = null)))
}

async function settleUnfinished(): Promise<void> {
  const { transactions } = await StoreKitBridge.unfinished()
  for (const transaction of transactions) await settleAndAnnounce(transaction)
}

function recover(): void {
  void flows?.releaseUnpaidOrder()
  void recoverAppStoreTransactions()
}

export async function installAppStoreRecovery(purchaseFlows: AppStoreFlows): Promise<void> {
  if (!appStoreAvailable()) return
  flows = purchaseFlows
  await StoreKitBridge.addListener('transaction', (transaction) => void settleAndAnnounce(transaction))
  await onAppStateChange((isActive) => {
    if (isActive) recover()
  })
  window.addEventListener('auth:native-session-stored', recover)
  window.addEventListener('online', recover)
  recover()
}
