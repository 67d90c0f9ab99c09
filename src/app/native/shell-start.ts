import type { Router } from 'vue-router'
import { showBootFailure, showBootProgress } from '@/app/native/update-screen'
import { reportError } from '@/app/telemetry/crash-reports'
import { AppBundleStartupError, bundleStartupGate } from './bundle-updates'
import { installDeepLinks } from './deep-links'
import type { PurchaseFlows } from './purchase-flows'
import { installPushListeners } from './push'
import { installNativeResume } from './resume'
import { installAppStoreRecovery } from './uncredited-purchases'

/** Whether start-up may go on. If not, the page reloads into a newer bundle, or the boot screen says what is wrong. */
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

export async function installShellServices(
  router: Router,
  loadPurchaseFlows: () => Promise<PurchaseFlows>,
): Promise<void> {
  await installPushListeners(router).catch(reportAs('push_init'))
  await installDeepLinks(router).catch(reportAs('deep_link_init'))
  await installNativeResume().catch(reportAs('native_resume_init'))

  const shop = loadPurchaseFlows()
  void shop.then(installAppStoreRecovery).catch(reportAs('apple_init'))
  void shop.then((flows) => flows.handleCheckoutReturn(router)).catch(reportAs('android_checkout_init'))
}
