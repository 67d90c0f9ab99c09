/** Creates the application and its router once per page. `startApp` shows the first screen. */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import '@/ui-kit/kit.css'
import { loadPurchaseFlows } from './native/purchase-flows'
import { isNativeApp } from './native/shell'
import { stripEntryHashParams } from './routes/sign-in-link'
import { createClientRouter } from './routes/router'
import App from './start/App.vue'
import { watchKeyboardInset } from './start/keyboard-inset'
import { checkStoredPresses } from './sending/after-reload'
import { untilResting, watchScreen } from './sending/untouched-screen'
import './start/page.css'
import { showStartFailure } from './start/start-failure'
import { checkForNewVersion, installVersionReloadChecker } from './start/version-reload'
import { initAnalytics, trackEvent } from './telemetry/analytics'
import { initCrashReports, installRouterErrorReporting, reportError } from './telemetry/crash-reports'
import { loadLateLibrariesNow } from './telemetry/late-library'
import { countComponentError } from './telemetry/usage-summary'
import { loadCode } from './waiting/code-files'

stripEntryHashParams()
const router = createClientRouter()
const app = createApp(App)
app.config.errorHandler = (error, _component, info) => {
  console.error(`Uncaught component error (${info})`, error)
  countComponentError(error)
}
initCrashReports(app, checkForNewVersion)
installRouterErrorReporting(router)
watchKeyboardInset()
initAnalytics(router)
router.afterEach(checkStoredPresses)
if (!isNativeApp())
  installVersionReloadChecker({
    watchScreen,
    untilResting,
    onLanded: ({ trigger, attempts }) => trackEvent('app.version_reloaded', { trigger, attempts }),
  })
app.use(createPinia())

/** If the first screen can't be opened, the page reloads into a newer client, or the boot screen shows the failure. */
export async function startApp(): Promise<void> {
  try {
    const shell = isNativeApp() ? await loadCode(() => import('./native/shell-start')) : null
    if (shell && !(await shell.passBundleGate(startApp))) return
    app.use(router)
    const hasScreen = router.isReady().then(
      () => true,
      () => false, // the router's error hook reports it
    )
    await shell?.installShellServices(router, loadPurchaseFlows)
    if (await hasScreen) app.mount('#app')
    else if (!(await checkForNewVersion())) showStartFailure()
  } catch (error) {
    reportError(error, { stage: 'start', errorClass: 'bug' })
    showStartFailure()
  } finally {
    // The libraries for crash reports and analytics usually wait for the first screen. If there is none, they load now.
    if (document.querySelector('.app-boot')) void loadLateLibrariesNow()
  }
}
