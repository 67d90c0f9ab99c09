/** The part of start-up that only the phone shell has. */
import type { Router } from 'vue-router'
import { showBootFailure, showBootProgress } from '@/app/native/update-screen'
import { withinLimit } from '@/app/start/time-limit'
import { reportError } from '@/app/telemetry/crash-reports'
import { AppBundleStartupError, bundleStartupGate } from './bundle-updates'
import { installDeepLinks } from './deep-links'
import type { PurchaseFlows } from './purchase-flows'
import { installPushListeners } from './push'
import { installNativeResume } from './resume'
import { installAppStoreRecovery } from './uncredited-purchases'

/** False when start-up ends here: the page reloads into a newer bundle, or the boot screen offers to try again. */
export async function passBundleGate(retry: () => Promise<void>): Promise<boolean> {
  try {
    return (await bundleStartupGate(showBootProgress)) === 'ready'
  } catch (error) {
    if (!(error instanceof AppBundleStartupError)) throw error
    showBootFailure(error.reason, () => void retry())
    return false
  }
}

const reportAs = (stage: string) => (error: unknown) => reportError(error, { stage, errorClass: 'bug' })

const SERVICE_MS = 5000

/** The app also opens without one of these: a plugin that fails or never answers is reported and left out. */
export async function installShellServices(
  router: Router,
  loadPurchaseFlows: () => Promise<PurchaseFlows>,
): Promise<void> {
  const install = (stage: string, service: () => Promise<void>) =>
    withinLimit(SERVICE_MS, service).catch(reportAs(stage))
  await install('push_init', () => installPushListeners(router))
  await install('deep_link_init', () => installDeepLinks(router))
  await install('native_resume_init', installNativeResume)

  const shop = loadPurchaseFlows()
  void shop.then((flows) => installAppStoreRecovery(flows.settleAppStoreTransaction)).catch(reportAs('apple_init'))
  void shop.then((flows) => flows.handleCheckoutReturn(router)).catch(reportAs('android_checkout_init'))
}
