/**
 * Finishes App Store purchases that were paid but not credited, for example because the app was closed. Also cancels an
 * unpaid order that couldn't be cancelled before.
 */
import { Unanswered } from '@/app/sending/unanswered'
import { getAccessToken } from '@/app/session/session'
import { reportError } from '@/app/telemetry/crash-reports'
import type { PurchaseFlows } from './purchase-flows'
import { onAppStateChange } from './shell'
import { appStoreAvailable, StoreKitBridge, type StoreTransaction } from './store-purchases'

type AppStoreFlows = Pick<PurchaseFlows, 'settleAppStoreTransaction' | 'releaseUnpaidOrder'>

let flows: AppStoreFlows | null = null
let recovery: Promise<boolean> | null = null

/** Sends a paid purchase to the backend, which credits it. Returns false if no clear answer came. */
async function settleAndAnnounce(transaction: StoreTransaction): Promise<boolean> {
  try {
    if (await flows?.settleAppStoreTransaction(transaction)) window.dispatchEvent(new Event('shop:apple-settled'))
    return true
  } catch (error) {
    reportRecovery(error)
    return !(error instanceof Unanswered)
  }
}

const reportRecovery = (error: unknown) => reportError(error, { stage: 'apple_recovery', errorClass: 'bug' })

/** Sends all unfinished purchases to the backend. Returns false if any of them got no answer. Never rejects. */
export async function recoverAppStoreTransactions(): Promise<boolean> {
  if (!appStoreAvailable() || !getAccessToken()) return true
  return (recovery ??= settleUnfinished()
    .catch((error: unknown) => {
      reportRecovery(error)
      return true // so that an order can be cancelled even if StoreKit fails
    })
    .finally(() => (recovery = null)))
}

async function settleUnfinished(): Promise<boolean> {
  const { transactions } = await StoreKitBridge.unfinished()
  let isHeard = true
  for (const transaction of transactions) isHeard = (await settleAndAnnounce(transaction)) && isHeard
  return isHeard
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
