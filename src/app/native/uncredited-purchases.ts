/** What was paid in the App Store but not credited, since the app was closed or the network was gone, is settled later. */
import { getAccessToken } from '@/app/session/session'
import { reportError } from '@/app/telemetry/crash-reports'
import { onAppStateChange } from './shell'
import { appStoreAvailable, StoreKitBridge, type StoreTransaction } from './store-purchases'

type SettleTransaction = (transaction: StoreTransaction) => Promise<boolean> // true: the purchase is this player's

let settle: SettleTransaction | null = null
let recovery: Promise<void> | null = null

async function settleAndAnnounce(transaction: StoreTransaction): Promise<void> {
  try {
    if (await settle?.(transaction)) window.dispatchEvent(new Event('shop:apple-settled'))
  } catch (error) {
    reportRecovery(error)
  }
}

const reportRecovery = (error: unknown) => reportError(error, { stage: 'apple_recovery', errorClass: 'bug' })

async function recoverAppStoreTransactions(): Promise<void> {
  if (!appStoreAvailable() || !getAccessToken()) return
  return (recovery ??= settleUnfinished().finally(() => (recovery = null)))
}

async function settleUnfinished(): Promise<void> {
  const { transactions } = await StoreKitBridge.unfinished()
  for (const transaction of transactions) await settleAndAnnounce(transaction)
}

const recover = () => void recoverAppStoreTransactions().catch(reportRecovery)

export async function installAppStoreRecovery(settleTransaction: SettleTransaction): Promise<void> {
  if (!appStoreAvailable()) return
  settle = settleTransaction
  await StoreKitBridge.addListener('transaction', (transaction) => void settleAndAnnounce(transaction))
  await onAppStateChange((isActive) => {
    if (isActive) recover()
  })
  window.addEventListener('auth:native-session-stored', recover)
  window.addEventListener('online', recover)
  recover()
}
